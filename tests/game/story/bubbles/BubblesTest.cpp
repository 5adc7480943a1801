/*
 * Checks the bubbles that belong to objects in the town: speech, notes and emojis. The fixture
 * places an invisible head by its share of the screen, lets it speak and measures the bubble in
 * units of the canvas. A bubble moves, hides and makes room for others as frames run, so tests let
 * some time pass before they look. Several tests replace head_ to bring in another speaker, since
 * Speech always asks for the bubble of the current head.
 */
#include <algorithm>

#include "base/Overlap.h"
#include "engine/core/Camera.h"
#include "engine/input/Pointer.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/FloatingEmoji.h"
#include "game/story/bubbles/NoticeBubble.h"
#include "game/story/bubbles/SpeechBubble.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class BubblesTest : public GameTest {
 protected:
  BubblesTest() {
    // The helpers below need the camera and the canvas, so the game runs for a second first.
    Run(1);
    head_ = Scene::Create("Head");
    PutAt(0.5f);
  }
  // 0 and 1 are the edges of the screen, so a share of 1.2 puts the head outside it.
  void PutAt(float share, float height = 0.5f) {
    head_->GetNode().SetPosition(Camera::Main()->ViewportToWorld({share, height, 10}));
  }
  Ref<SpeechBubble> Speech(bool create = true) {
    return BubbleExtension::GetBubble<SpeechBubble>(head_, create);
  }
  // Looks at the content and not at the bubble's own object, because a bubble can be hidden for a
  // while and still have something to say.
  static bool IsSeen(const SpeechBubble& words) {
    return words.GetNode().FindChild("Content")->Object().ActiveInScene();
  }
  Area Background() { return BackgroundOf(*Speech()); }
  // Takes the distance between the lower left corners of background and canvas, and divides it by
  // the canvas's scale. The position is then in the same units as the size and can be compared
  // with the canvas's width.
  static Area BackgroundOf(const SpeechBubble& words) {
    const Ref<Rect> back = words.GetNode().FindChild("Content/BackgroundImage")->GetRect();
    const Ref<Rect> canvas = BubbleExtension::CanvasRect();
    const Vec3 corner = back->WorldCorners()[0] - canvas->WorldCorners()[0];
    const float scale = canvas->WorldScale().x;
    return {corner.x / scale, corner.y / scale, back->Size().x, back->Size().y};
  }

  Ref<SceneObject> head_;
};

TEST_F(BubblesTest, SpeechStaysUntilItIsStopped) {
  EXPECT_FALSE(Speech(false)) << "A bubble is shown before anybody has spoken.";
  const Ref<SpeechBubble> words = Speech();
  EXPECT_EQ(Speech(), words);
  // A term without a text must not open an empty bubble.
  words->Speak(0, "no such term", true, false);
  EXPECT_FALSE(words->Object().ActiveInScene());
  // The words appear only after the delay of 0.5 seconds. Then they stay, even after 30 seconds,
  // until Stop is called.
  words->Speak(0.5f, "Obj/Talk/C1_Any_1", true, false);
  EXPECT_FALSE(IsSeen(*words));
  Run(30);
  EXPECT_TRUE(IsSeen(*words));
  EXPECT_NE(words->Object().GetInChildren<Text>(Search::All)->GetText(), "");
  const Ref<SceneObject> body = &words->GetNode().FindChild("Content/BackgroundImage/Body")->Object();
  EXPECT_EQ(std::ranges::count(Pointer::HitAll(MiddleOf(*body)), body), 0)
      << "The bubble must let taps through to what is below it.";
  words->Stop();
  Run(0.5f);
  EXPECT_FALSE(words->Object().ActiveInScene());
}

TEST_F(BubblesTest, SpeechBubbleIsAsWideAsItsLongestLine) {
  Speech()->Speak(0, "Obj/Talk/Biscuit_1", true, false);
  const Ref<Text> words = Speech()->Object().GetInChildren<Text>(Search::All);
  EXPECT_GT(words->LineCount(), 1);
  // The background adds 35 units to the text. Text wraps at 600 units, which gives the greatest
  // width of 635.
  EXPECT_FLOAT_EQ(Background().width, words->PreferredWidth() + 35);
  Speech()->Speak(0, "Obj/Tutor/Container", true, false);
  EXPECT_GT(words->PreferredWidth(), 600);
  EXPECT_EQ(Background().width, 635) << "A longer line must wrap.";
}

TEST_F(BubblesTest, SpeechOfTheHeroineStaysInsideTheScreen) {
  *BubbleExtension::IsUnderButtons = false;
  const float width = BubbleExtension::CanvasRect()->Size().x;
  // At 0.03 and 0.98 the speaker is so close to the edge that the bubble, which keeps 20 units of
  // distance, can't point at her. Its arrow is hidden there.
  for (const float share : {0.03f, 0.2f, 0.5f, 0.98f}) {
    SCOPED_TRACE(share);
    PutAt(share);
    Speech()->Speak(0, "Obj/Talk/C1_Any_1", true, true);
    Run(0.5f);
    EXPECT_GE(Background().x, 20);
    EXPECT_LE(Background().Right(), width - 20);
    const Ref<SceneObject> tail = &Speech()->GetNode().FindChild("Content/Arrow")->Object();
    const bool isBeyondTheEnd = share < 0.1f || share > 0.9f;
    EXPECT_EQ(tail->ActiveInScene(), !isBeyondTheEnd);
    const float speaker = Camera::Main()->WorldToScreen(head_->GetNode().Position()).x;
    if (!isBeyondTheEnd) {
      EXPECT_NEAR(MiddleOf(*tail).x, speaker, 1) << "The bubble's arrow must point at the heroine.";
    }
  }
  // The head is still at 0.98 from the last round. Only the last argument differs, and now the
  // bubble may reach over the edge.
  Speech()->Speak(0, "Obj/Talk/C1_Any_1", true, false);
  Run(0.5f);
  EXPECT_GT(Background().Right(), width) << "Only the heroine's bubble must be kept inside the screen.";
  PutAt(1.2f);
  Run(0.1f);
  EXPECT_FALSE(IsSeen(*Speech()));
}

TEST_F(BubblesTest, SpeechIsNeverCoveredByButtonsOfTheTown) {
  *BubbleExtension::IsUnderButtons = true;
  const Vec3 corner = BubbleExtension::CanvasRect()->WorldCorners()[0];
  const float unit = BubbleExtension::CanvasRect()->WorldScale().x;
  // Each button is tried with the speaker to its left, in the middle and to the right, always at
  // the height of the button's centre, where a bubble is likely to get in its way.
  for (const float share : {0.15f, 0.5f, 0.85f})
    for (const char* const button : {"BTN_PiggyBank", "BTN_HandBook", "BTN_EnterMerge"}) {
      SCOPED_TRACE(std::string(button) + " " + std::to_string(share));
      const std::array<Vec3, 4> corners = Object(button)->GetRect()->WorldCorners();
      // Corners 0 and 2 are opposite each other, so their difference is the button's size. Both
      // values are turned into canvas units, as in BackgroundOf.
      const Vec2 low = Vec2(corners[0] - corner) / unit, size = Vec2(corners[2] - corners[0]) / unit;
      // PutAt expects a share of the screen, so the centre of the button is divided by the
      // canvas's height.
      PutAt(share, (low.y + size.y / 2) / BubbleExtension::CanvasRect()->Size().y);
      Speech()->Speak(0, "Obj/Talk/C1_Any_1", true, false);
      Run(0.5f);
      EXPECT_TRUE(IsSeen(*Speech()));
      // 0 is accepted here, while two bubbles must give less than 0 in the test with the crowd.
      EXPECT_LE(Overlap(Background(), {low.x, low.y, size.x, size.y}), 0);
    }
  PutAt(0.05f);
  Run(0.1f);
  EXPECT_FALSE(IsSeen(*Speech())) << "The bubble must be hidden while its speaker is behind the buttons.";
}

TEST_F(BubblesTest, SpeechIsHiddenWhileThePlayerDecorates) {
  const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect;
  Speech()->Speak(0, "Obj/Talk/C1_Any_1", true, false);
  town->StartDecorating();
  Run(0.5f);
  EXPECT_FALSE(IsSeen(*Speech()));
  // Nobody speaks again, so the words from before the decorating must come back by themselves.
  town->LeaveDecorations();
  Run(0.5f);
  EXPECT_TRUE(IsSeen(*Speech()));
}

TEST_F(BubblesTest, SpeechBubblesDontOverlap) {
  *BubbleExtension::IsUnderButtons = true;
  std::vector<Ref<SpeechBubble>> crowd;
  // The heads stand between 0.45 and 0.52 of the width, far too close for eight bubbles side by
  // side.
  for (int i = 0; i < 8; ++i) {
    head_ = Scene::Create("Head " + std::to_string(i));
    PutAt(0.45f + 0.01f * static_cast<float>(i));
    crowd.push_back(Speech());
    crowd.back()->Speak(0, "Obj/Talk/C1_Any_1", true, false);
  }
  Run(1);
  std::vector<Area> seen;
  for (const Ref<SpeechBubble>& words : crowd) {
    // A bubble is either seen or waiting for room. One that is neither would be lost, and one that
    // is both would cover another.
    EXPECT_NE(IsSeen(*words), words->WaitsForRoom());
    if (!IsSeen(*words)) continue;
    // Comparing with the bubbles found so far checks each pair once.
    for (const Area& other : seen) EXPECT_LT(Overlap(BackgroundOf(*words), other), 0);
    seen.push_back(BackgroundOf(*words));
  }
  EXPECT_GT(seen.size(), 1u);
  EXPECT_FALSE(IsSeen(*crowd.back())) << "The last bubble must be hidden, because there is no room for it.";
  for (const Ref<SpeechBubble>& words : crowd)
    if (words != crowd.back()) words->Stop();
  Run(1);
  EXPECT_TRUE(IsSeen(*crowd.back())) << "The last bubble must be shown once the others are gone.";
}

TEST_F(BubblesTest, SpeechDoesntCoverTheFaceOfItsSpeaker) {
  *BubbleExtension::IsUnderButtons = false;
  // The higher the head, the less room is left above it, so the bubble has to find another place
  // near the upper edge.
  for (const float height : {0.5f, 0.75f, 0.8f, 0.85f, 0.92f}) {
    SCOPED_TRACE(height);
    PutAt(0.5f, height);
    Speech()->Speak(0, "Obj/Talk/C1_Any_1", true, true);
    Run(0.5f);
    // The face is taken to be 20 units below the head's position. The background must lie wholly
    // above or below that line.
    const float face = height * BubbleExtension::CanvasRect()->Size().y - 20;
    EXPECT_FALSE(Background().y < face && face < Background().Top());
  }
}

TEST_F(BubblesTest, NoteIsAsWideAsItsTextUntilItWraps) {
  const Ref<NoticeBubble> note = BubbleExtension::GetBubble<NoticeBubble>(head_, true);
  note->SetActive(true);
  const Ref<Text> words = note->Object().GetInChildren<Text>(Search::All);
  const Ref<Rect> background = note->GetNode().FindChild("Content/BackgroundImage")->GetRect();
  words->SetText("Moo.");
  Run(0.1f);
  const Vec2 small = background->Size();
  // The background is wider than the text by a margin of less than 80 units.
  EXPECT_GT(small.x, words->PreferredWidth());
  EXPECT_LT(small.x, words->PreferredWidth() + 80);
  words->SetText(
      "Whoever reads this owes the cow an apology, the farmer two buckets, and everybody else a song.");
  Run(0.1f);
  EXPECT_GT(words->LineCount(), 1);
  // The long text must make the note higher by at least another line instead of wider than 700
  // units.
  EXPECT_GT(background->Size().y, small.y + 30);
  EXPECT_LT(background->Size().x, 700);
}

TEST_F(BubblesTest, SpeechStoppedOutsideTheScreenDoesntReturn) {
  Speech()->Speak(0, "Obj/Talk/C1_Any_1", true, false);
  PutAt(1.2f);
  Run(0.1f);
  // The bubble is stopped while it is hidden already. Stop must still take effect, or the words
  // would return with the head.
  Speech()->Stop();
  PutAt(0.5f);
  Run(0.5f);
  EXPECT_FALSE(IsSeen(*Speech()));
}

TEST_F(BubblesTest, SpeechDisappearsWithItsSpeaker) {
  const Ref<SpeechBubble> words = Speech();
  words->Speak(0, "Obj/Talk/C1_Any_1", false, false);
  head_->Destroy();
  Run(0.1f);
  EXPECT_FALSE(words->Object().ActiveInScene());
  head_ = Scene::Create("Somebody else");
  // Even without permission to create one, the new head gets a bubble, because the old one has
  // become free.
  EXPECT_EQ(Speech(false), words) << "The bubble of a destroyed speaker must be reused.";
}

TEST_F(BubblesTest, SpeakerKeepsTheirBubbleWhenAnotherOneBecomesFree) {
  // Keeps the first speaker, since head_ is about to refer to the second one.
  const Ref<SceneObject> gone = head_;
  Speech();
  head_ = Scene::Create("Somebody else");
  const Ref<SpeechBubble> words = Speech();
  words->Speak(0, "Obj/Talk/C1_Any_1", true, false);
  gone->Destroy();
  Frame();
  // The free bubble of the first speaker must not be handed to the second, who still has one.
  // Otherwise Stop would reach the wrong bubble.
  EXPECT_EQ(Speech(), words);
  Speech(false)->Stop();
  Run(1);
  EXPECT_FALSE(words->Object().ActiveInScene()) << "The words stay on the screen forever.";
}

TEST_F(BubblesTest, EmojiShowsAboveAHeadForAWhile) {
  const Ref<MapCharactorObject> somebody = MapManager::Current()->GetMapCharactorObject("C1");
  // Adds the name of the running animation for each emoji found, or "-" if that animation isn't
  // visible yet. An empty text means that no emoji was found.
  const auto seen = [] {
    std::string moods;
    for (const Ref<FloatingEmoji>& mood : Scene::FindAll<FloatingEmoji>())
      moods += mood->GetCurAnimation()->Object().ActiveInScene() ? mood->GetCurAnimation()->Name() : "-";
    return moods;
  };
  somebody->ShowFoatingEmoji(FloatEmojiType::Sleeping, 1, 0, 0.5f, 0.5f, true);
  // The fifth argument of 0.5 holds the emoji back at first. With 0, as for the angry one below,
  // it is visible at once.
  EXPECT_EQ(seen(), "-");
  Run(1);
  EXPECT_EQ(seen(), "Sleeping");
  Scene::FindFirst<FloatingEmoji>()->PauseOrResume(true);
  // A paused emoji isn't found at all, so the next one is seen alone.
  EXPECT_EQ(seen(), "");
  somebody->ShowFoatingEmoji(FloatEmojiType::Angry, 1, 0, 0.5f, 0, true);
  EXPECT_EQ(seen(), "Angry");
  Run(1.1f);
  EXPECT_EQ(seen(), "");
}

}  // namespace
}  // namespace tansy
