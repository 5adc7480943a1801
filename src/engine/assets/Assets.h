#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

struct Sprite;

/// What ships with the game, found by key. Keys only ever look up the catalogue
/// that was built from the content folder at start; none becomes a path.
class Assets {
 public:
  /// Builds the catalogue. Called by the engine as a run begins.
  static void Begin();
  /// Builds the objects of a scene. Called by the engine as a scene is loaded.
  static void BuildScene(const std::string& key);

  static bool Has(std::string_view key);
  static const std::vector<std::string>& Keys();

  /// The asset, or none: Texture, Sprite, TextAsset, AudioClip, data assets.
  template <class T>
  static std::shared_ptr<T> Load(std::string_view key);

  /// Builds the template in the parent's space, named as the key. None when no
  /// template and no component has this name.
  static Ref<SceneObject> Instantiate(std::string_view key, Ref<Node> parent = nullptr);
};

}  // namespace tansy
