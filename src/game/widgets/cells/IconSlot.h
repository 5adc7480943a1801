#pragma once

#include <functional>
#include <string>

#include "engine/assets/AssetHandle.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Shows the icon of an item or a reward in a cell, and destroys it when another icon replaces it. If the
/// previous icon is still being loaded, its loading is cancelled.
class IconSlot {
 public:
  /// Shows the icon from the template `name`. Returns null if there is no such template.
  Ref<SceneObject> Show(const std::string& name, const Ref<Node>& parent);
  /// Loads the icon in the background, then shows it and calls `arrived` with it. `Icon` doesn't return this
  /// icon, and `Shows` returns false for it.
  void ShowLater(const std::string& name, const Ref<Node>& parent,
                 std::function<void(Ref<SceneObject>)> arrived = nullptr);
  bool Shows(const std::string& name) const { return icon_ && name_ == name; }
  void Clear();

  const Ref<SceneObject>& Icon() const { return icon_; }

  /// Returns the text that shows how many of a reward there are, such as "x5".
  static std::string CountText(int count);

 private:
  std::string name_;
  Ref<SceneObject> icon_;
  AssetHandle loading_;
};

}  // namespace tansy
