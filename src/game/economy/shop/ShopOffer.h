#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A large card in the shop that shows one pack until midnight: all that is in it, the time that is
/// left, and a button that grants it at once.
class ShopOffer : public UIPanelBase {
 public:
  using PayPack = ShopSystem::PayPack;
  using PayAction = std::function<void(const PayPack&, Vec3)>;

  Ref<Text> t_Title, t_LeftTime;
  /// What the pack is called, where it has a name.
  Ref<Text> t_Name;
  /// The places of the rewards, each in a frame that is hidden without one.
  std::vector<Ref<Node>> rewardTrans;
  std::vector<Ref<Text>> t_Num;
  Ref<Button> btn_Buy;

  void RefreshRemainTime();
  void OnCreate() override;

  HAS_MEMBERS(ShopOffer)

 protected:
  void Show(const char* title, const PayPack& pack, PayAction buy);
  virtual void OnBought() {}

 private:
  void Buy();

  PayPack curDef;
  PayAction buyCB;
  std::vector<IconSlot> icons_;
  TapRest rest_;
};

}  // namespace tansy
