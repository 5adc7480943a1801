#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

class MergeItemData;
class MergeItemDefinition;
class TipBubble;
class UIPanelBase;

/// The small button on cells that explains the item that they show: a bubble tells what is in
/// a bag or a pack of cards, a panel all about anything else.
class ShowItemInfo : public Component {
 public:
  std::string templateName;
  /// The panel that holds the button, when it is an item's tip itself.
  Ref<UIPanelBase> curPanel;
  /// The one on the board that the button is about, if any.
  std::shared_ptr<const MergeItemData> item;
  /// Made with the item, and hidden until the button is tapped.
  Ref<TipBubble> showCardPackage;
  Ref<TipBubble> showBagReward;

  /// Hides the button when there is nothing to tell about the item.
  void RefreshPrefabName(const std::string& name, Ref<UIPanelBase> panel = {});
  void ShowTipBtnClick(const std::shared_ptr<const MergeItemDefinition>& definition) const;
  void ShowCardPackageInfo();
  void ShowBoxBagInfo();

  /// For buttons beside rewards: shows it only when the reward is a bag, which holds more than one sees.
  void ExplainBag(const std::string& name);
  /// The same for a row of them.
  static void ExplainBags(const std::vector<Ref<ShowItemInfo>>& buttons,
                          const std::vector<MergeRewardItem>& rewards);

  /// The same without a button, at any place.
  static void ShowTip(const std::string& name, Vec3 worldPos);

 private:
  /// In place of the last one. None when there is no such template.
  Ref<TipBubble> MakeBubble(const char* name, const Ref<TipBubble>& last) const;
};

}  // namespace tansy
