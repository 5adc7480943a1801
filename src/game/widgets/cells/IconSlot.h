#pragma once

#include <functional>
#include <string>

#include "engine/assets/AssetHandle.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The place of an icon in a cell, for items and rewards. It owns the icon: a new icon replaces the old one,
/// and an icon that is still being loaded then never appears.
class IconSlot {
 public:
  /// Returns null if there is no template of this name.
  Ref<SceneObject> Show(const std::string& name, const Ref<Node>& parent);
  /// Loads the icon in the background and calls `arrived` with it.
  void ShowLater(const std::string& name, const Ref<Node>& parent,
                 std::function<void(Ref<SceneObject>)> arrived = nullptr);
  bool Shows(const std::string& name) const { return icon_ && name_ == name; }
  void Clear();

  const Ref<SceneObject>& Icon() const { return icon_; }

  /// Returns a count as cells show it, such as "x5".
  static std::string CountText(int count);

 private:
  std::string name_;
  Ref<SceneObject> icon_;
  AssetHandle coming_;
};

}  // namespace tansy
