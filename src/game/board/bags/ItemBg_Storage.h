#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

class Button;
class Text;
class UIPanel_Store;

/// The background of a slot in the storage bag. Also used for the next slot that the player can buy, where it
/// shows the price and a button.
class ItemBg_Storage : public Component {
 public:
  Ref<Text> m_LblAddNewGrid;
  Ref<Text> m_UnLockCost;
  Ref<Button> m_UnLockBtn;
  /// A mark for slots that the player only has because of the gold pass.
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
