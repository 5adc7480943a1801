// Reads each kind of asset, and keeps track of the loaded ones so that they are shared.

#include <algorithm>

#include "base/Guard.h"
#include "base/Log.h"
#include "base/RunState.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Catalogue.h"
#include "engine/assets/ContentJson.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/text/RecentCache.h"
#include "engine/text/TextLayout.h"

namespace tansy {

namespace {

constexpr size_t PictureBytesKept = 64 << 20;

using AssetId = std::pair<const AssetType*, std::string>;

struct Loaded {
  std::map<AssetId, std::weak_ptr<const void>> assets;
  /// The assets that are being read right now, outermost first. An asset that is requested while it is in
  /// this list contains itself; this is an error.
  std::vector<AssetId> underWay;
  /// The pictures that were loaded most recently. They stay in memory even if nothing shows them, because
  /// unpacking a picture is slow.
  RecentCache<std::shared_ptr<const Texture>> pictures{PictureBytesKept};
  /// All atlases that were read. They stay in memory, because callers mostly request "atlas[sprite]" and then
  /// hold only the sprite.
  std::vector<std::shared_ptr<const SpriteAtlas>> atlases;
};
RunState<Loaded> State;

AssetFile Locate(std::string_view key, std::string_view endings) {
  AssetFile file;
  const size_t bracket = key.find('[');
  if (key.ends_with(']') && bracket != std::string_view::npos) {
    file.part = key.substr(bracket + 1, key.size() - bracket - 2);
    key = key.substr(0, bracket);
    endings = AssetTraits<SpriteAtlas>::Endings;
  }
  const Catalogue::Entry* const entry = Catalogue::OfRun().Find(key, endings);
  file.key = entry ? entry->key : key;
  file.name = entry ? entry->Name() : key;
  if (entry) file.path = Folders::Data() + "/" + entry->file;
  return file;
}

}  // namespace

std::shared_ptr<const void> LoadAsset(std::string_view key, const AssetType& type) {
  if (key.empty()) return nullptr;
  const AssetFile file = Locate(key, type.endings);
  const AssetId id(&type, file.part.empty() ? file.key : file.key + "[" + file.part + "]");
  if (const auto known = State->assets.find(id); known != State->assets.end())
    if (std::shared_ptr<const void> asset = known->second.lock()) return asset;

  std::vector<AssetId>& underWay = State->underWay;
  if (std::find(underWay.begin(), underWay.end(), id) != underWay.end()) {
    Log::Warning("[Assets] " + file.key + " is made of itself.");
    return nullptr;
  }
  underWay.push_back(id);
  std::shared_ptr<const void> asset;
  RunGuarded("[Assets] " + file.key, [&] { asset = type.load(file); });
  underWay.pop_back();
  if (asset) State->assets[id] = asset;
  return asset;
}

std::string KeyOfAsset(const void* asset) {
  for (const auto& [id, one] : State->assets)
    if (asset && one.lock().get() == asset) return id.second;
  return "";
}

// --- Data and texts --------------------------------------------------------------

bool ReadDataAsset(const AssetFile& file, void* record, const ValueType& type, const MemberList& members) {
  if (file.path.empty()) return false;
  const Json json = ReadContent(file.path.substr(Folders::Data().size() + 1));
  // The member "type" of the file names the type of the record in it. If the record itself has a field called
  // "type", the member is the value of this field instead.
  const bool hasTag =
      std::none_of(members.begin(), members.end(), [](const Member& one) { return one.name == "type"; });
  const std::string tag = hasTag ? json["type"].ToText() : "";
  if (!json.IsObject() && !json.IsNull())
    Log::Warning("[Assets] " + file.key + " holds " + json.Quoted() + " in place of a record.");
  // Files with records of different types may share a key, so a record of another type is not logged as a
  // mistake.
  if (!json.IsObject() || (!tag.empty() && tag != ShortTypeName(type.Name()))) return false;
  ReadContext context;
  context.tellsUnknown = true;
  context.report = [&file](const std::string& field, const std::string& problem) {
    Log::Warning("[Assets] " + file.key + ", " + field + ": " + problem);
  };
  type.read(record, json, context);
  return true;
}

std::shared_ptr<const TextAsset> AssetTraits<TextAsset>::Load(const AssetFile& file) {
  std::optional<std::string> text = file.path.empty() ? std::nullopt : Files::Read(file.path);
  return text ? std::make_shared<TextAsset>(TextAsset{file.name, std::move(*text)}) : nullptr;
}

std::shared_ptr<const AudioClip> AssetTraits<AudioClip>::Load(const AssetFile& file) {
  if (file.path.empty()) return nullptr;
  const std::shared_ptr<const AudioClip> clip = AudioClip::Load(file.path);
  if (!clip) Log::Warning("[Assets] " + file.key + " is no sound.");
  return clip;
}

// --- Pictures --------------------------------------------------------------------

std::shared_ptr<const Texture> AssetTraits<Texture>::Load(const AssetFile& file) {
  if (file.path.empty()) return nullptr;
  // With a window, most pictures are drawn in the frame after they were loaded, so start unpacking them in
  // the background now. Without a window, many are never drawn, so unpack each one when it is needed.
  const std::shared_ptr<Texture> texture = Texture::LoadLater(
      file.path, Engine::Options().window ? Texture::Unpacking::Ahead : Texture::Unpacking::WhenNeeded);
  if (!texture) {
    Log::Warning("[Assets] " + file.key + " is no picture.");
    return nullptr;
  }
  texture->SetName(file.name);
  const size_t bytes =
      sizeof(Pixel) * static_cast<size_t>(texture->Width()) * static_cast<size_t>(texture->Height());
  return State->pictures.Add(file.key, texture, bytes);
}

namespace {

void AddDetails(Sprite& sprite, const Json& details, const std::string& where) {
  if (!details.IsObject()) return;
  ReadContext context;
  context.report = [&](const std::string& field, const std::string& problem) {
    Log::Warning("[Assets] " + where + ", " + sprite.name + "." + field + ": " + problem);
  };
  ReadMembers(&sprite, MembersOf<Sprite>(), details, context);
}

/// Returns a copy of a sprite under the name `name`. `description` is the key of the original sprite, or an
/// object that may also change the area and border of the copy: {"picture": key, "area": [...], "border":
/// [...]}.
std::shared_ptr<const Sprite> Describe(const std::string& name, const Json& description,
                                       const std::string& where) {
  const std::string key = (description.IsObject() ? description["picture"] : description).ToText();
  if (key.empty()) return nullptr;
  const std::shared_ptr<const Sprite> shown = Assets::Load<Sprite>(key);
  if (!shown) {
    Log::Warning("[Assets] " + where + ", " + name + ": \"" + key + "\" names no Sprite");
    return nullptr;
  }
  auto sprite = std::make_shared<Sprite>(*shown);
  sprite->name = name;
  AddDetails(*sprite, description, where);
  return sprite;
}

}  // namespace

std::shared_ptr<const Sprite> AssetTraits<Sprite>::Load(const AssetFile& file) {
  if (!file.part.empty()) {
    const std::shared_ptr<const SpriteAtlas> atlas = Assets::Load<SpriteAtlas>(file.key);
    return atlas ? atlas->Find(file.part) : nullptr;
  }
  if (file.path.empty()) {
    const std::shared_ptr<const Texture> emoji = EmojiTexture(file.key);
    return emoji ? Sprite::Whole(emoji) : nullptr;
  }
  const Catalogue::Entry& entry = *Catalogue::OfRun().Find(file.key);
  // Some assets have no file of their own, but only a line in a file of the folder `content/items`, such as
  // "Egg_1": "🥚". The value is the key of a sprite, or an object in the format of templates, in which
  // "Image" is the key of the sprite.
  if (!entry.line.IsNull())
    return Describe(file.name, entry.line.IsObject() ? entry.line["Image"] : entry.line, entry.file);
  const std::shared_ptr<const Texture> texture = Assets::Load<Texture>(file.key);
  if (!texture) return nullptr;
  const std::shared_ptr<Sprite> sprite = Sprite::Whole(texture);
  AddDetails(*sprite, ReadContent(entry.file + ".json"), entry.file);
  return sprite;
}

std::shared_ptr<const SpriteAtlas> AssetTraits<SpriteAtlas>::Load(const AssetFile& file) {
  if (file.path.empty()) return nullptr;
  auto atlas = std::make_shared<SpriteAtlas>();
  atlas->name = file.name;
  atlas->sprites = ReadContent(Catalogue::OfRun().Find(file.key)->file);
  State->atlases.push_back(atlas);
  return atlas;
}

std::shared_ptr<const Sprite> SpriteAtlas::Find(std::string_view sprite) const {
  return Describe(std::string(sprite), sprites[sprite], name);
}

std::vector<std::shared_ptr<const Sprite>> SpriteAtlas::Copies() const {
  std::vector<std::shared_ptr<const Sprite>> copies;
  if (!sprites.IsObject()) return copies;
  for (const JsonMember& member : sprites.Members())
    if (const std::shared_ptr<const Sprite> sprite = Describe(member.name + "(Clone)", member.value, name))
      copies.push_back(sprite);
  return copies;
}

}  // namespace tansy
