/*
 * Fills the bubble's fixed set of cells from the bag's possible contents, then fits the background
 * to the number of cells in use. An unknown template name leaves the bubble as it was.
 */
#include "game/board/tips/ShowBagReward.h"

#include <algorithm>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/UI_NewDailyTaskInfoItem.h"
#include "game/shell/tools/ExtensionTool.h"

namespace tansy {

COMPONENT(ShowBagReward)
DERIVED_MEMBERS_OF(ShowBagReward, TipBubble, infoItems, arrow)

void ShowBagReward::SetReward(const std::string& templateName) {
  const auto definition = MergeItemDefinition::Find(templateName);
  if (!definition) return;
  const std::vector<MergeRewardItem::CountRange> contents =
      MergeRewardItem::GetPotentialDefinitionsWithRange(definition->PondList);
  const size_t shown = std::min(contents.size(), infoItems.size());
  // Visits the unused cells too, so that those left over from a longer bag are hidden.
  for (size_t i = 0; i < infoItems.size(); ++i) {
    infoItems[i]->Object().SetActive(i < shown);
    if (i >= shown) continue;
    const auto& [name, least, most] = contents[i];
    std::string amount = std::to_string(most);
    // A range of 2 to 5 reads "2 - 5"; equal bounds of 3 read just "3".
    if (least < most) amount = std::to_string(least) + " - " + amount;
    infoItems[i]->Info(ExtensionTool::GetShowPrefabName(name), amount);
  }
  FixBackgroundPos(static_cast<int>(shown));
}

void ShowBagReward::FixBackgroundPos(int count) {
  constexpr int Cell = 191, Gap = 25, MostGaps = 4, Sides = 60;
  // Three cells need 3 * 191 + 2 * 25 + 60 = 683. From five cells on, the gaps stay at 4 * 25 =
  // 100.
  const int width = count * Cell + std::clamp(count - 1, 0, MostGaps) * Gap + Sides;
  trans_Back->SetSize(Axis::Horizontal, static_cast<float>(width));
  KeepOnScreen();
}

}  // namespace tansy
