/*
 * Holds the player's data and panels, and does its work in engine callbacks. `OnFrame` decides
 * what the back button does, `OnLateFrame` drives two timers for energy and saving and passes new
 * touches on, and `OnAppPause` saves when the game is paused. Several steps test `User`, which is
 * null until the saved data is loaded. Smaller helpers measure time in a scene, keep hidden
 * objects by key and ask for new support messages.
 */
#include "game/shell/manager/GameManager.h"

#include "base/Guard.h"
#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"
#include "game/board/player/PlayerData.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/notices/PushNotificationSystem.h"
#include "game/profile/settings/AppPages.h"
#include "game/profile/settings/UIPanel_Setting.h"
#include "game/shell/FPSHelper.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UIPanel_TransitionAnimation.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tables/GameConfig.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/ImaginationBubble.h"
#include "game/story/bubbles/NoticeBubble.h"
#include "game/story/bubbles/SpeechBubble.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/services/SDKHelper.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "toolkit/json/CustomJSON.h"
#include "toolkit/ui_animation/UI_Manager.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

COMPONENT(GameManager)

void GameManager::OnCreate() {
  playerData = std::make_shared<PlayerData>(0, 1);
  // Stay silent until `LoadPlayerData` knows whether the player has switched the sounds off.
  playerData->IsEffectOn = false;
  const Ref<Node> core = UISystem::Instance().GameUICoreTran;
  // The type of the member passed as `panel` decides which component is fetched. If the core node
  // or the child is missing, the member stays as it was, so code that uses these panels must be
  // ready for null.
  const auto find = [&core](const char* name, auto& panel) {
    if (const Ref<Node> child = core ? core->FindChild(name) : Ref<Node>())
      panel = child->Get<std::remove_reference_t<decltype(*panel)>>();
  };
  find("UIPanel_LevelSelect", uIPanel_LevelSelect);
  find("UIPanel_TransitionAnimation", uiPanel_TransitionAnimation);
  Object().Add<CloudSystem>();
  Osprey::EventManager::EventManager::RegisterEvent(FPSHelper::EVENT_RECORD_FINISH, this,
                                                    &GameManager::OnFPSEventRecordFinish);
  SetSceneTimeStatus(-1);
  BubbleExtension::RegisterBubbleResoucePath<ImaginationBubble>("ImaginationBubble");
  BubbleExtension::RegisterBubbleResoucePath<SpeechBubble>("SpeechBubble");
  BubbleExtension::RegisterBubbleResoucePath<NoticeBubble>("NoticeBubble");
}

// A press of the back button has one effect, chosen in this order: close an open panel, do nothing
// while the board is active, stop a running tutorial, or else show the exit panel. Open panels
// come first, so the board doesn't keep them from closing.
void GameManager::OnFrame() {
  UISystem& panels = UISystem::Instance();
  if (!Pointer::BackPressed() || !panels.HasInit ||
      !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2) || UI_TutorManager::IsTutoring())
    return;
  if (panels.HasUIInShow()) return panels.ExitUI();
  if (panels.uiPanel_Merge && panels.uiPanel_Merge->Object().ActiveInScene()) return;
  if (const Ref<TutorialManager> guide = TutorialManager::Current(); guide && guide->Tutorial())
    return guide->Tutorial()->Stop();
  panels.ShowUI(Consts::UIPanel_ExitGame, UIShowLayer::Top);
}

void GameManager::OnLateFrame() {
  const float seconds = Clock::Dt();
  timer += seconds;
  if (timer >= 1) {
    // Subtract one second instead of setting zero, so that the fraction counts towards the next
    // tick: 0.99 + 0.03 gives 1.02 and leaves 0.02. After a frame of 3.5 seconds, 2.5 remain, and
    // the following frames run one tick each until less than a second is left.
    timer -= 1;
    Currencies::RefreshEnergyValue();
    UpdateEnergyCountDownEvent->RaiseGuarded("The countdown of energy");
  }
  countDown -= seconds;
  if (countDown <= 0) {
    countDown += CloudSaveInterval;
    SavePlayerDataAndUploadCloud(true);
  }
  RaiseInputCheck();
}

// Raises the action once for each touch that began in this frame, so two fingers landing together
// raise it twice. Without listeners, the hit tests are skipped.
void GameManager::RaiseInputCheck() {
  if (InputCheckAction.Empty()) return;
  for (const Touch& touch : Touches::All())
    if (touch.phase == TouchPhase::Began) InputCheckAction.Raise(Pointer::HitAll(touch.position));
}

void GameManager::OnAppPause(bool paused) {
  if (paused)
    SaveBeforeQuit();
  else if (User)
    PushNotificationSystem::Instance().InitSystem();
}

void GameManager::SaveBeforeQuit() {
  // `User` is null if the player leaves the game before their saved data is loaded.
  if (!User) return;
  // The phone may end the game while it is paused, so this may be the last chance to save. If one of these
  // steps fails, the others must still run.
  RunGuarded("Saving", [this] { SavePlayerDataAndUploadCloud(false); });
  RunGuarded("Reporting the board", [] {
    if (const Ref<MergeController> board = *MergeController::CurrentController) board->CommitByQuitGame();
  });
  RunGuarded("Notifications", [] { PushNotificationSystem::Instance().PushNotification(); });
  RunGuarded("Reporting energy", [] { Currencies::TrickEnergy(); });
  if (!savesAreHeld_) RunGuarded("Saving the goals", [] { NewDailyTaskSystem::Instance().SaveMergeCount(); });
}

void GameManager::Refresh(const char* group) {
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", group);
}

// The flag is also kept in this object, so that a change made before `User` exists is still
// recorded.
void GameManager::MarkUserDataSyncIsDirty() {
  _userDataSyncIsDirty = true;
  if (User) User->syncIsDirty = true;
}

// The first object under a key wins. On false, the new object is neither moved nor hidden, and the
// caller must deal with it.
bool GameManager::AddCashObject(const std::string& key, Ref<SceneObject> object) {
  if (_cashObject.Has(key)) return false;
  _cashObject.Add(key, object);
  object->SetParent(Object());
  object->SetActive(false);
  return true;
}

// Works as a stopwatch: a negative value restarts it, zero stops it and a positive value resumes
// it. For example, -1 at time 100 and 0 at 130 count 30. Then 1 at 200 adds nothing, because a
// start of 0 marks the stopped watch, and 0 at 210 brings the count to 40.
void GameManager::SetSceneTimeStatus(int value) {
  const int64_t now = TimeUtil::GetUTCTimestamp(true);
  if (value < 0)
    _currSceneTimeCount = 0;
  else if (_currSceneTimeStart > 0)
    _currSceneTimeCount += now - _currSceneTimeStart;
  _currSceneTimeStart = value == 0 ? 0 : now;
}

void GameManager::CheckHelpEngagement() {
  if (AppPages::SupportAnswers.empty()) return;
  *Osprey::SDKHelper::ServiceAddress = AppPages::SupportAnswers;
  CustomJSONObject player = CustomJSONObject::CreateDict();
  player.Add("level", "0");
  player.Add("gems", std::to_string(Currencies::Gems()));
  player.Add("coins", std::to_string(Currencies::Coins()));
  const Ref<GameManager> self = this;
  Osprey::SDKHelper::HelpEngagement(AppPages::SupportKey, FirebaseSystem::Instance().FirebaseID(),
                                    CustomJSON::Serialize(player, false),
                                    [self](bool success, bool hasNewMessage, const std::string&) {
                                      if (self) self->TakeSupportAnswer(success, hasNewMessage);
                                    });
}

// A failed request counts as no new message and clears the flag. The red point is only switched on
// here, and only if the settings panel is found.
void GameManager::TakeSupportAnswer(bool success, bool hasNewMessage) {
  HasHelpShiftMessage = success && hasNewMessage;
  Ref<UIPanel_Setting> settings;
  if (HasHelpShiftMessage && UISystem::Instance().TryGetUI(Consts::UIPanel_Setting, settings))
    settings->RefreshRedPoint(true);
}

void GameManager::OnAuthorChanged(bool beforeAuthorized, bool newAuthorized) {
  if (beforeAuthorized != newAuthorized) GameConfig::useCheatServer(true);
}

}  // namespace tansy
