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

/// The info button beside an item. For a bag of rewards or a pack of cards, it opens a speech bubble with the
/// contents; for any other item, a panel with its details.
class ShowItemInfo : public Component {
 public:
  std::string templateName;
  /// If the button is in a panel that describes an item: this panel. Otherwise null.
  Ref<UIPanelBase> curPanel;
  /// The item on the board to which the button belongs; nullptr if the button is about a kind of item in
  /// general.
  std::shared_ptr<const MergeItemData> item;
  /// The bubble with the contents of a pack of cards. Created when the item is set; hidden until the button
  /// is tapped.
  Ref<TipBubble> showCardPackage;
  /// The bubble with the contents of a bag. Created when the item is set; hidden until the button is tapped.
  Ref<TipBubble> showBagReward;

  /// Sets the item. Hides the button if there is nothing to explain about it.
  void RefreshPrefabName(const std::string& name, Ref<UIPanelBase> panel = {});
  void ShowTipBtnClick(const std::shared_ptr<const MergeItemDefinition>& definition) const;
  void ShowCardPackageInfo();
  void ShowBoxBagInfo();

  /// Sets the item for a button beside a reward. Shows the button only if the reward is a bag, since the
  /// player can't see what a bag contains.
  void ExplainBag(const std::string& name);
  /// Calls `ExplainBag` for each button with the reward at the same index.
  static void ExplainBags(const std::vector<Ref<ShowItemInfo>>& buttons,
                          const std::vector<MergeRewardItem>& rewards);

  /// Shows the speech bubble or panel about an item, as a tap on its info button would. `worldPos` is the
  /// position of the speech bubble.
  static void ShowTip(const std::string& name, Vec3 worldPos);

 private:
  /// Destroys `last` and creates a new bubble. Returns null if the template doesn't exist.
  Ref<TipBubble> MakeBubble(const char* name, const Ref<TipBubble>& last) const;
};

}  // namespace tansy
