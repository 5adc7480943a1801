#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Members.h"

namespace tansy {

class AudioClip;
class Texture;
struct Sprite;
struct SpriteAtlas;
struct TextAsset;

/// Describes an asset to `AssetTraits<T>::Load`, the function that reads it. The values come from the
/// `Catalogue`, the list of all assets.
struct AssetFile {
  /// The full key of the asset, without a part in brackets. If the catalogue has no such asset, the key as
  /// the caller gave it.
  std::string key;
  /// The last part of the key without its ending, such as "Coin".
  std::string name;
  /// Path of the file that holds the asset; empty if the catalogue has no such asset.
  std::string path;
  /// The part in brackets of a key like "atlas[sprite]": the name of a sprite in an atlas. Empty for all
  /// other keys.
  std::string part;
};

/// How assets of type T are read. A specialisation has `Endings`, the endings of the files that may hold
/// such an asset, and `std::shared_ptr<const T> Load(const AssetFile&)`, which returns nullptr if the file
/// holds none. Data assets, which are records with a MEMBERS list, need no specialisation.
template <class T>
struct AssetTraits;

/// The content of AssetTraits<T>, for functions that don't know T at compile time. There is one instance for
/// each T, so two asset types are the same if the addresses of their instances are equal.
struct AssetType {
  std::string_view endings;
  std::shared_ptr<const void> (*load)(const AssetFile& file);
};

template <class T>
const AssetType& AssetTypeOf() {
  static constexpr AssetType type{
      AssetTraits<T>::Endings,
      [](const AssetFile& file) -> std::shared_ptr<const void> { return AssetTraits<T>::Load(file); }};
  return type;
}

/// Returns the asset for the key, or nullptr if there is none. The file is read at the first call. Further
/// calls return the same asset as long as a caller still holds it.
std::shared_ptr<const void> LoadAsset(std::string_view key, const AssetType& type);

/// Fills a data asset from its file. A value that does not convert is logged, and its field keeps
/// its default. Returns false if the file is missing, is not a JSON object, or holds a record of another
/// type.
bool ReadDataAsset(const AssetFile& file, void* record, const ValueType& type, const MemberList& members);

template <HasMembers T>
struct AssetTraits<T> {
  static constexpr std::string_view Endings = ".json";
  static std::shared_ptr<const T> Load(const AssetFile& file) {
    auto record = std::make_shared<T>();
    return ReadDataAsset(file, record.get(), ValueTypeOf<T>(), MembersOf<T>()) ? record : nullptr;
  }
};

template <>
struct AssetTraits<TextAsset> {
  static constexpr std::string_view Endings = ".json .txt .csv .xml";
  static std::shared_ptr<const TextAsset> Load(const AssetFile& file);
};
template <>
struct AssetTraits<Texture> {
  static constexpr std::string_view Endings = ".png .jpg .jpeg .webp";
  static std::shared_ptr<const Texture> Load(const AssetFile& file);
};
template <>
struct AssetTraits<Sprite> {
  static constexpr std::string_view Endings = ".png .jpg .jpeg .webp .item .spriteatlas";
  static std::shared_ptr<const Sprite> Load(const AssetFile& file);
};
template <>
struct AssetTraits<SpriteAtlas> {
  static constexpr std::string_view Endings = ".spriteatlas";
  static std::shared_ptr<const SpriteAtlas> Load(const AssetFile& file);
};
template <>
struct AssetTraits<AudioClip> {
  static constexpr std::string_view Endings = ".ogg .wav";
  static std::shared_ptr<const AudioClip> Load(const AssetFile& file);
};

/// Returns the full key of a loaded asset; empty for anything else.
std::string KeyOfAsset(const void* asset);

/// A field that holds an asset. Reads and writes the asset's key.
template <class T>
struct ValueTraits<std::shared_ptr<const T>> {
  static void Read(std::shared_ptr<const T>& asset, const Json& json, ReadContext&) {
    const std::string key = json.ToText();
    asset = std::static_pointer_cast<const T>(LoadAsset(key, AssetTypeOf<T>()));
    if (!asset && !key.empty()) throw JsonError("\"" + key + "\" names no " + std::string(TypeName<T>()));
  }
  static Json Write(const std::shared_ptr<const T>& asset) {
    return asset ? Json(KeyOfAsset(asset.get())) : Json();
  }
  static bool IsEmpty(const std::shared_ptr<const T>& asset) { return !asset; }
};

}  // namespace tansy
