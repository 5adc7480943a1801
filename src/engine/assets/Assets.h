#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AssetHandle.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// A text file that ships with the game.
struct TextAsset {
  std::string name;
  std::string text;
};

/// A set of named sprites. Each of them is a copy of another sprite, or a part of a picture.
struct SpriteAtlas {
  std::string name;
  /// The content of the atlas file: a description for each sprite name.
  Json sprites;

  /// Returns the sprite of this name, or nullptr if the atlas has none.
  std::shared_ptr<const Sprite> Find(std::string_view sprite) const;
  /// Returns copies of all sprites, with "(Clone)" appended to their names.
  std::vector<std::shared_ptr<const Sprite>> Copies() const;
};

/// Finds everything that ships with the game by key. The catalogue is read from the content folder when the
/// engine starts. Keys are only looked up there and never used as paths.
///
/// The full key of an asset is like "Assets/pictures/ui/Coin.png". Its first folders and its ending may be
/// left out: "ui/Coin" and "Coin" find the same asset. If several assets match, the requested type decides.
/// Keys of templates and items end in ".prefab". See content/README.md.
class Assets {
 public:
  /// Reads the catalogue. Called by the engine when it starts.
  static void Begin();
  /// Builds the scene with this key. If the key names a template or a component instead, an instance of it is
  /// shown on a new canvas. Called by the engine.
  static void BuildScene(const std::string& key);

  /// Returns an operation that ends in a later frame, for start-up code that awaits one. There is nothing to
  /// load: the catalogue is read when the engine starts.
  static AssetHandle Init();
  /// Whether the key names an asset, a template or a component that can be instantiated.
  static bool Has(std::string_view key);
  /// Returns the full keys of all assets, sorted.
  static const std::vector<std::string>& Keys();

  /// Returns the asset, or null. T is Texture, Sprite, SpriteAtlas, TextAsset, AudioClip, a record
  /// with a MEMBERS list, or SceneObject for a template. The key of a sprite may also be an emoji,
  /// an item, or "atlas[sprite]".
  template <class T>
  static Asset<T> Load(std::string_view key) {
    if constexpr (std::is_same_v<T, SceneObject>)
      return FindTemplate(key);
    else
      return std::static_pointer_cast<const T>(LoadAsset(key, AssetTypeOf<T>()));
  }
  /// Like Load, but throws a MissingObjectError if there is no such asset.
  template <class T>
  static Asset<T> LoadOrThrow(std::string_view key) {
    const Asset<T> asset = Load<T>(key);
    if (!asset) ThrowMissing(key, TypeName<T>());
    return asset;
  }
  /// Like Load, but returns a handle. The asset is loaded before the function returns.
  template <class T>
  static AssetHandle Open(std::string_view key) {
    return OpenAsset(key, TypeFor<T>());
  }
  /// Loads the asset in a later frame and then calls `done` with it, or with null if there is none. If the
  /// handle is released before that, `done` is not called.
  template <class T>
  static AssetHandle OpenLater(std::string key, std::function<void(const Asset<T>&)> done = nullptr) {
    return OpenAssetLater(std::move(key), TypeFor<T>(),
                          [done = std::move(done)](const AssetOperation& operation) {
                            if (done) done(operation.Get<T>());
                          });
  }

  /// Creates an object as a child of `parent` and names it exactly like the key. If the key names a template
  /// or an item, the object is a copy of it. If the key names a component type without a template, the object
  /// gets this component, and children for the component's reference fields. Returns null if the key is
  /// unknown or the parent was destroyed.
  static Ref<SceneObject> Instantiate(std::string_view key, Ref<Node> parent = nullptr);
  /// Like Instantiate, but in a later frame. Then calls `done` with the object, unless it could not be
  /// created. Returns nullptr for an empty key.
  static AssetHandle InstantiateLater(std::string key, Ref<Node> parent,
                                      std::function<void(Ref<SceneObject>)> done = nullptr);
  /// Replaces the scene in a later frame and then calls `done`. If the key is unknown, keeps the scene and
  /// does not call `done`.
  static AssetHandle LoadScene(std::string key, std::function<void()> done = nullptr);

  /// Calls `Release` on the operation; does nothing if the handle is null.
  static void Release(const AssetHandle& handle);
  /// Releases one of the handles that hold the asset; does nothing if there is none. For callers that have
  /// the asset, but not the handle.
  static void ReleaseAsset(const std::shared_ptr<const void>& asset);
  static void ReleaseInstance(Ref<SceneObject> instance);

 private:
  using Answer = std::function<void(const AssetOperation&)>;

  /// Returns the AssetType of T; nullptr for SceneObject, which has none.
  template <class T>
  static const AssetType* TypeFor() {
    if constexpr (std::is_same_v<T, SceneObject>)
      return nullptr;
    else
      return &AssetTypeOf<T>();
  }
  [[noreturn]] static void ThrowMissing(std::string_view key, std::string_view type);
  static Ref<SceneObject> FindTemplate(std::string_view key);
  static AssetHandle OpenAsset(std::string_view key, const AssetType* type);
  static AssetHandle OpenAssetLater(std::string key, const AssetType* type, Answer done);
  static AssetHandle NewHandle();
};

}  // namespace tansy
