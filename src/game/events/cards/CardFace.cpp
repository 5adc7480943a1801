/*
 * Fills a copy of the card template with one card. It hides the frame that doesn't apply, shows
 * the other, and then sets the picture, the name and the number of spares.
 */
#include "game/events/cards/CardFace.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/widgets/cells/ShowTag.h"

namespace tansy {

namespace {

constexpr Color Shadow{0, 0, 0, 0.19f};

void Activate(const Ref<SceneObject>& object, bool on) {
  if (object) object->SetActive(on);
}

void ShowStars(const std::vector<Ref<SceneObject>>& row, int32_t count) {
  for (size_t i = 0; i < row.size(); ++i) row[i]->SetActive(static_cast<int32_t>(i) < count);
}

void ShowFrame(const CardFace::Frame& frame, const CollectCardDefinition& card, bool on) {
  Activate(frame.object, on);
  Activate(frame.common, on && !card.isGold);
  Activate(frame.gold, on && card.isGold);
  // Clear the unused row first. Both rows can refer to the same objects, and the reverse order
  // would then hide the stars just shown.
  ShowStars(card.isGold ? frame.stars : frame.goldStars, 0);
  ShowStars(card.isGold ? frame.goldStars : frame.stars, on ? card.rarity : 0);
}

}  // namespace

void CardFace::Show(const CollectCardDefinition& card, bool isOwned) const {
  ShowFrame(isOwned ? missing : owned, card, false);
  ShowFrame(isOwned ? owned : missing, card, true);
  if (picture) {
    picture->SetSprite(Assets::Load<Sprite>(card.cardName));
    picture->SetColor(isOwned || missingInColour ? Color() : Shadow);
  }
  if (name) name->SetText(Texts::Get(card.key_Name));
  if (!doubles) return;
  const int32_t* const count = CollectCardSystem::Instance().saveCardDic.Find(card.cardName);
  // The first copy isn't a spare: 3 copies give "+2" in the default form, and 1 copy gives an
  // empty text.
  const int32_t more = isOwned && count ? *count - 1 : 0;
  ShowTag(doubles, more > 0 ? Format(doublesForm, more) : "");
}

}  // namespace tansy
