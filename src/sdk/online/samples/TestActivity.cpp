/*
 * Connects simple test views to the activities for signing in, the task pass and the cycle gift.
 * `TestActivity_Start` starts the activity system with the list of activities from
 * `CustomActivitySystemConfig`. The buttons then call the activities directly, and the views for
 * signing in and for the cycle gift write the new state as plain text after each tap. Those two
 * show nothing new until their activity's state is `Success`.
 */
#include "sdk/online/samples/TestActivity.h"

#include "base/Numbers.h"
#include "base/Utf.h"
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"
#include "sdk/online/activities/signin/Activity_SignIn.h"

namespace tansy {

using Osprey::Activity::TaskPass::Activity_TaskPass;

COMPONENT(TestActivity_Start)
COMPONENT(TestActivity_UI_SignIn)
MEMBERS_OF(TestActivity_UI_SignIn, dataInfo, btn_SignIn, txt_SignIn, input_MissIndex, btn_SignInMiss,
           input_CollectPos, btn_Collect)
COMPONENT(TestActivity_UI_TaskPass)
MEMBERS_OF(TestActivity_UI_TaskPass, btn_BuyPass, btn_AddCount)
COMPONENT(TestActivity_UI_CycleGiftPack)
MEMBERS_OF(TestActivity_UI_CycleGiftPack, text, input_index, btn_buy)

namespace {

/// Returns the whole number in a text input, or -1 if there is none. -1 is never the number of a day or gift.
int32_t NumberIn(const Ref<TextInput>& input) {
  int32_t number = -1;
  TryParseInt32(input->GetText(), number);
  return number;
}

}  // namespace

// The key "activity_cycle_gift" is also sent as `remote_key` by the cycle gift button in
// `InAppMessagePackSample.cpp`, so change both together.
std::vector<ActivityConfigKey> CustomActivitySystemConfig::Configs() const {
  return {{ActivityType::SignIn, "activity_sign_in", "activities", "SignIn"},
          {ActivityType::CrossPromotion, "activity_cross_promotion", "activities", "CrossPromotion"},
          {ActivityType::TaskPass, "activity_task_pass", "activities", "TaskPass"},
          {ActivityType::CycleGift, "activity_cycle_gift", "activities", "cycle_gift"}};
}

void TestActivity_Start::OnCreate() {
  ActivitySystem::Instance().InitSystemAsync(CustomActivitySystemConfig(), nullptr, nullptr);
}

void TestActivity_UI_SignIn::OnBegin() {
  btn_SignIn->Clicked.Add(this, [this] {
    Activity_SignIn::Instance().TrySignInNow();
    Redraw();
  });
  btn_SignInMiss->Clicked.Add(this, [this] {
    // Draws again whether or not the activity accepts the day, so the text shows the state that
    // the activity really has.
    Activity_SignIn::Instance().TrySignInAtMissDay(NumberIn(input_MissIndex));
    Redraw();
  });
  btn_Collect->Clicked.Add(this, [this] {
    Activity_SignIn::Instance().TryCollectCumulativeReward(NumberIn(input_CollectPos));
    Redraw();
  });
  Redraw();
}

void TestActivity_UI_SignIn::Redraw() {
  const Activity_SignIn& activity = Activity_SignIn::Instance();
  // Until the activity is ready, the texts stay as they are. The next tap on one of the buttons
  // tries again.
  if (activity.InitState() != ActivityModuleState::Success) return;
  const ActivityData_SignIn& data = activity.ActivityData;
  std::vector<std::string> collected;
  // Joined with commas into one line: the days 7 and 14 give "collectRewardBox:7,14".
  for (const int32_t day : data.collectCumulativeReward) collected.push_back(std::to_string(day));
  std::vector<std::string> lines{
      "totalDays:" + std::to_string(data.cumulativeDays), "collectRewardBox:" + Join(collected, ","),
      "cycleDays:" + std::to_string(data.dailyCycle), "resetDate:" + data.resetDate.GeneralText(),
      "lastSignInDate:" + data.lastSignInDate.GeneralText()};
  // Adds a line for each date, numbered from 0. Two dates give lines that start with
  // "signInDates[0]:" and "signInDates[1]:".
  for (size_t day = 0; day < data.signInDates.size(); ++day)
    lines.push_back("signInDates[" + std::to_string(day) + "]:" + data.signInDates[day].GeneralText());
  dataInfo->SetText(Join(lines, "\n"));
  // The texts mean "Signed in today" and "Sign in now".
  txt_SignIn->SetText(activity.HasSignedInToday() ? "今日已签到" : "立即签到");
}

void TestActivity_UI_TaskPass::OnBegin() {
  // Tells the activity that the pass has been bought, without starting a purchase here.
  btn_BuyPass->Clicked.Add(this, [] { Activity_TaskPass::Instance().OnBuyPassComplete(); });
  btn_AddCount->Clicked.Add(this,
                            [] { Activity_TaskPass::Instance().AddTaskFinishCount("merge", "flower", 1); });
  // Read once, when the view begins. If there is no current info at that moment, `taskPassInfo`
  // keeps the value it had.
  if (const auto* const info = Activity_TaskPass::Instance().GetCurrentInfo()) taskPassInfo = *info;
}

void TestActivity_UI_CycleGiftPack::OnBegin() {
  btn_buy->Clicked.Add(this, [this] {
    // Passes -1 if the input holds no number, which matches no gift.
    Activity_CycleGift::Instance().ClaimReward(NumberIn(input_index));
    ShowState();
  });
  ShowState();
}

void TestActivity_UI_CycleGiftPack::ShowState() {
  const Activity_CycleGift& activity = Activity_CycleGift::Instance();
  // `ShowState` also runs when the view begins, and the activity may not be ready then.
  if (activity.InitState() == ActivityModuleState::Success)
    text->SetText("currentIndex:" + std::to_string(activity.GetCurrentInfo().currentIndex));
}

}  // namespace tansy
