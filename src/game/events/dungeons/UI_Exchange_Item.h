#pragma once

#include <functional>
#include <string>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/events/dungeons/ExchangeSystem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;

/// An entry of the exchange stand: the needed items and the reward.
class UI_Exchange_Item : public Component {
 public:
  /// Only one of these buttons is shown: `btn_NoComplete` if the entry is completed, despite its name.
  /// Otherwise `btn_exchange` if the player has the items, and `btn_show` if they don't.
  Ref<Button> btn_exchange, btn_NoComplete, btn_show;
  Ref<Text> text_exchange, text_noComplete, text_show;
  Ref<Node> needItemContainer, rewardItemContainer;
  Ref<ShowItemInfo> needItemInfo, rewardItemInfo;
  Ref<Text> txt_need_num, txt_reward_num, t_rewardName;
  /// Called before the board opens, to hide the panels that would cover it.
  std::function<void()> showAction;

  void SetData(const ExchangeSystem::ExchangeData& entry);
  void OnCreate() override;

  HAS_MEMBERS(UI_Exchange_Item)

 private:
  static void ShowItem(IconSlot& slot, const MergeRewardItem& item, const Ref<Node>& container,
                       const Ref<ShowItemInfo>& info);

  std::string strLastNeedItem, strLastRewardItem;
  IconSlot need_, reward_;
};

}  // namespace tansy
