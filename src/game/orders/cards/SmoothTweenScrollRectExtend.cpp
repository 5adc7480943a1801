#include "game/orders/cards/SmoothTweenScrollRectExtend.h"

#include <algorithm>
#include <utility>

#include "engine/tween/Sequence.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy {

COMPONENT(SmoothTweenScrollRectExtend)
MEMBERS_OF(SmoothTweenScrollRectExtend, _scrollRect, frontRectTran, backRectTran, spacing, padding,
           smoothTime)

namespace {

using Card = Ref<SmoothTweenItem>;

/// Seconds that a card takes to grow or shrink when it passes other cards. Also the usual pause between the
/// steps of an update: old cards leave, the others move, new cards appear.
constexpr float Step = 0.15f;
/// Seconds from the start of a card's movement until it begins to return to its normal size, if it has grown
/// or shrunk to pass other cards.
constexpr float SinkTime = 0.25f;

void CheckCustomer(const Card& card) {
  if (card->ui_TaskItem && card->ui_TaskItem->taskItemNPCAnim)
    card->ui_TaskItem->taskItemNPCAnim->CheckNPCState(false);
}

}  // namespace

void SmoothTweenScrollRectExtend::ResetElements(std::optional<Cards> cards, bool animate) {
  if (IsSameAsLast(cards)) return;
  CheckLayout(std::move(cards));
  // Runs the routine on a global object, since the strip may be inactive.
  Osprey::SystemHostEvent::Instance()->Start(UpdateLayout(animate));
}

// --- The changes -------------------------------------------------------------------------

void SmoothTweenScrollRectExtend::CheckLayout(std::optional<Cards> cards) {
  for (Elements* changes : {&cachedTween_Jump, &cachedTween_Move, &cachedTween_Add, &cachedTween_Remove})
    changes->Clear();
  cachedElements = std::move(cards);
  const Elements last = std::exchange(elements, std::nullopt).value_or(Elements());
  Classify(cachedElements.value_or(Cards()), last);
  for (const auto& [card, element] : last)
    if (!elements->Has(card))
      cachedTween_Remove.Set(card, {ElementChangeType::Remove, element.index, element.position});
  if (!cachedElements) elements.reset();
}

void SmoothTweenScrollRectExtend::Classify(const Cards& cards, const Elements& last) {
  Cards keptOld, keptNew;
  std::copy_if(cards.begin(), cards.end(), std::back_inserter(keptNew),
               [&last](const Card& card) { return last.Has(card); });
  for (const auto& [card, element] : last)
    if (std::find(keptNew.begin(), keptNew.end(), card) != keptNew.end()) keptOld.push_back(card);

  Elements& now = elements.emplace();
  float x = padding.x;
  size_t place = 0;
  for (const Card& card : cards) {
    const float width = card->rectTran->Size().x;
    if (!now.Empty()) x += spacing;
    Element element{ElementChangeType::Add, static_cast<int32_t>(now.Count()), {x + width / 2, 0}};
    x += width;
    Elements* changes = &cachedTween_Add;
    if (last.Has(card)) {
      const auto oldPlace =
          static_cast<size_t>(std::find(keptOld.begin(), keptOld.end(), card) - keptOld.begin());
      changes = oldPlace == place ? &cachedTween_Move : &cachedTween_Jump;
      element.type = oldPlace == place  ? ElementChangeType::Move
                     : place < oldPlace ? ElementChangeType::JumpFront
                                        : ElementChangeType::JumpBack;
      ++place;
    }
    changes->Set(card, element);
    now.Set(card, element);
  }
  _scrollRect->Content()->SetSize(Axis::Horizontal, x + padding.z);
}

// --- The animations ------------------------------------------------------------------------

Routine SmoothTweenScrollRectExtend::UpdateLayout(bool animate) {
  if (!animate) {
    PlaceAtOnce();
    co_return;
  }
  for (const auto& [card, element] : cachedTween_Add) {
    if (!card) continue;
    card->StopMoving();
    card->rectTran->SetLocalScale(0);
  }
  std::vector<int32_t> leftPlaces;
  for (const auto& [card, element] : cachedTween_Remove) {
    leftPlaces.push_back(element.index);
    if (card) ShrinkAndRemove(card);
  }
  const bool someStay = !cachedTween_Jump.Empty() || !cachedTween_Move.Empty();
  const float removeDelay = !leftPlaces.empty() && someStay ? Step : 0;
  if (removeDelay > 0) co_await Seconds(removeDelay);

  // During the delay, another call of `ResetElements` may have replaced the lists of changes. The loops below
  // then apply the new lists.
  for (const auto& [card, element] : cachedTween_Jump)
    if (card) Hop(card, element);
  for (const auto& [card, element] : cachedTween_Move)
    if (card) Slide(card, element);

  const float addDelay = cachedTween_Jump.Empty() && cachedTween_Move.Empty() ? 0 : Step;
  for (const auto& [card, element] : cachedTween_Add) {
    if (!card) continue;
    const bool takesLeftPlace =
        std::find(leftPlaces.begin(), leftPlaces.end(), element.index) != leftPlaces.end();
    const float delay =
        takesLeftPlace ? std::clamp(smoothTime - removeDelay - addDelay, 0.0f, smoothTime) : addDelay;
    card->CleanLastTween();
    card->addSequence = Sequence().CallAt(
        delay, this, [this, card = card, position = element.position] { GrowIn(card, position); });
  }
}

void SmoothTweenScrollRectExtend::PlaceAtOnce() {
  for (const Elements* changes :
       {&cachedTween_Jump, &cachedTween_Move, &cachedTween_Add, &cachedTween_Remove})
    for (const auto& [card, element] : Elements(*changes)) {
      if (!card) continue;
      card->StopMoving();
      const bool leaves = element.type == ElementChangeType::Remove;
      if (leaves && !card->disableOnRemove) {
        card->Object().Destroy();
        continue;
      }
      PutIntoContent(card);
      if (leaves) card->Object().SetActive(false);
      card->rectTran->SetLocalScale(1);
      card->rectTran->SetAnchoredPos(element.position);
    }
}

void SmoothTweenScrollRectExtend::ShrinkAndRemove(const Card& card) {
  card->StopMoving();
  Tween::Scale(card->rectTran, 0, smoothTime).OnComplete(card.Get(), [card] {
    if (!card->disableOnRemove) return card->Object().Destroy();
    card->Object().SetActive(false);
    card->rectTran->SetLocalScale(1);
  });
}

void SmoothTweenScrollRectExtend::Hop(const Card& card, const Element& element) {
  const bool inFront = element.type == ElementChangeType::JumpFront;
  card->StopMoving();
  PutInto(inFront ? frontRectTran : backRectTran, card);
  Tween::Scale(card->rectTran, inFront ? 1.1f : 0.9f, Step);
  Tween::Scale(card->rectTran, 1, Step).Delay(SinkTime);
  Tween::AnchoredPos(card->rectTran, element.position, smoothTime)
      .Ease(Ease::InOutSine)
      .OnComplete(this, [this, card] {
        if (!card) return;
        PutIntoContent(card);
        CheckCustomer(card);
      });
}

void SmoothTweenScrollRectExtend::Slide(const Card& card, const Element& element) {
  card->StopMoving();
  PutIntoContent(card);
  if (card->rectTran->LocalScale() != Vec3(1, 1, 1)) Tween::Scale(card->rectTran, 1, Step).Delay(SinkTime);
  Tween::AnchoredPos(card->rectTran, element.position, smoothTime)
      .Ease(Ease::InOutSine)
      .OnComplete(card.Get(), [card] { CheckCustomer(card); });
}

void SmoothTweenScrollRectExtend::GrowIn(const Card& card, Vec2 position) {
  if (!card) return;
  card->StopMoving();
  PutIntoContent(card);
  card->rectTran->SetLocalScale(0);
  card->rectTran->SetAnchoredPos(position);
  Tween::Scale(card->rectTran, 1, smoothTime).OnComplete(card.Get(), [card] { CheckCustomer(card); });
}

void SmoothTweenScrollRectExtend::PutInto(const Ref<Rect>& holder, const Card& card) {
  Rect& rect = *card->rectTran;
  rect.SetParent(holder);
  // Anchors the card to the middle of the parent's left edge, since `Element::position` is relative to this
  // point. The card's template may have other anchors.
  const Vec3 place = rect.LocalPosition();
  rect.SetAnchors({0, 0.5f}, {0, 0.5f});
  rect.SetPivot({0.5f, 0.5f});
  rect.SetLocalPosition(place);
  frontRectTran->SetLast();
  if (card->npcTweenCanvas)
    card->npcTweenCanvas->SetSortingOrder(holder == frontRectTran ? 1 : holder == backRectTran ? -4 : -2);
  // Shows the card, since it may have been hidden when it last left the strip.
  card->Object().SetActive(true);
}

}  // namespace tansy
