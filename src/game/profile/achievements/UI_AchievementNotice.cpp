#include "game/profile/achievements/UI_AchievementNotice.h"

#include <algorithm>
#include <vector>

#include "base/RunState.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/core/Scene.h"
#include "engine/tween/Tween.h"
#include "game/profile/achievements/AchievementList.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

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

/// Ids of the achievements that haven't been shown yet, oldest first.
RunState<std::vector<std::string>> Waiting;

}  // namespace

void UI_AchievementNotice::Enqueue(const std::string& achievement) {
  Waiting->push_back(achievement);
  // Create a notice if there is none. An existing notice shows all achievements in the queue.
  if (!Scene::FindFirst<UI_AchievementNotice>())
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
  while (!Waiting->empty()) {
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
  // If there are many new achievements, show a single summary. This happens, for example, when a saved game
  // is restored from the cloud.
  if (Waiting->size() > MostOneByOne) {
    Waiting->clear();
    const auto earned = std::ranges::count_if(all, &AchievementEntry::isEarned);
    Show("🏅", Format(Texts::Get("Achievements/Count"), Texts::Get("Obj/AchievementReward/Button"),
                        Format("{0}/{1}", earned, all.size())));
    return true;
  }
  const std::string next = Waiting->front();
  Waiting->erase(Waiting->begin());
  const auto found = std::ranges::find(all, next, &AchievementEntry::id);
  if (found != all.end()) Show(found->icon, found->line);
  return found != all.end();
}

void UI_AchievementNotice::Show(const std::string& icon, const Wording& line) {
  Icon->SetSprite(Assets::Load<Sprite>(icon));
  t_Text->SetText(line);
}

}  // namespace tansy
