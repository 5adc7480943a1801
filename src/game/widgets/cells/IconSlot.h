#pragma once

#include <functional>
#include <string>

#include "engine/assets/AssetHandle.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The place of an icon in a cell, for items and rewards alike. It owns what it shows: a new
/// icon takes the place of the last one, and one that is still on its way by then never comes.
class IconSlot {
 public:
  /// None when there is no template of that name.
  Ref<SceneObject> Show(const std::string& name, const Ref<Node>& parent);
  /// In a later frame.
  void ShowLater(const std::string& name, const Ref<Node>& parent,
                 std::function<void(Ref<SceneObject>)> arrived = nullptr);
  bool Shows(const std::string& name) const { return icon_ && name_ == name; }
  void Clear();

  const Ref<SceneObject>& Icon() const { return icon_; }

  /// How many of the reward there are, as cells write it: "x5".
  static std::string CountText(int count);

 private:
  std::string name_;
  Ref<SceneObject> icon_;
  AssetHandle coming_;
};

}  // namespace tansy
