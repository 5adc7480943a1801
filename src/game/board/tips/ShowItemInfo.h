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
  /// The `UIPanel_ShowTip` in which the button is; null if the button isn't in such a panel.
  Ref<UIPanelBase> curPanel;
  /// The item on the board to which the button belongs; nullptr if the button explains a kind of item, not a
  /// certain one.
  std::shared_ptr<const MergeItemData> item;
  /// The speech bubble with the contents of a pack of cards. Created when the button gets its item; hidden
  /// until the player taps the button.
  Ref<TipBubble> showCardPackage;
  /// The speech bubble with the contents of a bag of rewards. Created when the button gets its item; hidden
  /// until the player taps the button.
  Ref<TipBubble> showBagReward;

  /// Sets the item that the button explains. Hides the button if there is nothing to explain, but never shows
  /// a hidden button; the caller has to do this before. If the button is part of a `UIPanel_ShowTip`, `panel`
  /// has to be that panel.
  void RefreshPrefabName(const std::string& name, Ref<UIPanelBase> panel = {});
  void ShowTipBtnClick(const std::shared_ptr<const MergeItemDefinition>& definition) const;
  void ShowCardPackageInfo();
  void ShowBoxBagInfo();

  /// Sets the item for a button beside a reward. Shows the button only if the reward is a bag, since the
  /// player can't see what a bag contains.
  void ExplainBag(const std::string& name);
  /// Calls `ExplainBag` for each button, with the reward that has the same index in `rewards`.
  static void ExplainBags(const std::vector<Ref<ShowItemInfo>>& buttons,
                          const std::vector<MergeRewardItem>& rewards);

  /// Shows the speech bubble or panel about an item, as a tap on its info button would. `worldPos` is the
  /// position of the speech bubble.
  static void ShowTip(const std::string& name, Vec3 worldPos);

 private:
  /// Creates a speech bubble from the template `name`, and destroys the previous one, `last`. Returns null if
  /// the template doesn't exist.
  Ref<TipBubble> MakeBubble(const char* name, const Ref<TipBubble>& last) const;
};

}  // namespace tansy
