/*
 * Holds at most one shown icon and one load in progress. Both ways of showing an icon clear the
 * slot first, so a new request replaces the old one.
 */
#include "game/widgets/cells/IconSlot.h"

#include <utility>

#include "base/Format.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

Ref<SceneObject> IconSlot::Show(const std::string& name, const Ref<Node>& parent) {
  Clear();
  name_ = name;
  icon_ = AssetSystem::Instance().Instantiate(name, parent);
  return icon_;
}

void IconSlot::ShowLater(const std::string& name, const Ref<Node>& parent,
                         std::function<void(Ref<SceneObject>)> arrived) {
  Clear();
  loading_ = AssetSystem::Instance().InstantiateAsync(name, parent, std::move(arrived));
}

void IconSlot::Clear() {
  AssetSystem::Instance().Release(std::exchange(loading_, nullptr));
  // The icon is given back under the name it was created with, so `Show` must call `Clear` before
  // it changes `name_`.
  AssetSystem::Instance().DestorySceneObject(name_, std::exchange(icon_, nullptr));
}

std::string IconSlot::CountText(int count) { return Format("x{0:n0}", count); }

}  // namespace tansy
