/*
 * Fills a row of the list for a joker: a head with the group's reward and progress, and below it
 * the cards that the joker can become. `CardsFor` picks these cards. The panel with the list calls
 * it too, to leave out empty groups and to get the number for `HeightFor`, so a change of the
 * filter reaches the rows and their heights together.
 */
#include "game/events/cards/parcel/UI_ChooseCardGroup.h"

#include <algorithm>
#include <iterator>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "game/events/cards/CardRewards.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UI_ChooseCardGroup)
MEMBERS_OF(UI_ChooseCardGroup, img_HeadIcon, t_GroupName, t_OwnCardsThisGroup, RewardParents, t_RewardNums,
           t_SetPrize, trans_CardParent)

std::vector<CardRef> UI_ChooseCardGroup::CardsFor(const CardGroupData& group, bool isGoldJokey) {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  std::vector<CardRef> fitting;
  std::ranges::copy_if(group.cardList, std::back_inserter(fitting), [&](const CardRef& card) {
    return (isGoldJokey || !card->isGold) && !(cards.IsOnlyShowDontHaveCard && cards.Owns(card->cardName));
  });
  return fitting;
}

float UI_ChooseCardGroup::HeightFor(size_t cards) {
  // These sizes match the template: three cards in a line below the name of the group.
  constexpr size_t CardsInLine = 3;
  constexpr float Head = 130, Line = 376;
  // Rounds up to whole lines: 4 cards give (4 + 2) / 3 = 2 lines and a height of 130 + 2 * 376 =
  // 882.
  return Head + Line * static_cast<float>((cards + CardsInLine - 1) / CardsInLine);
}

void UI_ChooseCardGroup::RefreshPage(const CardGroupData& group, bool isGoldJokey) {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  t_SetPrize->SetText(Texts::Get("Obj/CollectCards/SetPrize"));
  img_HeadIcon->SetSprite(Assets::Load<Sprite>(cards.GetSpriteNameWithAtlas(group.groupName)));
  t_GroupName->SetText(Texts::Get(group.key_GroupName));
  t_OwnCardsThisGroup->SetText(Format("{0}/{1}", cards.OwnedIn(group), group.cardList.size()));
  rewards_.Show(CardRewards(group.groupName), RewardParents, t_RewardNums);
  RefreshItems(group, isGoldJokey);
}

void UI_ChooseCardGroup::RefreshItems(const CardGroupData& group, bool isGoldJokey) {
  // Counts the whole group and not the filtered cards: 8 owned of 9 give true. Cells of owned
  // cards get the same value.
  const bool isLastOne =
      CollectCardSystem::Instance().OwnedIn(group) + 1 == static_cast<int32_t>(group.cardList.size());
  const size_t before = cardItems.size();
  ShowCells(cardItems, trans_CardParent, CardsFor(group, isGoldJokey),
            [&](Item_ChooseCard& cell, const CardRef& card) {
              cell.RefreshCard(isGoldJokey, card->cardName, isLastOne);
            });
  // Cells from `before` on are new. Older ones are reused and aren't initialized again.
  for (size_t i = before; i < cardItems.size(); ++i) cardItems[i]->InitCard();
}

}  // namespace tansy
