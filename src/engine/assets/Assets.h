#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AssetHandle.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// A text that ships with the game.
struct TextAsset {
  std::string name;
  std::string text;
};

/// Sprites by name: any sprite of the game under a name of its own, or parts of one picture.
struct SpriteAtlas {
  std::string name;
  /// What the file says of each.
  Json sprites;

  /// None for a name that the atlas lacks.
  std::shared_ptr<const Sprite> Find(std::string_view sprite) const;
  /// Copies of all, named like their originals with "(Clone)" behind.
  std::vector<std::shared_ptr<const Sprite>> Copies() const;
};

/// What ships with the game, found by key. The catalogue is built from the content
/// folder as a run begins; keys only ever look it up, and none becomes a path. An
/// asset answers to its full key ("Assets/pictures/ui/Coin.png"), to its name, and to
/// as many of its folders before the name as one likes, with or without the ending.
/// Where several share a name, the type that is asked for decides. Templates and the
/// lines of the item list end in ".prefab". content/README.md tells the rest.
class Assets {
 public:
  /// Called by the engine as a run begins.
  static void Begin();
  /// Called by the engine as a scene is loaded. A template or component that is no
  /// scene is shown on a canvas of its own.
  static void BuildScene(const std::string& key);

  /// Ends in a later frame, for start-up steps that wait for it. The catalogue is
  /// complete before.
  static AssetHandle Init();
  /// Whether anything can be loaded or instantiated by this key.
  static bool Has(std::string_view key);
  /// The full keys, sorted.
  static const std::vector<std::string>& Keys();

  /// A Texture, Sprite, SpriteAtlas, TextAsset, AudioClip, any record with a MEMBERS
  /// list or, for SceneObject, a template. A sprite's key may also be a character of
  /// the emoji font, an item, or "atlas[sprite]".
  template <class T>
  static Asset<T> Load(std::string_view key) {
    if constexpr (std::is_same_v<T, SceneObject>)
      return FindTemplate(key);
    else
      return std::static_pointer_cast<const T>(LoadAsset(key, AssetTypeOf<T>()));
  }
  /// The same for what the game can't do without: an error names the key and the type
  /// that is missing.
  template <class T>
  static Asset<T> Need(std::string_view key) {
    const Asset<T> asset = Load<T>(key);
    if (!asset) FailNeed(key, TypeName<T>());
    return asset;
  }
  /// The same with a handle; done when the call returns.
  template <class T>
  static AssetHandle Open(std::string_view key) {
    return OpenAsset(key, TypeFor<T>());
  }
  /// Loads in a later frame and then calls with the asset, or with none.
  template <class T>
  static AssetHandle OpenLater(std::string key, std::function<void(const Asset<T>&)> done = nullptr) {
    return OpenAssetLater(std::move(key), TypeFor<T>(),
                          [done = std::move(done)](const AssetOperation& operation) {
                            if (done) done(operation.Get<T>());
                          });
  }

  /// Builds the object in the parent's space, named exactly as the key: from its
  /// template, from the item list or, laid out plainly, from the fields of a component
  /// of that name. None for any other key, and for a parent that is gone.
  static Ref<SceneObject> Instantiate(std::string_view key, Ref<Node> parent = nullptr);
  /// The same in a later frame. The callback only hears of success. When the parent
  /// is gone by then nothing is made, and no handler is called.
  static AssetHandle InstantiateLater(std::string key, Ref<Node> parent,
                                      std::function<void(Ref<SceneObject>)> done = nullptr);
  /// Replaces the scene in a later frame and then calls; neither for an unknown key.
  static AssetHandle LoadScene(std::string key, std::function<void()> done = nullptr);

  /// Nothing for an empty handle.
  static void Release(const AssetHandle& handle);
  /// Releases one of the handles that hold this asset.
  static void ReleaseAsset(const std::shared_ptr<const void>& asset);
  /// Destroys the object.
  static void ReleaseInstance(Ref<SceneObject> instance);

 private:
  using Answer = std::function<void(const AssetOperation&)>;

  /// Null stands for templates.
  template <class T>
  static const AssetType* TypeFor() {
    if constexpr (std::is_same_v<T, SceneObject>)
      return nullptr;
    else
      return &AssetTypeOf<T>();
  }
  [[noreturn]] static void FailNeed(std::string_view key, std::string_view type);
  static Ref<SceneObject> FindTemplate(std::string_view key);
  static AssetHandle OpenAsset(std::string_view key, const AssetType* type);
  static AssetHandle OpenAssetLater(std::string key, const AssetType* type, Answer done);
  static AssetHandle NewHandle();
};

}  // namespace tansy
