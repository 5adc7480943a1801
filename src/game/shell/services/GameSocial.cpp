#include "game/shell/services/GameSocial.h"

#include "engine/files/Prefs.h"

namespace tansy {

COMPONENT(GameSocial)
MEMBERS_OF(GameSocial, _configName)

namespace {

/// Key of a saved number. It is 1 if the player wasn't signed in to the phone's games service when they last
/// left the game. If the number is missing, the player counts as signed in.
constexpr const char* NoAutoLogin = "GameSocial_NoAutoLogin";
// Id of the achievement that `TryGotVisitUnlockSkinAchievement` reports for the skin `VisitedSkin`.
// Unused by this game.
constexpr const char* VisitUnlockSkin = "visit_unlock_skin";
constexpr std::string_view VisitedSkin = "EntranceCouch";

}  // namespace

bool GameSocial::AutoLogin() { return Prefs::GetInt(NoAutoLogin) == 0; }
void GameSocial::SetAutoLogin(bool on) { Prefs::SetInt(NoAutoLogin, on ? 0 : 1); }

void GameSocial::Authenticate(SignedIn answer) {
  if (Activeable() && GamesService::Current()) GamesService::Current()->SignIn(std::move(answer));
}

void GameSocial::AddCompletedAchievementId(const std::string& id) {
  if (!id.empty() && _completedAchievementIds.Add(id)) CompleteAchievements();
}

void GameSocial::CompleteAchievements() {
  if (!IsSignedIn() || _isCompletedAchievementing) return;
  _isCompletedAchievementing = true;
  GamesService::Current()->LoadAchievements(
      [self = Ref<GameSocial>(this)](const std::vector<GamesService::Achievement>& achievements) {
        if (self) self->Report(achievements);
      });
}

void GameSocial::Report(const std::vector<GamesService::Achievement>& achievements) {
  std::vector<std::string> open;
  for (const GamesService::Achievement& achievement : achievements) {
    if (achievement.completed)
      _completedAchievementIds.Add(achievement.id);
    else if (HasCompletedAchievementId(achievement.id))
      open.push_back(achievement.id);
  }
  _isCompletedAchievementing = false;
  for (const std::string& id : open) GamesService::Current()->ReportProgress(id, 100);
}

void GameSocial::ShowAchievementsUI() {
  if (IsSignedIn()) return GamesService::Current()->ShowAchievements();
  Authenticate([](bool success, const std::string& /*message*/) {
    if (success) GamesService::Current()->ShowAchievements();
  });
}

void GameSocial::TryGotFirstEditerAchievement() { AddCompletedAchievementId(FirstSkinEdit); }
void GameSocial::TryGotVisitUnlockSkinAchievement(std::string_view skinId) {
  if (skinId == VisitedSkin) AddCompletedAchievementId(VisitUnlockSkin);
}

void GameSocial::OnAppPause(bool /*paused*/) { SetAutoLogin(IsSignedIn()); }
void GameSocial::OnAppQuit() { SetAutoLogin(IsSignedIn()); }

}  // namespace tansy
