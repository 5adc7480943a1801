#include "game/board/player/PlayerData.h"

#include <algorithm>
#include <limits>

#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/map/scene/MapManager.h"
#include "game/orders/experience/UIPanelData_LevelUp.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::Timer::TimerSystem;

PlayerData::PlayerData(int32_t experience, int32_t level) : Experience(experience), CurrentExpLevel(level) {}

void PlayerData::ResetData(int32_t experience, int32_t level, bool music, bool effect, bool haptic,
                           const std::string& /*firstSession*/) {
  Experience = experience;
  CurrentExpLevel = level;
  IsMusicOn = music;
  IsEffectOn = effect;
  IsHapticOn = haptic;
}

void PlayerData::AddExperience(int32_t delta) {
  if (delta <= 0) return;
  Experience += std::min(delta, std::numeric_limits<int32_t>::max() - Experience);
  GameManager::Instance()->SavePlayerData_Exp();
}

bool PlayerData::CanCollectedExp(std::vector<MergeRewardItem>& rewards) const {
  const MergeLevelDefinition* const level = MergeLevelDefinition::LevelDefinitionDict->Find(CurrentExpLevel);
  rewards = level ? level->levelRewardList : std::vector<MergeRewardItem>();
  return level && Experience >= level->AllExp;
}

bool PlayerData::CollectedExpOneLevel() {
  std::vector<MergeRewardItem> rewards;
  if (!CanCollectedExp(rewards)) return false;
  ++CurrentExpLevel;
  const Ref<GameManager> game = GameManager::Instance();
  game->GiveRewardList(rewards, "levelUp", Vec3(0), false, MergeLevelManager::MapName_Main, false, false);
  TimerSystem::Instance()->AddTimer(0.5f, [rewards] {
    UISystem::Instance().ShowUI(std::make_shared<UIPanelData_LevelUp>(rewards));
    EventManager::ExecuteEvent("MapEvent_UpdateLevel", GameManager::Instance()->playerData->CurrentExpLevel);
  });
  game->SavePlayerData_Exp();
  game->RefreshCurrency_Exp();
  AnalyticsUtil::trackMainLine("PlayerLv", CurrentExpLevel);
  if (const Ref<MapManager> map = MapManager::Current()) map->UpdateViews();
  return true;
}

int32_t PlayerData::CollectedExp() const {
  const MergeLevelDefinition* const before =
      MergeLevelDefinition::LevelDefinitionDict->Find(CurrentExpLevel - 1);
  return before ? before->AllExp : 0;
}

int32_t PlayerData::NextExpLevelNeedExp() const {
  const MergeLevelDefinition* const level = MergeLevelDefinition::LevelDefinitionDict->Find(CurrentExpLevel);
  return level ? level->CountExp : 0;
}

int32_t PlayerData::UnCollectedExp() const { return std::max(0, Experience - CollectedExp()); }

}  // namespace tansy
