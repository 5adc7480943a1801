#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

class Button;
class Text;
class UIPanel_Store;

/// The background of a slot in the storage bag. The player either has the slot, or can buy it next.
class ItemBg_Storage : public Component {
 public:
  Ref<Text> m_LblAddNewGrid;
  Ref<Text> m_UnLockCost;
  Ref<Button> m_UnLockBtn;
  /// Marks a slot that comes with the gold pass.
  Ref<SceneObject> m_IsVip;
  Ref<SceneObject> unlockGridBg;
  Ref<UIPanel_Store> m_StoreParent;

  void SetParent(Ref<UIPanel_Store> panel) { m_StoreParent = panel; }
  void RefreshGridBg(bool isVip);
  void RefreshBuyGrid();
  void UnlockBtnClick();

  void OnBegin() override;

  HAS_MEMBERS(ItemBg_Storage)

 private:
  void ShowOffer(bool isShown) const;
};

}  // namespace tansy
