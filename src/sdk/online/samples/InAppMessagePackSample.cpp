/*
 * Runs a small test scene for in-app messages and two activities. The host's buttons send test
 * messages to the sample's message system, and its icons open the panel through `Show`, as
 * `TryShowPackUIAuto` does for the current message. The panel works either for a message or for an
 * activity, depending on the two fields that `Show` sets. Once a second, the timer updates the
 * icons, and also the panel while it is open.
 */
#include "sdk/online/samples/InAppMessagePackSample.h"

#include "base/Numbers.h"
#include "engine/core/Scene.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"

namespace tansy::Osprey::InAppMessage {

using Timer::TimerSystem;
using Type = InAppMessagePackType;
using System = InAppMessagePackSystemSample;

COMPONENT(InAppMessagePackSampleUI)
MEMBERS_OF(InAppMessagePackSampleUI, btn_close, iam_id, btn_Buy, input_Buy, txt_CountDown)
COMPONENT(InAppMessagePackSampleHostStart)
MEMBERS_OF(InAppMessagePackSampleHostStart, uiPanel, btn_icon, txt_icon, btn_icon_CR, txt_icon_CR,
           btn_icon_CycleGift, txt_icon_CycleGift, btn_Add, btn_Add2, btn_Clean, btn_CrossPromotion,
           btn_CycleGift, btn_CleanCR)

namespace {

// Drops the fraction of a second: 90.7 seconds before `end`, the text is "90".
std::string SecondsUntil(const DateTime& end) {
  return std::to_string(Truncate((end - TimerSystem::ServerUtcNow()).TotalSeconds()));
}

void Send(const std::string& id, const std::string& action) {
  System::Debug_SendInAppMessage(Json(Json::Object{{"id", id},
                                                   {"title", "A message"},
                                                   {"body", "This is a test."},
                                                   {"image", "https://example.invalid/picture.png"},
                                                   {"action", "app://" + action}})
                                     .Text());
}

}  // namespace

// Returns false only while the panel is already open, and then leaves it as it is. For a message
// of the type `UI`, or in a scene without the object "Scripts", it returns true without opening
// the panel. Call it only while there is a current message, because it reads the message's type
// first.
bool InAppMessagePackSystemSample::TryShowPackUIAuto() {
  const Type type = CurrentPackData()->packType;
  const Ref<SceneObject> scripts = Scene::Find("Scripts");
  if (!scripts || type == Type::UI) return true;
  const Ref<InAppMessagePackSampleHostStart> host = scripts->Get<InAppMessagePackSampleHostStart>();
  if (host->uiPanel->IsActive()) return false;
  host->Show(type, false);
  return true;
}

// --- The panel -----------------------------------------------------------------------------------

void InAppMessagePackSampleUI::OnCreate() {
  btn_close->Clicked.Add(this, [this] { Object().SetActive(false); });
  btn_Buy->Clicked.Add(this, &InAppMessagePackSampleUI::ClickBuyOrCollectBtn);
}

void InAppMessagePackSampleUI::OnActivate() {
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &InAppMessagePackSampleUI::RefreshUI);
  // A panel that was opened for an activity holds no message, so neither `SetPackShow` nor, later,
  // `SetPackHide` is called for it.
  packData = isActivityManualClickShow ? nullptr : System::Instance().CurrentPackData();
  if (!packData) return;
  iam_id->SetText(packData->id);
  System::Instance().SetPackShow(packData->id);
}

void InAppMessagePackSampleUI::OnDeactivate() {
  // Undoes the registration in `OnActivate`. Otherwise a closed panel would still be refreshed
  // every second.
  TimerSystem::Instance()->OnUpdatePerSecond.Remove(this, &InAppMessagePackSampleUI::RefreshUI);
  // Uses the message saved in `OnActivate`, so the system hears that the same message is hidden
  // that it heard was shown, even if another one is current by now.
  if (packData) System::Instance().SetPackHide(packData->id);
}

void InAppMessagePackSampleUI::ClickBuyOrCollectBtn() {
  int32_t index = -1;
  if (packType == Type::CycleGift) {
    // The player types the number of the gift. If the text isn't a number, nothing is claimed.
    if (TryParseInt32(input_Buy->GetText(), index)) Activity_CycleGift::Instance().ClaimReward(index);
  } else if (packType == Type::CrossPromotion) {
    Activity_CrossPromotion::Instance().TryClaimRewards();
  } else if (packData) {
    // Collects before the panel closes, because closing it runs `OnDeactivate`, which reports the
    // message as hidden.
    System::Instance().SetPackCollect(packData->id, 1, true);
    Object().SetActive(false);
  }
}

void InAppMessagePackSampleUI::RefreshUI() {
  std::string what;
  // `Max` stands for "no end": the countdown stays empty, and the panel never closes by itself.
  // This is the case for a message whose `lifeTime` is 0.
  DateTime end = DateTime::Max;
  if (packType == Type::CycleGift) {
    const auto& info = Activity_CycleGift::Instance().GetCurrentInfo();
    what = std::to_string(info.currentIndex) + " ";
    end = info.endDate;
  } else if (packType == Type::CrossPromotion) {
    const auto& data = Activity_CrossPromotion::Instance().ActivityData;
    what = data.PackageID + " ";
    end = data.EndDate;
  } else if (packData && packData->lifeTime > 0) {
    end = packData->ShowEndDate;
  }
  // For the cycle gift with index 2 and 90 seconds left, the text is "2 90".
  txt_CountDown->SetText(end == DateTime::Max ? "" : what + SecondsUntil(end));
  if (TimerSystem::ServerUtcNow() > end) Object().SetActive(false);
}

// --- The icons -----------------------------------------------------------------------------------

void InAppMessagePackSampleHostStart::OnCreate() {
  const auto wire = [this](const Ref<Button>& button, std::function<void()> tap) {
    button->Clicked.Add(this, std::move(tap));
  };
  uiPanel->Object().SetActive(false);
  wire(btn_icon, [this] {
    if (const PackRef pack = System::Instance().CurrentPackData()) Show(pack->packType, false);
  });
  wire(btn_icon_CR, [this] { Show(Type::CrossPromotion, true); });
  wire(btn_icon_CycleGift, [this] { Show(Type::CycleGift, true); });
  // Two buttons send this same gift. Their actions differ only in the word before the question
  // mark.
  const std::string gift = "?type=free&lt=3600&rewards=egg_a:1,gems:450&flag=free";
  wire(btn_Add, [gift] { Send("gift", "inappmessage" + gift); });
  wire(btn_Add2, [gift] { Send("event", "event" + gift); });
  wire(btn_CrossPromotion, [] { Send("promotion", "crosspromotion?package=com.example.game"); });
  wire(btn_CycleGift, [] { Send("row", "cyclegift?remote_key=activity_cycle_gift"); });
  wire(btn_Clean, [] { System::Instance().CleanCurrentPack(); });
  System::Instance().InitSystem();
}

void InAppMessagePackSampleHostStart::OnBegin() {
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &InAppMessagePackSampleHostStart::UpdateUIPerSecond);
}

// The type and the flag must be set before the panel is activated, because `OnActivate` reads the
// flag to decide whether to load the current message.
void InAppMessagePackSampleHostStart::Show(InAppMessagePackType type, bool isForActivity) {
  uiPanel->packType = type;
  uiPanel->isActivityManualClickShow = isForActivity;
  uiPanel->Object().SetActive(true);
}

void InAppMessagePackSampleHostStart::UpdateUIPerSecond() {
  const auto show = [](const Ref<Button>& icon, const Ref<Text>& text, bool isThere, const DateTime& end) {
    icon->Object().SetActive(isThere);
    // The time is written only for a visible icon, so the `DateTime::Min` that is passed below
    // when there is no message never appears.
    if (isThere) text->SetText(SecondsUntil(end));
  };
  const PackRef pack = System::Instance().CurrentPackData();
  const auto& promotion = Activity_CrossPromotion::Instance();
  const auto& gifts = Activity_CycleGift::Instance();
  // Messages of the type `CrossPromotion` are left out here, because that activity has an icon of
  // its own.
  show(btn_icon, txt_icon, pack && pack->packType != Type::CrossPromotion && pack->HasShow(),
       pack ? pack->ShowEndDate : DateTime::Min);
  show(btn_icon_CR, txt_icon_CR, promotion.HasPromotion(), promotion.ActivityData.EndDate);
  show(btn_icon_CycleGift, txt_icon_CycleGift, gifts.HasCycleGift(), gifts.ActivityData.EndDate);
}

}  // namespace tansy::Osprey::InAppMessage
