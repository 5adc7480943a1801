#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A large card in the shop with one pack that is offered until midnight. It shows all rewards and the
/// remaining time. Its button grants the pack immediately.
class ShopOffer : public UIPanelBase {
 public:
  using PayPack = ShopSystem::PayPack;
  using PayAction = std::function<void(const PayPack&, Vec3)>;

  Ref<Text> t_Title, t_LeftTime;
  /// The pack's name; empty if it has none.
  Ref<Text> t_Name;
  /// Parents of the reward icons. Each is in a frame, which is hidden if there is no reward for it.
  std::vector<Ref<Node>> rewardTrans;
  std::vector<Ref<Text>> t_Num;
  Ref<Button> btn_Buy;

  void RefreshRemainTime();
  void OnCreate() override;

  HAS_MEMBERS(ShopOffer)

 protected:
  void Show(const char* title, const PayPack& pack, PayAction buy);
  /// Called after the player has taken the pack.
  virtual void OnBought() {}

 private:
  void Buy();

  PayPack curDef;
  PayAction buyCB;
  std::vector<IconSlot> icons_;
  TapRest rest_;
};

}  // namespace tansy
