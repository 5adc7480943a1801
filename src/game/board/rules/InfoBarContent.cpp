#include "game/board/rules/InfoBarContent.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/time/MyTimer.h"

namespace tansy {

namespace {

using Action = InfoBarContent::Action;
using Category = MergeItemCategoryType;

Wording LevelOf(const MergeItemDefinition& definition) {
  const auto chain = definition.ChainObj();
  const std::string level = std::to_string(definition.Level);
  return Format(Texts::Get("Obj/Desc/ItemLevel_Text"),
                chain ? Format("{0} / {1}", level, chain->ChainSize) : level);
}

/// Returns the description of the item from the table of items. If it has none, returns a general hint on
/// what the player can do with the item.
Wording Describe(const MergeItemData& item) {
  const MergeItemDefinition& definition = *item.Definition;
  const Wording own = item.Description();
  if (!own.empty()) return Format(own, LevelOf(definition));
  if (item.NeedOpenDelay()) return Texts::Get("InfoBar/Closed");
  if (definition.CategoryType != Category::simple) return Texts::Get("InfoBar/Tap");
  const auto next = MergeItemDefinition::Find(definition.MergeOutputPrefab);
  return next ? Format(Texts::Get("InfoBar/Merge"), Texts::Get(next->locKey_Name))
              : Texts::Get("InfoBar/Highest");
}

}  // namespace

InfoBarContent InfoBarContent::Of(const MergeItemData& item) {
  const MergeItemDefinition& definition = *item.Definition;
  const bool canOpenBox = MergeController::isCanOpenBox();
  const bool isHeld = item.IsInBox || item.IsLocked;

  InfoBarContent content;
  content.name = Texts::Get(definition.locKey_Name);
  if (canOpenBox && item.NeedOpenDelay())
    content.openTime = MyTimer::ReturnTextUntilMins(definition.BoxOpenTime);

  const int32_t unlockCost = item.IsInBubble ? definition.BubbleUnlockCost
                             : item.IsLocked ? definition.UnLockCost
                                             : 0;
  if (unlockCost > 0) {
    content.state = Texts::Get("Obj/Eliminate/InfoBar/Button" + std::string(item.IsInBubble ? "10" : "9"));
    content.advice = Texts::Get("Obj/Eliminate/InfoBar/Button" + std::string(item.IsInBubble ? "8" : "7"));
    content.actions = {Action::Unlock};
    content.price = unlockCost;
    return content;
  }

  if (definition.Level > 0)
    content.state = LevelOf(definition);
  else if (const std::optional<TimeSpan> left = item.TimeLeft())
    content.state = MyTimer::ReturnTextUntilSecond_MaxShowTwo(*left);
  content.advice = Describe(item);
  if (definition.CategoryType == Category::finiteContainer) {
    if (!canOpenBox)
      content.advice = Texts::Get("Obj/BoxOpen/TipsText");
    else if (!isHeld && item.NeedOpenDelay())
      content.actions = {Action::OpenBox};
  }

  if (!isHeld && definition.CategoryType != Category::produced && definition.FinishChargeCost > 0 &&
      item.IsInCD()) {
    content.state = MyTimer::ReturnNumUntilSecond(item.GetCdSeconds());
    content.advice =
        !definition.HasChain() && item.IsInOpenDelay()
            ? Texts::Get("InfoBar/Opening")
            : Format(Texts::Get("Obj/Eliminate/InfoBar/Button6"),
                     Texts::Get(definition.HasChain() ? definition.ChainID() : definition.locKey_Name));
    content.actions = {Action::ClearCD};
    // `GetClearCDCost` returns a negative number if the table has no duration for the opening of the box. The
    // player can then open it for free.
    content.price = std::max(item.GetClearCDCost(), 0);
    return content;
  }

  if (isHeld || !definition.SellValue) {
    if (definition.CanUseDoubleEnergy() && PlayerData::Level() >= MergeTwoSystem::UnlockDoubleEnergyLevel)
      content.actions.push_back(Action::DoubleEnergy);
  } else if (*definition.SellValue > 0) {
    content.actions.push_back(Action::Sell);
    content.price = *definition.SellValue;
  } else {
    content.actions.push_back(Action::Delete);
  }
  return content;
}

}  // namespace tansy
