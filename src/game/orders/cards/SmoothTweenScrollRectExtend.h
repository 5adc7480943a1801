#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/orders/cards/SmoothTweenItem.h"

namespace tansy {

/// The strip of cards above the board. Told which cards it shows, it lets those that leave
/// shrink away, the others slide to their new places, and new ones grow in. A card that
/// overtakes others hops over them, one that falls back passes behind.
class SmoothTweenScrollRectExtend : public Component {
 public:
  enum class ElementChangeType : int32_t { None, Add, Remove, Move, JumpFront, JumpBack };
  struct Element {
    ElementChangeType type = ElementChangeType::None;
    int32_t index = 0;
    /// Of the card's middle, from the middle of the content's left edge.
    Vec2 position{0, 0};
    friend bool operator==(const Element&, const Element&) = default;
  };
  using Cards = std::vector<Ref<SmoothTweenItem>>;
  using Elements = OrderedMap<Ref<SmoothTweenItem>, Element>;

  /// Its content holds the cards at rest.
  Ref<ScrollView> _scrollRect;
  /// Cards on their way lie in these. They cover the content, the one above all cards, the
  /// other below them.
  Ref<Rect> frontRectTran, backRectTran;
  float spacing = 0;
  /// Left, bottom, right, top; the strip only takes notice of the first and the third.
  Vec4 padding{0, 0, 0, 0};
  /// Seconds of a slide.
  float smoothTime = 0.4f;

  /// The last cards and what became of them; none for an empty strip.
  std::optional<Cards> cachedElements;
  std::optional<Elements> elements;
  Elements cachedTween_Jump, cachedTween_Move, cachedTween_Add, cachedTween_Remove;

  /// The cards from left to right, or none to empty the strip. Cards that leave it are
  /// destroyed, unless they say otherwise.
  void ResetElements(std::optional<Cards> cards, bool animate);
  bool IsSameAsLast(const std::optional<Cards>& cards) const { return cards == cachedElements; }

  HAS_MEMBERS(SmoothTweenScrollRectExtend)

 private:
  void CheckLayout(std::optional<Cards> cards);
  void Classify(const Cards& cards, const Elements& last);
  Routine UpdateLayout(bool animate);

  void PlaceAtOnce();
  void Shrink(const Ref<SmoothTweenItem>& card);
  void Hop(const Ref<SmoothTweenItem>& card, const Element& element);
  void Slide(const Ref<SmoothTweenItem>& card, const Element& element);
  void GrowIn(const Ref<SmoothTweenItem>& card, Vec2 position);
  /// Where it lies now it stays.
  void PutInto(const Ref<Rect>& holder, const Ref<SmoothTweenItem>& card);
  void Rest(const Ref<SmoothTweenItem>& card) { PutInto(_scrollRect->Content(), card); }
};

}  // namespace tansy
