#include <gmock/gmock.h>

#include "base/Format.h"
#include "base/Utf.h"
#include "engine/assets/Assets.h"
#include "engine/core/Screen.h"
#include "engine/files/Files.h"
#include "engine/web/Web.h"
#include "support/EngineTest.h"
#include "toolkit/components/TamsinCheat.h"
#include "toolkit/components/TamsinCheatBtn.h"
#include "toolkit/components/TamsinCheatView.h"
#include "toolkit/crypto/ZellSecurity.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::StartsWith;

class CheatListener : public Component, public TamsinCheatListener {
 public:
  void OnAuthorChanged(bool before, bool now) override {
    told->push_back(Format("{0} {1} {2}", Name(), before, now));
  }
  std::vector<std::string>* told = nullptr;
};

class TamsinCheatTest : public EngineTest {
 protected:
  TamsinCheatTest() {
    Web::AnswerWith([this](const WebCall& call) {
      Note(call.address);
      return WebAnswer{.body = answer};
    });
    cheat->grantDigest = ZellSecurity::Md5Sum("granted");
    cheat->baseUrl = "https://check.example/ask";
  }
  /// Taps the screen once for each digit: 1 means the left third, 2 the middle one, and 3 the right one.
  void Code(const std::string& digits) {
    for (const char digit : digits)
      Tap(Vec2((static_cast<float>(digit - '1') + 0.5f) / 3, 0.5f) * Vec2(Screen::Width(), Screen::Height()));
  }

  std::string answer = "granted";
  Ref<TamsinCheat> cheat = Scene::Create("Cheat")->Add<TamsinCheat>();
};

TEST_F(TamsinCheatTest, ServerIsAskedOnceUserAndCodeAreKnown) {
  answer = "refused";
  const Ref<TamsinCheatView> view = Scene::Create("View")->Add<TamsinCheatView>();
  int complete = 0;
  view->myCoded.Add(this, [&complete](Vec3, int, bool finished) { complete += finished; });
  Run(4);
  Code("111");
  Run(3.1f);
  Code("1231231231");
  EXPECT_EQ(complete, 1) << "The code was accepted although the first three taps came too early.";
  Run(0.5f);
  EXPECT_THAT(Happened(), IsEmpty());

  cheat->SetUserId("a b");
  Run(0.1f);
  EXPECT_THAT(Happened(), ElementsAre("https://check.example/ask?appId=ap&id=a%20b&code=1231231231"));
  EXPECT_FALSE(cheat->Authorized());

  answer = "granted";
  Code("3333333333");
  Run(0.1f);
  EXPECT_TRUE(cheat->Authorized());
  Code("3333333333");
  EXPECT_EQ(complete, 2) << "Taps must no longer be collected after the access was granted.";
  Restart();
  cheat = Scene::Create("Cheat")->Add<TamsinCheat>();
  cheat->grantDigest = ZellSecurity::Md5Sum("granted");
  Frame();
  EXPECT_TRUE(cheat->Authorized()) << "The granted access was lost after a restart.";
  EXPECT_TRUE(cheat->DeleteLocalDataFile());
  EXPECT_FALSE(cheat->Authorized());
  EXPECT_FALSE(cheat->DeleteLocalDataFile());

  // Simulate a game that was closed between writing the temporary file and renaming it.
  cheat->SaveAuthorToLocal("granted");
  Files::Rename(PersistentFolder() + "/author.db", PersistentFolder() + "/author.db_temp");
  cheat->TryLocalGetAuth();
  EXPECT_TRUE(cheat->Authorized());
  EXPECT_TRUE(cheat->DeleteLocalDataFile());
  cheat->TryLocalGetAuth();
  EXPECT_FALSE(cheat->Authorized());
}

TEST_F(TamsinCheatTest, NothingIsGrantedWithoutHttpsOrADigest) {
  cheat->baseUrl = "http://check.example/ask";
  cheat->SetUserId("a");
  cheat->SetCode("1");
  Run(0.1f);
  EXPECT_THAT(Happened(), IsEmpty());
  cheat->appId = "";
  EXPECT_EQ(cheat->GetUrl(), "http://check.example/ask?id=a&code=1");
  EXPECT_EQ(cheat->GetAuthorBase(), "https:///5867096");

  cheat->grantDigest = "";
  cheat->SaveAuthorToLocal("anything");
  cheat->TryLocalGetAuth();
  EXPECT_FALSE(cheat->Authorized());
}

TEST_F(TamsinCheatTest, ListenersAreCalledEachTimeNewestFirst) {
  std::vector<Ref<CheatListener>> listeners;
  for (const char* name : {"a", "b", "gone"}) {
    listeners.push_back(Scene::Create(name)->Add<CheatListener>());
    listeners.back()->told = &happened;
    cheat->AddListener(listeners.back());
    cheat->AddListener(listeners.back());
  }
  listeners.back()->Object().DestroyNow();
  cheat->ChangeAuthorized(true);
  cheat->ChangeAuthorized(true);
  EXPECT_THAT(Happened(), ElementsAre("b False True", "a False True", "b True True", "a True True"));
}

TEST_F(TamsinCheatTest, SecondInstanceIsDestroyed) {
  Scene::Create("Second")->Add<TamsinCheat>();
  Frame();
  EXPECT_FALSE(Scene::Find("Second"));
  EXPECT_EQ(TamsinCheat::Instance(), cheat);
}

TEST_F(TamsinCheatTest, FrameRateAndMemoryAreShown) {
  Assets::Instantiate("TamsinCheatBtn");
  Run(1.1f);
  EXPECT_EQ(Object("_fpsText")->Get<Text>()->GetText(), "FPS:60");
  EXPECT_THAT(ToUpper(Object("_memText")->Get<Text>()->GetText()), StartsWith("MEM:"));
}

}  // namespace
}  // namespace tansy
