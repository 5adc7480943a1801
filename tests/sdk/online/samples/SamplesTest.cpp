/*
 * Opens the sample scenes of the SDK and presses their buttons as a player would. The fixture
 * starts the SDK, sets the remote values that configure three activities and then adds the object
 * that starts them. Each test loads a scene by the name of its type and reads the texts that it
 * shows. What a player does in one scene must still hold in the next.
 */
#include "device/NativeSdk.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/util/SceneAttachment.h"
#include "sdk/online/samples/InAppMessagePackSample.h"
#include "sdk/online/samples/TestActivity.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Osprey::InAppMessage::InAppMessagePackSampleHostStart;
using Osprey::InAppMessage::InAppMessagePackSampleUI;

/// Uses the game's own content folder, because the sample scenes have no files of their own: `PlainLayout`
/// generates them from the templates in `content/templates/plain`.
class SamplesTest : public EngineTest {
 protected:
  // The configurations are set before TestActivity_Start is added, so that the activities find
  // them. The end in the year 9999 keeps the task pass from running out.
  SamplesTest() {
    Osprey::SceneAttachment::AttachRoutine(Osprey::KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    const auto set = [](const char* key, const char* text) { NativeSdk::Get()->SetRemoteValue(key, text); };
    set("activity_sign_in", R"({"sign_in_type": 2, "daily_cycle": 2})");
    set("activity_task_pass",
        R"({"end": "9999-01-01", "tasks": [{"id": "t", "type": "merge"}], "pass": {}})");
    set("activity_cycle_gift", R"({"duration": 60, "packages": [{}, {}]})");
    Run(0.1f);
    Scene::Create("Start")->Add<TestActivity_Start>();
    Run(0.1f);
  }
  template <class Sample>
  Ref<Sample> Open() {
    // The scene has the same name as its component. It gets a moment to load before the component
    // is looked up.
    Scene::Load(std::string(TypeName<Sample>()));
    Run(0.1f);
    return Scene::FindFirst<Sample>();
  }
};

TEST_F(SamplesTest, SampleActivitiesCanBePlayed) {
  const auto days = Open<TestActivity_UI_SignIn>();
  days->btn_SignIn->Clicked();
  EXPECT_TRUE(days->dataInfo->GetText().starts_with("totalDays:1\ncollectRewardBox:\ncycleDays:2\n"))
      << days->dataInfo->GetText();
  Open<TestActivity_UI_TaskPass>()->btn_AddCount->Clicked();
  // The scene is loaded anew, so the count of 1 must come from the activity and not from the old
  // panel.
  EXPECT_EQ(Open<TestActivity_UI_TaskPass>()->taskPassInfo.CurrentTasks.At("t").progress, 1);
}

TEST_F(SamplesTest, SampleMessageIsShownAndItsGiftsAreTaken) {
  const auto host = Open<InAppMessagePackSampleHostStart>();
  host->Object().SetName("Scripts");
  host->btn_CycleGift->Clicked();
  Run(2.5f);
  const Ref<InAppMessagePackSampleUI> panel = host->uiPanel;
  EXPECT_TRUE(panel->IsActive());
  panel->input_Buy->SetText("0");
  panel->btn_Buy->Clicked();
  Run(1);
  // Package 0 was bought, so the text begins with the next index, 1. The 5 is the first digit of
  // the time left out of 60.
  EXPECT_TRUE(panel->txt_CountDown->GetText().starts_with("1 5")) << panel->txt_CountDown->GetText();
  EXPECT_TRUE(host->btn_icon_CycleGift->IsActive());
  const auto gifts = Open<TestActivity_UI_CycleGiftPack>();
  // This isn't a number, so nothing is bought and the index stays at 1, where the message panel
  // left it.
  gifts->input_index->SetText("one");
  gifts->btn_buy->Clicked();
  EXPECT_EQ(gifts->text->GetText(), "currentIndex:1");
}

}  // namespace
}  // namespace tansy
