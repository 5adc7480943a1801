#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/orders/cards/SmoothTweenItem.h"

namespace tansy {

/// The strip of cards above the board. When it gets a new list of cards, cards that aren't in the list shrink
/// and leave, new cards grow in, and the others slide to their new places. A card that overtakes others
/// passes in front of them; a card that falls back passes behind them.
class SmoothTweenScrollRectExtend : public Component {
 public:
  enum class ElementChangeType : int32_t { None, Add, Remove, Move, JumpFront, JumpBack };
  struct Element {
    ElementChangeType type = ElementChangeType::None;
    int32_t index = 0;
    /// The position of the card's centre, relative to the middle of the left edge of the scroll view's
    /// content.
    Vec2 position{0, 0};
    friend bool operator==(const Element&, const Element&) = default;
  };
  using Cards = std::vector<Ref<SmoothTweenItem>>;
  using Elements = OrderedMap<Ref<SmoothTweenItem>, Element>;

  /// The scroll view of the strip. Its content is the parent of all cards, except while a card overtakes
  /// others or falls back.
  Ref<ScrollView> _scrollRect;
  /// Parents of the cards that are overtaking others (`frontRectTran`, drawn above all other cards) or
  /// falling back (`backRectTran`, drawn below them). Both are as large as the content of the scroll view.
  Ref<Rect> frontRectTran, backRectTran;
  float spacing = 0;
  /// Space between the cards and the edges of the strip: left, bottom, right, top. Only left and right are
  /// used.
  Vec4 padding{0, 0, 0, 0};
  /// Seconds that a card takes to move to its new place, to grow when it appears, and to shrink when it
  /// leaves.
  float smoothTime = 0.4f;

  /// The cards that the strip shows, from left to right; nullopt for an empty strip.
  std::optional<Cards> cachedElements;
  /// For each card in `cachedElements`, its position and how the last update changed it; nullopt for an empty
  /// strip.
  std::optional<Elements> elements;
  Elements cachedTween_Jump, cachedTween_Move, cachedTween_Add, cachedTween_Remove;

  /// Replaces the cards in the strip; the first card is on the left. nullopt empties the strip. Cards that
  /// leave the strip are destroyed unless their `disableOnRemove` is true.
  void ResetElements(std::optional<Cards> cards, bool animate);
  bool IsSameAsLast(const std::optional<Cards>& cards) const { return cards == cachedElements; }

  HAS_MEMBERS(SmoothTweenScrollRectExtend)

 private:
  void CheckLayout(std::optional<Cards> cards);
  void Classify(const Cards& cards, const Elements& last);
  Routine UpdateLayout(bool animate);

  void PlaceAtOnce();
  void ShrinkAndRemove(const Ref<SmoothTweenItem>& card);
  void Hop(const Ref<SmoothTweenItem>& card, const Element& element);
  void Slide(const Ref<SmoothTweenItem>& card, const Element& element);
  void GrowIn(const Ref<SmoothTweenItem>& card, Vec2 position);
  /// Makes `holder` the parent of the card without moving the card on the screen.
  void PutInto(const Ref<Rect>& holder, const Ref<SmoothTweenItem>& card);
  void PutIntoContent(const Ref<SmoothTweenItem>& card) { PutInto(_scrollRect->Content(), card); }
};

}  // namespace tansy
