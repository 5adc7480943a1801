#include "game/board/player/PlayerData.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "base/Guard.h"
#include "game/board/player/AtNewLevel.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/UIPanelData_LevelUp.h"
#include "game/board/rules/MergeController.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

const std::string FirstHeadIcon = "SetBigHead10";
/// Length of the default name, which consists of the last characters of the player's id.
constexpr size_t NameFromId = 6;

int32_t PriceAt(const std::vector<int32_t>& prices, int32_t bought) {
  return prices[std::min(static_cast<size_t>(std::max(0, bought)), prices.size() - 1)];
}

int32_t BoughtToday(const char* countKey, DateTime lastPurchase) {
  return ExtensionTool::IsDateToday(lastPurchase, TimerSystem::ServerUtcNow()) ? SaveUtils::GetInt(countKey)
                                                                               : 0;
}

/// Returns `text`. If it is empty, loads it first from the save key `key`.
const std::string& Known(std::string& text, const char* key) {
  if (text.empty()) text = SaveUtils::GetString(key);
  return text;
}

/// Returns whether the saved level must be wrong: it is more than one above the last level of the table, but
/// the player's experience isn't enough for all levels of the table. If it is enough, the level was probably
/// right, and an update has removed levels from the table by mistake.
bool IsBeyondTable(int32_t level, int32_t experience) {
  const auto& levels = *MergeLevelDefinition::LevelDefinitionDict;
  // Calculates in 64 bits, so that a wrong level in the table can't cause an overflow.
  return std::ranges::all_of(levels, [level](const auto& one) { return int64_t{one.first} + 1 < level; }) &&
         std::ranges::any_of(levels,
                             [experience](const auto& one) { return one.second.AllExp > experience; });
}

/// Queues the panel of a new level.
void Celebrate(int32_t level, const std::vector<MergeRewardItem>& rewards) {
  const auto request = std::make_shared<UIPanelData_LevelUp>(rewards);
  request->level = level;
  request->ShowStartCallBack = [level](auto&) {
    // Keep the number of a later level, whose panel is still in the queue.
    if (SaveUtils::GetInt(PlayerData::MissedLevelKey) == level)
      SaveUtils::DeleteKey(PlayerData::MissedLevelKey);
  };
  UISystem::Instance().AddToWaitShowList(request, true);
}

void KeepSaved(std::string& text, const char* key, const std::string& chosen) {
  if (chosen.empty()) return;
  text = chosen;
  SaveUtils::SetString(key, chosen);
}

}  // namespace

const std::vector<int32_t> PlayerData::energyPriceList = {10, 20, 40, 60, 80};
const std::vector<int32_t> PlayerData::energyChestPriceList = {24, 48, 72, 100};

PlayerData::PlayerData(int32_t experience, int32_t level) : Experience(experience), CurrentExpLevel(level) {}

int32_t PlayerData::Level() {
  const Ref<GameManager> game = GameManager::Instance();
  return game && game->playerData ? game->playerData->CurrentExpLevel : 0;
}

int32_t PlayerData::GetBuyEnergyPrice() {
  return FirstBuyEnergy() ? 0 : PriceAt(energyPriceList, BuyEnergyCount());
}
int32_t PlayerData::GetBuyEnergyChestPrice() { return PriceAt(energyChestPriceList, BuyEnergyChestCount()); }

void PlayerData::RefreshEnergyCurrentDay() {
  BuyEnergyCount() = BoughtToday(Consts::SaveKey_PlayerData_BuyEnergyCount, BuyEnergyTime());
}
void PlayerData::RefreshEnergyChestCurrentDay() {
  BuyEnergyChestCount() = BoughtToday(Consts::SaveKey_PlayerData_BuyEnergyChestCount, BuyEnergyChestTime());
}

std::string PlayerData::GetLocalPlayerID() {
  std::string& id = profile_->LocalplayerID;
  if (Known(id, Consts::SaveKey_PlayerID).empty())
    KeepSaved(id, Consts::SaveKey_PlayerID, ExtensionTool::GenerateUniqueID());
  return id;
}
void PlayerData::SetLocalPlayerID(const std::string& id) { profile_->LocalplayerID = id; }

std::string PlayerData::GetLocalPlayerIDDisplay() {
  std::string id = GetLocalPlayerID();
  return id.insert(id.size() / 2, "\n");
}

std::string PlayerData::GetLocalPlayerName() {
  // If the player hasn't chosen a name, returns the default name. It isn't saved, since it depends on the
  // player's id, which can change.
  const std::string& name = Known(profile_->LocalPlayerName, Consts::SaveKey_PlayerName);
  return name.empty() ? NameFor(profile_->LocalplayerID) : name;
}
std::string PlayerData::NameFor(const std::string& id) {
  return id.substr(id.size() - std::min(id.size(), NameFromId));
}
void PlayerData::SetPlayerName(const std::string& name) {
  KeepSaved(profile_->LocalPlayerName, Consts::SaveKey_PlayerName, name);
}
void PlayerData::ForgetPlayerName() {
  profile_->LocalPlayerName.clear();
  SaveUtils::DeleteKey(Consts::SaveKey_PlayerName);
}

std::string PlayerData::GetLocalPlayerHeadIcon() {
  std::string& icon = profile_->LocalPlayerHeadIcon;
  if (Known(icon, Consts::SaveKey_PlayerHeadIcon).empty()) icon = FirstHeadIcon;
  return icon;
}
void PlayerData::SetLocalPlayerHeadIcon(const std::string& icon) {
  KeepSaved(profile_->LocalPlayerHeadIcon, Consts::SaveKey_PlayerHeadIcon, icon);
}

void PlayerData::ResetData(int32_t experience, int32_t level, bool effect, bool music, bool haptic,
                           const std::string& /*firstSession*/) {
  Experience = experience;
  CurrentExpLevel = level;
  IsMusicOn = music;
  IsEffectOn = effect;
  IsHapticOn = haptic;
}

void PlayerData::LoadExperience() {
  const std::optional<int32_t> experience = SavedRecord::LoadNumber(Consts::SaveKey_PlayerData_Exp);
  std::optional<int32_t> level = SavedRecord::LoadNumber(Consts::SaveKey_PlayerData_CurrentExpLevel);
  if (level && (*level < 1 || IsBeyondTable(*level, experience.value_or(0)))) {
    SavedRecord::SetAside(Consts::SaveKey_PlayerData_CurrentExpLevel,
                          " there is no level " + std::to_string(*level));
    level.reset();
  }
  // If either the level or the experience is missing, computes it from the other value. Doesn't grant rewards
  // for levels, since the player already got them.
  CurrentExpLevel = level.value_or(1);
  Experience = std::max(experience.value_or(0), CollectedExp());
  for (std::vector<MergeRewardItem> granted; !level && CanCollectedExp(granted);) ++CurrentExpLevel;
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
  SaveUtils::SetInt(MissedLevelKey, CurrentExpLevel);
  TaskOrderSystem::Instance().TryFinishOrderOnLevelUp();
  const Ref<GameManager> game = GameManager::Instance();
  game->Give({.rewards = rewards, .reason = "levelUp"});
  TimerSystem::Instance()->AddTimer(0.5f, [level = CurrentExpLevel, rewards] {
    Celebrate(level, rewards);
    EventManager::ExecuteEvent(EventActionConsts::MapEvent_UpdateLevel,
                               GameManager::Instance()->playerData->CurrentExpLevel);
  });
  for (const LevelStep& step : AtNewLevel::All())
    RunGuarded("A new level", [&] { step.take(CurrentExpLevel); });
  game->SavePlayerData_Exp();
  game->RefreshCurrency_Exp();
  AnalyticsUtil::trackMainLine("PlayerLv", CurrentExpLevel);
  if (const Ref<MergeController> board = *MergeController::CurrentController)
    board->RefreshOpenBoxLimitGrid();
  return true;
}

void PlayerData::CelebrateMissedLevel() const {
  const MergeLevelDefinition* const before =
      MergeLevelDefinition::LevelDefinitionDict->Find(CurrentExpLevel - 1);
  if (before && SaveUtils::GetInt(MissedLevelKey) == CurrentExpLevel)
    Celebrate(CurrentExpLevel, before->levelRewardList);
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
