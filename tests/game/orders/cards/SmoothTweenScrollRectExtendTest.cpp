/*
 * Checks how a strip lays out and animates its cards when it gets a new list. The fixture builds a
 * small scene with three cards, and the tests pass lists to the strip, let time run and compare
 * text snapshots of position, scale and parent. Most snapshots go through a shared log, so a test
 * compares its whole sequence at the end. Cards that leave a list are destroyed unless they are
 * marked to be only disabled, which is why some tests make new cards or set that mark first.
 */
#include <cmath>
#include <map>

#include "base/Format.h"
#include "game/orders/cards/SmoothTweenScrollRectExtend.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Strip = SmoothTweenScrollRectExtend;
using Cards = Strip::Cards;

/// Uses cards that are 100 wide, with gaps of 10 between them. The strip has a margin of 20 on the left and
/// 30 on the right.
class SmoothTweenScrollRectExtendTest : public EngineTest {
 protected:
  SmoothTweenScrollRectExtendTest() {
    const Ref<SceneObject> root = Scene::Create("Root");
    root->Add<Canvas>();
    strip = Child("Strip", root->GetNode())->Add<Strip>();
    content = Child("Content", strip->GetNode())->GetRect();
    content->SetPivot({0, 0.5f});
    strip->_scrollRect = strip->Object().Add<ScrollView>();
    strip->_scrollRect->SetContent(content);
    // Cards are moved into these two holders while they change places. Both holders stretch over
    // the content, so a card's position means the same in a holder as in the content itself.
    for (Ref<Rect>* holder : {&strip->backRectTran, &strip->frontRectTran}) {
      *holder = Child(holder == &strip->backRectTran ? "Back" : "Front", *content)->GetRect();
      (*holder)->Stretch();
    }
    strip->spacing = 10;
    strip->padding = {20, 0, 30, 0};
    a = Card("A");
    b = Card("B");
    c = Card("C");
  }

  static Ref<SceneObject> Child(const std::string& name, Node& parent) {
    const Ref<SceneObject> child = Scene::Create(name);
    child->MakeRect().SetParent(parent, Keep::Local);
    return child;
  }
  Ref<SmoothTweenItem> Card(const std::string& name) {
    const Ref<SmoothTweenItem> card = Child(name, *content)->Add<SmoothTweenItem>();
    card->rectTran = card->GetRect();
    return card;
  }

  /// Returns the position, the scale and the parent of a card, such as "A 70 x1.0 Content". Returns "A gone"
  /// if the card was destroyed, and "A parked" if it is hidden.
  static std::string Look(const std::string& name, const Ref<SmoothTweenItem>& card) {
    // Destruction is tested first, because the lines below read the object and its rect.
    if (!card || card->Object().IsDestroyed()) return name + " gone";
    if (!card->Object().ActiveSelf()) return name + " parked";
    return Format("{0} {1:F0} x{2:F1} {3}", name, card->rectTran->AnchoredPos().x,
                  card->rectTran->LocalScale().x, card->GetNode().Parent()->Name());
  }
  // Doesn't round, unlike `Look`, so that even the smallest step of an animation changes the text.
  // A card that gets destroyed changes to "gone", which counts as a change too.
  static std::string Place(const Ref<SmoothTweenItem>& card) {
    return card && !card->Object().IsDestroyed()
               ? Format("{0} {1}", card->rectTran->AnchoredPos().x, card->rectTran->LocalScale().x)
               : "gone";
  }
  std::string Look() const { return Look("A", a) + ", " + Look("B", b) + ", " + Look("C", c); }
  void NoteAfter(float seconds) {
    Run(seconds);
    Note(Look());
  }

  Ref<Strip> strip;
  Ref<Rect> content;
  Ref<SmoothTweenItem> a, b, c;
};

TEST_F(SmoothTweenScrollRectExtendTest, FirstCardsGrowTogetherAndClearingRemovesThemAtOnce) {
  // Only C survives its removal, so it alone can be shown again further down.
  c->disableOnRemove = true;
  strip->ResetElements(Cards{a, b, c}, true);
  Note(Look());
  // Positions are the centres of the cards: 20 + 50 = 70 for A, then 100 + 10 more for each next
  // card, which gives 180 and 290.
  NoteAfter(0.5f);
  EXPECT_EQ(content->Size().x, 20 + 3 * 100 + 2 * 10 + 30);
  strip->ResetElements(std::nullopt, false);
  Frame();
  Note(Look());
  strip->ResetElements(Cards{c}, true);
  NoteAfter(0.5f);
  EXPECT_EQ(happened, (std::vector<std::string>{
                          "A 0 x0.0 Content, B 0 x0.0 Content, C 0 x0.0 Content",
                          "A 70 x1.0 Content, B 180 x1.0 Content, C 290 x1.0 Content",
                          "A gone, B gone, C parked",
                          "A gone, B gone, C 70 x1.0 Content",
                      }));
}

TEST_F(SmoothTweenScrollRectExtendTest, MovedCardPassesInFrontOfTheOthers) {
  strip->ResetElements(Cards{a, b}, false);
  strip->ResetElements(Cards{b, a}, true);
  NoteAfter(0.2f);
  NoteAfter(0.3f);
  // After 0.2 seconds both cards are halfway between 70 and 180, at 125. C was never in a list, so
  // it stays at 0.
  EXPECT_EQ(happened, (std::vector<std::string>{"A 125 x0.9 Back, B 125 x1.1 Front, C 0 x1.0 Content",
                                                "A 180 x1.0 Content, B 70 x1.0 Content, C 0 x1.0 Content"}));
  // Later siblings are drawn over earlier ones, so the front holder must be the last child of the
  // content.
  EXPECT_EQ(content->ChildCount() - 1, strip->frontRectTran->Index())
      << "The card that moves in front is covered by other cards.";
}

TEST_F(SmoothTweenScrollRectExtendTest, CardChangesAnimateOneAfterAnother) {
  struct Case {
    std::string before, after;
    /// When each card starts to move, in seconds.
    std::string begins;
  };
  const Case cases[] = {{"ABC", "BC", "A 0.00, B 0.15, C 0.15"},
                        {"AB", "CAB", "A 0.00, B 0.00, C 0.15"},
                        {"AB", "AC", "A never, B 0.00, C 0.25"},
                        {"A", "B", "A 0.00, B 0.40, C never"},
                        {"AB", "AB", "A never, B never, C never"}};
  for (const Case& one : cases) {
    // Each case needs new cards, since those that left the strip in the case before are destroyed.
    const std::map<char, Ref<SmoothTweenItem>> cards{{'A', Card("A")}, {'B', Card("B")}, {'C', Card("C")}};
    const auto list = [&cards](const std::string& names) {
      Cards result;
      for (const char name : names) result.push_back(cards.at(name));
      return result;
    };
    strip->ResetElements(std::nullopt, false);
    // The first list is set without animation, so that the cards rest in their places before the
    // change that is timed.
    strip->ResetElements(list(one.before), false);
    strip->ResetElements(list(one.after), true);
    std::map<char, std::string> atFirst, begins;
    for (const auto& [name, card] : cards) atFirst[name] = Place(card);
    for (int frame = 0; frame < 60; ++frame) {
      // Rounds the time down to steps of 0.05 seconds, at 60 frames a second. Frames 9 to 11 all
      // give 3 / 20 = 0.15. The check comes before `Frame`, so a card that moves in the very first
      // frame is noticed at frame 1, which still gives 0.00.
      for (const auto& [name, card] : cards)
        if (!begins.contains(name) && Place(card) != atFirst[name])
          begins[name] = Format("{0:F2}", std::floor(static_cast<float>(frame) / 3) / 20);
      Frame();
    }
    std::string all;
    for (const auto& [name, card] : cards)
      all += (all.empty() ? "" : ", ") + std::string(1, name) + " " +
             (begins.contains(name) ? begins[name] : "never");
    EXPECT_EQ(all, one.begins) << one.before << " becomes " << one.after;
  }
}

TEST_F(SmoothTweenScrollRectExtendTest, NewListReplacesTheRunningAnimation) {
  c->disableOnRemove = true;
  // C starts hidden, so the final text also proves that the strip shows it. Otherwise it would
  // read "C parked".
  c->Object().SetActive(false);
  strip->ResetElements(Cards{a, b}, false);
  // Add card C, which only begins to grow after 0.15 seconds. Replace the list before that.
  strip->ResetElements(Cards{c, a, b}, true);
  Run(0.1f);
  strip->ResetElements(Cards{b, c}, true);
  NoteAfter(1);
  EXPECT_EQ(happened, (std::vector<std::string>{"A gone, B 70 x1.0 Content, C 180 x1.0 Content"}));
}

}  // namespace
}  // namespace tansy
