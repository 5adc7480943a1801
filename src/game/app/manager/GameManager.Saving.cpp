// Loads and saves the player's data. The save keys are defined in `Consts`.

#include "game/shell/manager/GameManager.h"

#include "base/Numbers.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/dungeons/PlotManager.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/tables/GameConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/mail/MailGifts.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

// A missing key leaves `value` as it is, so the default of a new `PlayerData` stays in force.
void Load(const char* key, bool& value) {
  if (SaveUtils::HasKey(key)) value = SaveUtils::GetBool(key);
}
// Text without a time zone is read as UTC.
void Load(const char* key, DateTime& value) {
  DateTime::TryParse(SaveUtils::GetString(key), ZoneIfNone::Utc, value);
}

// Writes both values together, since a count of purchases for a day means nothing without the time
// it belongs to.
void SaveCountAndTime(const char* countKey, int count, const char* timeKey, const DateTime& time) {
  SaveUtils::SetInt(countKey, count);
  SaveUtils::SetString(timeKey, time.GeneralText());
}

}  // namespace

// Until this has run, `User` is null and `SaveData` writes nothing.
void GameManager::InitUser() {
  User = UserModel::Create(true, UserModel::LoadSavedDocument());
  User->OnUserLogin(true);
}

void GameManager::SaveData() {
  // If the table of tasks is missing, `User` contains no progress. Don't overwrite the saved progress with
  // it.
  if (!User || savesAreHeld_ || !GameConfig::IsLoaded("TaskConfig")) return;
  SaveUtils::SetString(Consts::SaveKey_Area_Info,
                       CustomJSON::Serialize(User->SerializeToJson(UserDataSerializeType::Local), false));
  // Store the time of this save beside the progress, under the key of the cloud system.
  SaveUtils::SetString(CloudSystem::LocalSaveKey, Osprey::Timer::TimerSystem::ServerUtcNow().GeneralText());
}

void GameManager::SavePlayerData() {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  if (board && !savesAreHeld_) board->Save();
}

// Saves locally before it uploads. While saves are held, all three steps are skipped, so the copy
// in the cloud isn't touched either.
void GameManager::SavePlayerDataAndUploadCloud(bool upload) {
  SaveData();
  SavePlayerData();
  if (upload && !savesAreHeld_) CloudSystem::Instance()->TryUploadToFirestoreData();
}

// Replaces the `playerData` object, so a pointer kept from before refers to old values. An earlier
// `playerData` must exist, because its vibration setting is carried over.
void GameManager::LoadPlayerData() {
  // The setting for vibration isn't in the saved data, so copy it from the old `playerData`. Otherwise, the
  // value that a cloud restore has just set would be lost.
  const bool isHapticOn = playerData->IsHapticOn;
  playerData = std::make_shared<PlayerData>(0, 1);
  playerData->IsHapticOn = isHapticOn;
  playerData->LoadExperience();
  SavePlayerData_Exp();  // `LoadExperience` may have corrected it.
  // If the player is new, this call creates their id. The constructor of `PlayerData` can't create it, since
  // it also runs before the saved data can be read.
  PlayerData::GetLocalPlayerID();
  Load(Consts::SaveKey_PlayerData_Music, playerData->IsMusicOn);
  Load(Consts::SaveKey_PlayerData_Effect, playerData->IsEffectOn);
  Load(Consts::SaveKey_PlayerData_FirstBuyEnergy, PlayerData::FirstBuyEnergy());
  int64_t ticks = 0;
  // The date is saved as a number of ticks. If there is none or it can't be read, this counts as
  // the first session: the current time is saved as the date, and later starts take the first
  // branch.
  if (TryParseInt64(SaveUtils::GetString(Consts::SaveKey_firstPlayDate), ticks)) {
    playerData->firstPlayDate = DateTime::FromUtcTicks(ticks);
  } else {
    playerData->firstPlayDate = Osprey::Timer::TimerSystem::UtcNow();
    SavePlayerData_FirstSession();
    Osprey::Mail::MailGifts::BeginTown();
  }
  Load(Consts::SaveKey_PlayerData_BuyEnergyTime, PlayerData::BuyEnergyTime());
  Load(Consts::SaveKey_PlayerData_BuyEnergyChestTime, PlayerData::BuyEnergyChestTime());
  // Load how often the player has bought energy and energy chests today. Otherwise, these numbers would stay
  // 0 until the player opens the shop, and the cloud save would contain 0 as well.
  PlayerData::RefreshEnergyCurrentDay();
  PlayerData::RefreshEnergyChestCurrentDay();
  Load(Consts::SaveKey_PlayerData_BuyDailyEneryTime, PlayerData::BuyDailyEnergyTime());
  Load(Consts::SaveKey_PlayerData_ReceiveDailySignTime, PlayerData::ReceiveDailySignTime());
  Load(Consts::SaveKey_PlayerSata_FirstEnterLevel, playerData->isFirstEnterLevel);

  RewardBoxManager::Instance().LoadData();
  BookSaveSystem::LoadData();
  StoreManager::Instance().LoadData();
  PlotManager::Instance().LoadData();
}

// The two defaults differ: before `playerData` exists, music counts as on but effects count as
// off.
bool GameManager::IsMusicOn() const { return !playerData || playerData->IsMusicOn; }
bool GameManager::AreEffectsOn() const { return playerData && playerData->IsEffectOn; }

// Saves experience and level together, so that the stored pair always matches.
void GameManager::SavePlayerData_Exp() {
  SaveUtils::SetInt(Consts::SaveKey_PlayerData_Exp, playerData->Experience);
  SaveUtils::SetInt(Consts::SaveKey_PlayerData_CurrentExpLevel, playerData->CurrentExpLevel);
}
void GameManager::SavePlayerData_Music() {
  SaveUtils::SetBool(Consts::SaveKey_PlayerData_Music, playerData->IsMusicOn);
}
void GameManager::SavePlayerData_Effect() {
  SaveUtils::SetBool(Consts::SaveKey_PlayerData_Effect, playerData->IsEffectOn);
}
// Writes ticks, unlike the other times, because `LoadPlayerData` reads this key as a whole number.
// Change both together.
void GameManager::SavePlayerData_FirstSession() {
  SaveUtils::SetString(Consts::SaveKey_firstPlayDate, std::to_string(playerData->firstPlayDate.UtcTicks()));
}
// `count` is the new total, not an increase. The values in memory and in the save are set
// together, so they can't drift apart.
void GameManager::SavePlayerData_BuyEnergy(int count, const DateTime& time) {
  PlayerData::BuyEnergyCount() = count;
  PlayerData::BuyEnergyTime() = time;
  SaveCountAndTime(Consts::SaveKey_PlayerData_BuyEnergyCount, count, Consts::SaveKey_PlayerData_BuyEnergyTime,
                   time);
}
// Works like `SavePlayerData_BuyEnergy`, but energy chests have their own count and time.
void GameManager::SavePlayerData_BuyEnergyChest(int count, const DateTime& time) {
  PlayerData::BuyEnergyChestCount() = count;
  PlayerData::BuyEnergyChestTime() = time;
  SaveCountAndTime(Consts::SaveKey_PlayerData_BuyEnergyChestCount, count,
                   Consts::SaveKey_PlayerData_BuyEnergyChestTime, time);
}
// Takes the value from `PlayerData`, so set it there before the call.
void GameManager::SavePlayerData_FirstBuyEnergy() {
  SaveUtils::SetBool(Consts::SaveKey_PlayerData_FirstBuyEnergy, PlayerData::FirstBuyEnergy());
}
void GameManager::SavePlayerData_BuyDailyEnergyTime() {
  SaveUtils::SetString(Consts::SaveKey_PlayerData_BuyDailyEneryTime,
                       PlayerData::BuyDailyEnergyTime().GeneralText());
}
void GameManager::SavePlayerData_ReceiveDailySignTime() {
  SaveUtils::SetString(Consts::SaveKey_PlayerData_ReceiveDailySignTime,
                       PlayerData::ReceiveDailySignTime().GeneralText());
}

// Takes over the player's values from the cloud and saves them at once. Vibration has no save call
// here: `LoadPlayerData` carries it over from the old object instead.
void GameManager::ResetPlayerData_ByFirestore(int experience, int collectedExpLevel, bool isMusicOn,
                                              bool isEffectOn, bool isHapticOn,
                                              const std::string& firstSession) {
  // `ResetData` expects effects before music, while this method receives music first. Both are
  // `bool`, so the compiler wouldn't notice a swap.
  playerData->ResetData(experience, collectedExpLevel, isEffectOn, isMusicOn, isHapticOn, firstSession);
  SavePlayerData_Exp();
  SavePlayerData_Music();
  SavePlayerData_Effect();
  SavePlayerData_FirstSession();
}

void GameManager::ResetPlayerData_AboutEnergy(bool firstBuyEnergy, int buyEnergyCount,
                                              int buyEnergyChestCount, const std::string& buyEnergyTime,
                                              const std::string& buyEnergyChestTime,
                                              const std::string& buyDailyEnergyTime) {
  PlayerData::FirstBuyEnergy() = firstBuyEnergy;
  DateTime time;
  // A count is only taken over together with a readable time. With a count of 3 and an unreadable
  // time, the count and time on the device stay as they are. The chests below follow the same
  // rule.
  if (DateTime::TryParse(buyEnergyTime, ZoneIfNone::Utc, time))
    SavePlayerData_BuyEnergy(buyEnergyCount, time);
  if (DateTime::TryParse(buyEnergyChestTime, ZoneIfNone::Utc, time))
    SavePlayerData_BuyEnergyChest(buyEnergyChestCount, time);
  DateTime::TryParse(buyDailyEnergyTime, ZoneIfNone::Utc, PlayerData::BuyDailyEnergyTime());
  // These two calls save what `PlayerData` holds, so they must follow the assignments above.
  SavePlayerData_FirstBuyEnergy();
  SavePlayerData_BuyDailyEnergyTime();
}

}  // namespace tansy
