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

/// What the catalogue knows of an asset, for the code that reads it.
struct AssetFile {
  /// Its full key; the key as it was given when the catalogue has none.
  std::string key;
  /// Its name alone, without folders and ending.
  std::string name;
  /// Where the file lies; empty when the catalogue has none.
  std::string path;
  /// The sprite's name in "atlas[sprite]".
  std::string part;
};

/// How assets of type T are read. A specialisation has `Endings`, the file endings
/// that may hold one, and `std::shared_ptr<const T> Load(const AssetFile&)`, which
/// gives none for a file without such an asset. Data assets, which are records with
/// a MEMBERS list, need no specialisation.
template <class T>
struct AssetTraits;

/// AssetTraits behind one address for each type.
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

/// The asset behind the key, read once and shared while anybody holds it; or none.
std::shared_ptr<const void> LoadAsset(std::string_view key, const AssetType& type);

/// Fills a data asset. Each value that does not convert is told in the log and
/// costs its field only. False when the file is missing or holds another type.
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

/// The full key of an asset that is loaded; empty for anything else.
std::string KeyOfAsset(const void* asset);

/// A field that shows an asset: written and read as its key.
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
