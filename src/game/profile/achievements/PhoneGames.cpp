/*
 * Links the phone's games service to the game's own screens in both directions. Connect installs
 * the service object and subscribes to the phone's events, which then open the notice, the
 * achievements panel or the scores panel. Requests from the game go the other way, through
 * KestrelSdk.
 */
#include "game/profile/achievements/PhoneGames.h"

#include "device/NativeSdk.h"
#include "engine/core/Engine.h"
#include "game/board/player/PlayerData.h"
#include "game/profile/achievements/AchievementList.h"
#include "game/profile/achievements/UI_AchievementNotice.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy {

using Osprey::KestrelSdk;

void PhoneGames::Connect() {
  Current() = std::make_shared<PhoneGames>();
  NativeGames& phone = NativeSdk::Get()->Games();
  phone.Earned.Add(&UI_AchievementNotice::Enqueue);
  phone.AchievementsWanted.Add(
      [] { UISystem::Instance().ShowUI("UIPanel_Achievements", UIShowLayer::TopPopup); });
  // Without player data, the panel still opens, but no new score is reported.
  phone.ScoresWanted.Add([] {
    // Report the player's current experience before showing the scores. It was last reported when the town
    // opened, and may have grown since.
    if (const auto& player = GameManager::Instance()->playerData)
      KestrelSdk::Instance().UpdateLeaderboard("world_exp_rank", player->Experience);
    UISystem::Instance().ShowUI("UIPanel_Scores", UIShowLayer::TopPopup);
  });
}

void PhoneGames::SignIn(std::function<void(bool success, const std::string& message)> answer) {
  Engine::Post([answer = std::move(answer)] { answer(true, ""); });
}

void PhoneGames::LoadAchievements(std::function<void(const std::vector<Achievement>&)> answer) {
  Engine::Post([answer = std::move(answer)] {
    std::vector<Achievement> all;
    // The list is built when the posted function runs, not when it is requested. It asks the
    // service itself instead of using `entry.isEarned`, which is also true when only the counter
    // has reached its goal.
    for (const AchievementEntry& entry : AchievementList::All())
      all.push_back({entry.id, NativeSdk::Get()->Games().HasEarned(entry.id)});
    answer(all);
  });
}

void PhoneGames::ReportProgress(const std::string& achievementId, double percent) {
  // The cast drops the fraction, so 99.9 is reported as 99 and not as complete.
  KestrelSdk::Instance().UpdateArchievement(achievementId, static_cast<int32_t>(percent));
}

void PhoneGames::ShowAchievements() { KestrelSdk::Instance().DisplayArchievements(); }

}  // namespace tansy
