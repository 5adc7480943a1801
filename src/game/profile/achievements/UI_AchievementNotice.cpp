#include "game/profile/achievements/UI_AchievementNotice.h"

#include <algorithm>
#include <vector>

#include "base/Utf.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/core/Scene.h"
#include "engine/tween/Tween.h"
#include "game/profile/achievements/AchievementList.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

COMPONENT(UI_AchievementNotice)
MEMBERS_OF(UI_AchievementNotice, Plate, Icon, t_Text)

namespace {

constexpr float SecondsToRead = 2.6f;
constexpr float SecondsToMove = 0.45f;
constexpr float AboveTheScreen = 500;
/// Seconds before the first notice is shown. If the player has earned the achievement with a story task, the
/// cutscene of the task begins during this delay. The notice then waits until the cutscene is over.
constexpr float UntilSceneBegins = 0.4f;
constexpr size_t MostOneByOne = 2;

/// Key of the saved ids of the achievements that haven't been shown yet, oldest first. They are saved because
/// the player may close the game before the notice appears.
constexpr const char* WaitingKey = "SaveKey_Achievement_Waiting";

std::vector<std::string> Waiting() {
  const std::string ids = SaveUtils::GetString(WaitingKey);
  return ids.empty() ? std::vector<std::string>() : Split(ids, ",");
}

void SaveWaiting(const std::vector<std::string>& ids) {
  if (ids.empty())
    SaveUtils::DeleteKey(WaitingKey);
  else
    SaveUtils::SetString(WaitingKey, Join(ids, ","));
}

}  // namespace

void UI_AchievementNotice::Enqueue(const std::string& achievement) {
  std::vector<std::string> waiting = Waiting();
  waiting.push_back(achievement);
  SaveWaiting(waiting);
  ShowWaiting();
}

void UI_AchievementNotice::ShowWaiting() {
  // An existing notice shows all achievements in the queue.
  if (!Waiting().empty() && !Scene::FindFirst<UI_AchievementNotice>())
    AssetSystem::Instance().Instantiate("UI_AchievementNotice", UISystem::Instance().topRootTran);
}

void UI_AchievementNotice::OnBegin() {
  Plate->SetLocalPosition({0, AboveTheScreen, 0});
  Start(ShowQueue());
}

Routine UI_AchievementNotice::ShowQueue() {
  const std::function<bool()> hasTime = [] {
    const std::function<bool()>& isScreenNeeded = UISystem::Instance().IsScreenNeeded;
    return !isScreenNeeded || !isScreenNeeded();
  };
  co_await Seconds(UntilSceneBegins);
  while (!Waiting().empty()) {
    co_await Until(hasTime);
    if (!ShowNext()) continue;
    AudioManager::PlayEffect(&AudioClipSO::Get_Good);
    Tween::LocalY(Plate, 0, SecondsToMove).Ease(Ease::OutBack);
    co_await Seconds(SecondsToMove + SecondsToRead);
    Tween::LocalY(Plate, AboveTheScreen, SecondsToMove).Ease(Ease::InBack);
    co_await Seconds(SecondsToMove);
  }
  Object().Destroy();
}

bool UI_AchievementNotice::ShowNext() {
  const std::vector<AchievementEntry> all = AchievementList::All();
  std::vector<std::string> waiting = Waiting();
  if (waiting.empty()) return false;
  // If there are many new achievements, show a single summary. This happens, for example, when a saved game
  // is restored from the cloud.
  if (waiting.size() > MostOneByOne) {
    SaveWaiting({});
    const auto earned = std::ranges::count_if(all, &AchievementEntry::isEarned);
    Show("🏅", Format(Texts::Get("Formats/Count"), Texts::Get("Obj/AchievementReward/Button"),
                        Format("{0}/{1}", earned, all.size())));
    return true;
  }
  const std::string next = waiting.front();
  waiting.erase(waiting.begin());
  SaveWaiting(waiting);
  const auto found = std::ranges::find(all, next, &AchievementEntry::id);
  if (found != all.end()) Show(found->icon, found->line);
  return found != all.end();
}

void UI_AchievementNotice::Show(const std::string& icon, const Wording& line) {
  Icon->SetSprite(Assets::Load<Sprite>(icon));
  t_Text->SetText(line);
}

}  // namespace tansy
