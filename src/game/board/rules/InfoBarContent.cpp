/*
 * Decides what the info bar says about the selected item and which buttons it offers. The cases
 * are checked in order of priority: a paid unlock comes first, then a running cooldown, then
 * selling or deleting. The first two return early, so their button stands alone. Otherwise the
 * content is built up step by step, and later steps can replace the text or add actions.
 */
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

Wording Term(const char* number) { return Texts::Get("Obj/Eliminate/InfoBar/Button" + std::string(number)); }

}  // namespace

InfoBarContent InfoBarContent::Of(const MergeItemData& item) {
  const MergeItemDefinition& definition = *item.Definition;
  const bool canOpenBox = MergeController::isCanOpenBox();
  const bool isHeld = item.IsInBox || item.IsLocked;

  InfoBarContent content;
  const Wording name = Texts::Get(definition.locKey_Name) + Texts::Get("InfoBar/AfterName");
  if (canOpenBox && item.NeedOpenDelay())
    content.openTime = MyTimer::ReturnTextUntilMins(definition.BoxOpenTime);

  // The bubble is checked first, so an item that is both in a bubble and locked shows the bubble's
  // price. A cost of 0 offers no unlocking and falls through to the normal description.
  const int32_t unlockCost = item.IsInBubble ? definition.BubbleUnlockCost
                             : item.IsLocked ? definition.UnLockCost
                                             : 0;
  if (unlockCost > 0) {
    content.text = item.IsInBubble ? Term("10") + name + Term("8") : Term("9") + name + Term("7");
    content.actions = {Action::Unlock};
    content.price = unlockCost;
    return content;
  }

  const std::optional<TimeSpan> left = item.TimeLeft();
  // An item of level 3 in a chain of 8 shows "3 / 8". The time left appears only for items without
  // a chain.
  if (const auto chain = definition.ChainObj(); chain && content.openTime.empty())
    content.state = Format("{0} / {1}", definition.Level, chain->ChainSize);
  else if (left && content.openTime.empty())
    content.state = MyTimer::ReturnLargestUnit(*left);
  const Wording level = Format(Texts::Get("Obj/Desc/ItemLevel_Text"), definition.Level);
  content.text = name + Format(definition.ItemDescription(), level);
  if (definition.CategoryType == Category::finiteContainer) {
    if (!canOpenBox)
      content.text = name + Texts::Get("Obj/BoxOpen/TipsText");
    else if (!isHeld && item.NeedOpenDelay())
      content.actions = {Action::OpenBox};
  }

  if (!isHeld && definition.CategoryType != Category::produced && definition.FinishChargeCost > 0 &&
      item.IsInCD()) {
    content.state = MyTimer::ReturnNumUntilSecond(item.GetCdSeconds());
    content.text = name + Format(Term("6"), Texts::Get(definition.ChainID()));
    // Assigns the list instead of appending, so an `OpenBox` action from above is dropped during a
    // cooldown.
    content.actions = {Action::ClearCD};
    // `GetClearCDCost` returns a negative number if the table has no duration for the opening of the box. The
    // player can then open it for free.
    content.price = std::max(item.GetClearCDCost(), 0);
    return content;
  }

  // A missing `SellValue` means that the item can't be sold or deleted, while 0 means that it can
  // only be deleted. With a value of 20, the button sells it for 20. These actions are appended,
  // so a closed box can offer both opening and selling.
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
