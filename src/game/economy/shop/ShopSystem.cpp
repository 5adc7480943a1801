#include "game/economy/shop/ShopSystem.h"

#include <algorithm>
#include <optional>

#include "base/Guard.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/AtNewLevel.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/shop/ShopStamp.h"
#include "game/shell/names/Consts.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"

namespace tansy {

using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

/// The save keys of a shelf that is restocked every few hours: for its packs, and for the time of its last
/// restock.
struct Restocked {
  const char* dataKey;
  const char* timeKey;
};
constexpr Restocked MainLine{Consts::SaveKey_Shop_MainLineTaskData,
                             Consts::SaveKey_Shop_MainLineTaskRefreshTime};
constexpr Restocked HotSell{Consts::SaveKey_Shop_HotSellData, Consts::SaveKey_Shop_HotSellRefreshTime};
constexpr double SecondsOnTheShelf = 21600;
constexpr int HotSellPlaces = 6;
/// Refreshes the red dot on the shop's button after each level-up. The dot is hidden during the first
/// tutorials. Without this refresh, it would stay hidden until the player opens the shop or restarts the
/// game.
const AtNewLevel MarkAfterLessons({.take = [](int32_t) {
  ShopSystem::Instance().CheckShopRedPointActive();
}});
constexpr int32_t UsualPrice = 100;

constexpr const char* DayKey = Consts::SaveKey_Shop_LastRefreshDate;
constexpr const char* DailyTimeKey = Consts::SaveKey_Shop_BuyDailyPackageTime;
constexpr const char* DailyDataKey = Consts::SaveKey_Shop_BuyDailyPackageData;
constexpr const char* NoEnergyTimeKey = Consts::SaveKey_BuyNoEnergyTime;
/// Maximum number of times that the same daily package is offered on one day. Needed because the remote
/// configuration can contain any number.
constexpr int32_t MostCopies = 100;

/// Parses JSON. If the text is invalid, returns null and logs a warning that contains `name`.
Json ReadDocument(const std::string& name, const std::string& text) {
  try {
    return Json::Parse(text);
  } catch (const JsonError& error) {
    Log::Warning(name + " can't be read: " + error.what());
    return {};
  }
}
Json Saved(const char* key) { return ReadDocument(key, SaveUtils::GetString(key)); }
/// Returns the saved records, and leaves out those that can't be read. Returns nullopt if there is no saved
/// list.
template <class Record>
std::optional<std::vector<Record>> SavedList(const char* key) {
  const Json saved = Saved(key);
  if (!saved.IsList()) return {};
  std::vector<Record> records;
  for (const Json& record : saved.Elements())
    RunGuarded(std::string("A record of ") + key, [&] { records.push_back(ReadRecord<Record>(record)); });
  return records;
}
Json Remote(const char* key) { return ReadDocument(key, RemoteConfigSystem::GetRemoteConfig_String(key)); }

bool IsDue(const Restocked& shelf) {
  const auto since = ShopStamp::Read(shelf.timeKey);
  return !since || TimerSystem::ServerUtcNow() - *since > TimeSpan::FromSeconds(SecondsOnTheShelf);
}
DateTime NextRestock(const Restocked& shelf) {
  const auto since = ShopStamp::Read(shelf.timeKey);
  return since ? since->AddSeconds(SecondsOnTheShelf) : DateTime::Min;
}

void Save(const Restocked& shelf, const ShopSystem::Shelf& packs) {
  std::vector<ShopPackData> records;
  for (const ShopSystem::ShopPack& pack : packs) records.push_back(*pack);
  SaveUtils::SetString(shelf.dataKey, WriteRecord(records).Text());
}
void SaveRestocked(const Restocked& shelf, const ShopSystem::Shelf& packs) {
  ShopStamp::Write(shelf.timeKey);
  Save(shelf, packs);
}
/// Returns whether all rewards of the pack still exist. An update may have removed items from the tables.
bool IsWhole(const ShopPackData& pack) {
  return !pack.rewardItem.empty() && std::ranges::all_of(pack.rewardItem, [](const MergeRewardItem& reward) {
    return reward.IsCurrency() || MergeItemDefinition::Find(reward.name);
  });
}
/// Loads the saved packs of the shelf into `packs`. Returns false if there are none.
bool Load(const Restocked& shelf, ShopSystem::Shelf& packs) {
  packs.clear();
  for (ShopPackData& pack : SavedList<ShopPackData>(shelf.dataKey).value_or(std::vector<ShopPackData>()))
    if (IsWhole(pack)) packs.push_back(std::make_shared<ShopPackData>(std::move(pack)));
  return !packs.empty();
}

int32_t PriceOf(const std::string& item) {
  const auto definition = MergeItemDefinition::Find(item);
  return definition && definition->PriceGems > 0 ? definition->PriceGems : UsualPrice;
}

ShopSystem::ShopPack MakePack(std::string saveId, const std::string& item, int32_t limit, CurrencyID currency,
                              int32_t cost) {
  return std::make_shared<ShopPackData>(ShopPackData{.saveID = std::move(saveId),
                                                     .rewardItem = {{item, 1, ""}},
                                                     .countLimit = limit,
                                                     .cost = cost,
                                                     .currencyID = currency});
}

int32_t NumberIn(const Json& record, std::string_view name) {
  return record[name].IsNull() ? 0 : record[name].ToInt();
}

/// Reads a pack from a cloud record.
ShopSystem::ShopPack CreateShopPackData(const Json& record) {
  auto pack = std::make_shared<ShopPackData>();
  pack->saveID = record["SaveID"].ToText();
  if (const Json& items = record["prefabNames"]; items.IsList())
    for (const Json& item : items.Elements()) pack->rewardItem.push_back({item.ToText(), 1, ""});
  pack->countLimit = NumberIn(record, "purchaseLimit");
  pack->cost = NumberIn(record, "cost");
  pack->todayBuyCount = std::max(0, NumberIn(record, "todayBuyCount"));
  CurrencyID currency = CurrencyID::NONE;
  if (TryParseEnum(record["currency"].ToText(), currency) &&
      EnumText(currency) != std::to_string(int(currency)))
    pack->currencyID = currency;
  return pack;
}

/// Replaces the packs of a shelf with those of a cloud record. Skips packs that can't be read or granted. If
/// no pack remains, the shelf isn't changed.
void Restore(const CustomJSONObject& record, std::string_view name, ShopSystem::Shelf& packs) {
  CustomJSONObject text;
  if (!record.TryGet(name, text) || text.isNull()) return;
  const Json records = ReadDocument(std::string(name), text.s());
  if (!records.IsList()) return;
  ShopSystem::Shelf restored;
  for (const Json& record : records.Elements())
    RunGuarded("A pack of the cloud's record", [&] {
      if (const ShopSystem::ShopPack pack = CreateShopPackData(record); IsWhole(*pack))
        restored.push_back(pack);
    });
  if (!restored.empty()) packs = std::move(restored);
}

/// Returns the names of all items that customers order at the player's level and that have a price in gems.
std::vector<std::string> GetAllMainLineTaskItem_CurLevel() {
  const int32_t level = PlayerData::Level();
  std::vector<std::string> items;
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict)
    if (item->PriceGems > 0 && item->taskLevelStart <= level && level <= item->taskLevelEnd)
      items.push_back(name);
  return items;
}

/// Returns whether the pack is one of the shop's packs of gems: its `SaveID` is "Gems" and one character,
/// such as "Gems1", and it contains only gems. Card packs that were added for a season (`SeasonExtras`) don't
/// count.
bool IsGemPack(const PayPackDefinition& pack) {
  if (pack.SaveID.size() != 5 || !pack.SaveID.starts_with("Gems")) return false;
  std::vector<MergeRewardItem> own = pack.RewardItems;
  std::erase_if(own, [](const MergeRewardItem& reward) {
    return std::ranges::find(ShopSystem::SeasonExtras, reward) != ShopSystem::SeasonExtras.end();
  });
  return own.size() == 1 && own.front().IsRewardGems();
}

/// Adds a price to the counter of what the player has spent on packs since they last finished a task. The
/// counter is only saved and uploaded to the cloud: no rule depends on it.
void TrickGemsExertion(int32_t cost) {
  constexpr const char* key = Consts::SaveKey_MainLineGems;
  if (MergeLevelManager::Instance().CurrentLevelType() == MergeLevelType::mainLine)
    SaveUtils::SetInt(key, SaveUtils::GetInt(key) + cost);
}

/// Takes the price of the pack. Returns false if the player can't pay.
bool Pay(const ShopPackData& pack) {
  if (pack.IsFree() || pack.cost <= 0) return true;
  const MergeLevelType board = MergeLevelManager::Instance().CurrentLevelType();
  if (!Currencies::CanAfford(pack.currencyID, pack.cost) ||
      !Currencies::Spend(pack.currencyID, pack.cost, "shop_buy" + EnumText(board))) {
    Log::Info("BuyShopItem failed! currencyID:" + EnumText(pack.currencyID));
    return false;
  }
  TrickGemsExertion(pack.cost);
  return true;
}

}  // namespace

const std::array<std::string, 3> ShopSystem::list_MainLineTask_randomItem_Gem{"Joker", "Splitter",
                                                                              "ToolBox_2"};
const std::array<MergeRewardItem, 6> ShopSystem::SeasonExtras{{{},
                                                               {"Season1_Pack3", 1},
                                                               {"Season1_Pack4", 1},
                                                               {"Season1_Pack5", 1},
                                                               {"Season1_Pack5", 2},
                                                               {"Season1_Pack5", 4}}};

// --- Loading ---------------------------------------------------------------------------

void ShopSystem::InitSystem() {
  InitRemoteConfig();
  LoadData();
}

void ShopSystem::InitRemoteConfig() {
  const Json offer = Remote("shop_NoEnergy");
  if (!offer.IsObject()) return;
  const std::string saveId = offer["SaveId"].ToText();
  std::vector<MergeRewardItem> rewards = MergeRewardItem::ParseList(offer["Reward"].ToText());
  if (!saveId.empty() && !rewards.empty())
    noEnergyPackage = PayPackDefinition::Create(saveId, std::move(rewards));
}

void ShopSystem::LoadData() {
  hasLoadData = true;
  // Load each kind of pack separately, so that an error in one kind doesn't affect the others.
  RunGuarded("The shop's packs of gems", [this] {
    LoadRefreshTime();
    if (!ExtensionTool::IsDateToday(lastRefreshDateTime, TimerSystem::ServerUtcNow())) RefreshTime();
    RefreshPayPack();
  });
  RunGuarded("The shop's daily offer", [this] { LoadMainLineTaskPackData(); });
  RunGuarded("The shop's hot items", [this] { LoadHotSellPackData(); });
  RunGuarded("The shop's packages of the day", [this] { LoadDailyPackageData(); });
}

void ShopSystem::LoadMainLineTaskPackData() {
  if (IsNeedRefresh_MainLineTaskPack() || !Load(MainLine, mainLineTaskPackDataList))
    RefreshMainLineTaskItemPack();
}

void ShopSystem::LoadHotSellPackData() {
  if (IsNeedRefresh_HotSellPack() || !Load(HotSell, hotSellPackDataList)) RefreshHotSellPack();
}

// --- Packs of gems ------------------------------------------------------------------------

void ShopSystem::LoadRefreshTime() {
  if (!SaveUtils::HasKey(DayKey)) SaveUtils::SetLong(DayKey, 0);
  lastRefreshDateTime = DateTime::FromUtcTicks(SaveUtils::GetLong(DayKey));
}

void ShopSystem::RefreshTime() {
  lastRefreshDateTime = TimerSystem::ServerUtcNow();
  SaveUtils::SetLong(DayKey, lastRefreshDateTime.UtcTicks());
}

void ShopSystem::RefreshPayPack() {
  gemsPayPackDefList.clear();
  for (const auto& [saveId, pack] : *PayPackDefinition::DefinitionMap)
    if (IsGemPack(*pack)) gemsPayPackDefList.push_back(pack);
  std::ranges::stable_sort(gemsPayPackDefList, {}, [](const PayPack& pack) { return pack->Cost; });
}

bool ShopSystem::TryRefreshAllData() {
  if (!hasLoadData || ExtensionTool::IsDateToday(lastRefreshDateTime, TimerSystem::ServerUtcNow()))
    return false;
  RefreshTime();
  RefreshPayPack();
  return true;
}

// --- Shelves that are restocked every few hours -------------------------------------------

bool ShopSystem::IsNeedRefresh_MainLineTaskPack() const { return IsDue(MainLine); }
DateTime ShopSystem::GetMainLineTaskNextRefreshTime() const { return NextRestock(MainLine); }
bool ShopSystem::IsNeedRefresh_HotSellPack() const { return IsDue(HotSell); }
DateTime ShopSystem::GetHotSellNextRefreshTime() const { return NextRestock(HotSell); }

void ShopSystem::RefreshMainLineTaskItemPack() {
  const auto& tools = list_MainLineTask_randomItem_Gem;
  const std::string& tool = tools[static_cast<size_t>(Random::Index(tools.size()))];
  mainLineTaskPackDataList = {
      MakePack(Consts::ShopPackSaveID_MainLineTask_BaseRandom, tool, 1, CurrencyID::Gems, PriceOf(tool)),
      MakePack(Consts::ShopPackSaveID_MainLineTask_Base_Ad, "EnergyChest_Free", 1, CurrencyID::AD, 0),
      MakePack(Consts::ShopPackSaveID_MainLineTask_Base_Free, "CommonChest_1", 1, CurrencyID::Free, 0),
  };
  SaveRestocked(MainLine, mainLineTaskPackDataList);
}

void ShopSystem::RefreshHotSellPack() {
  hotSellPackDataList.clear();
  const std::vector<std::string> items = GetAllMainLineTaskItem_CurLevel();
  for (int place = 0; !items.empty() && place < HotSellPlaces; ++place) {
    const std::string& item = items[static_cast<size_t>(Random::Index(items.size()))];
    hotSellPackDataList.push_back(MakePack(Consts::ShopPackSaveID_MainLineTask_Random + std::to_string(place),
                                           item, Random::Int(1, 4), CurrencyID::Gems, PriceOf(item)));
  }
  SaveRestocked(HotSell, hotSellPackDataList);
}

void ShopSystem::BuyShopItem(ShopTag shelf, const ShopPack& pack, Vec3 from, const Action& success,
                             const Action& failure) {
  if (!Pay(*pack)) {
    if (failure) failure();
    return;
  }
  // Count the purchase before granting the pack, so that the player can't get it twice if an error occurs.
  ++pack->todayBuyCount;
  if (shelf == ShopTag::hotSell) Save(HotSell, hotSellPackDataList);
  if (shelf == ShopTag::mainLineTask) {
    Save(MainLine, mainLineTaskPackDataList);
    CheckShopRedPointActive();
  }
  GrantPack(pack->rewardItem, "", from);
  if (success) success();
}

void ShopSystem::CheckShopRedPointActive() {
  refreshShopRedPoint.Raise(std::ranges::any_of(mainLineTaskPackDataList, [](const ShopPack& pack) {
    return pack->IsFree() && pack->todayBuyCount < pack->countLimit;
  }));
}

bool ShopSystem::IsItemInMainLineTaskItemShop(const std::string& prefabName) const {
  return std::ranges::any_of(mainLineTaskPackDataList, [&](const ShopPack& pack) {
    return std::ranges::find(pack->rewardItem, prefabName, &MergeRewardItem::name) != pack->rewardItem.end();
  });
}

// --- Daily packages -----------------------------------------------------------------------

bool ShopSystem::IsNeedRefresh_DailyPackage() const { return !ShopStamp::IsOfToday(DailyTimeKey); }

void ShopSystem::LoadDailyPackageData() {
  auto packs = SavedList<PayPackDefinition>(DailyDataKey);
  if (!packs || IsNeedRefresh_DailyPackage()) return ResetDailyPackageData();
  dailyPackageDataList.clear();
  for (PayPackDefinition& pack : *packs)
    dailyPackageDataList.push_back(PayPackDefinition::Create(std::move(pack)));
}

void ShopSystem::ResetDailyPackageData() {
  const Json offers = Remote("shop_daliy_package");
  if (!offers.IsList() || offers.Elements().empty()) return;
  dailyPackageDataList.clear();
  for (const Json& offer : offers.Elements()) {
    int32_t copies = 0;
    TryParseInt32(offer["Time"].ToText(), copies);
    if (copies <= 0) continue;
    const PayPack pack = PayPackDefinition::Create(offer["SaveId"].ToText(),
                                                   MergeRewardItem::ParseList(offer["Reward"].ToText()));
    dailyPackageDataList.insert(dailyPackageDataList.end(), static_cast<size_t>(std::min(copies, MostCopies)),
                                pack);
  }
}

void ShopSystem::SaveDailyPackage() {
  std::vector<PayPackDefinition> packs;
  for (const PayPack& pack : dailyPackageDataList) packs.push_back(*pack);
  ShopStamp::Write(DailyTimeKey);
  SaveUtils::SetString(DailyDataKey, WriteRecord(packs).Text());
}

bool ShopSystem::CanBuyNoEnergyPackage() const { return !ShopStamp::IsOfToday(NoEnergyTimeKey); }
void ShopSystem::SaveNoEnergyPackage() { ShopStamp::Write(NoEnergyTimeKey); }

// --- The player's cloud document ------------------------------------------------------------

void ShopSystem::SetSaveDataFromFirestore(const CustomJSONObject& record) {
  if (!record.isDict()) return;
  if (CustomJSONObject day; record.TryGet("lastRefreshDateTime", day))
    DateTime::TryParse(day.s(), ZoneIfNone::Utc, lastRefreshDateTime);
  Restore(record, "mainLineTaskPackDataList", mainLineTaskPackDataList);
  Restore(record, "hotSellPackDataList", hotSellPackDataList);
  Save(MainLine, mainLineTaskPackDataList);
  Save(HotSell, hotSellPackDataList);
}

void ShopSystem::ReloadDataByFirestore() {
  SaveUtils::DeleteKey(HotSell.timeKey);
  SaveUtils::DeleteKey(HotSell.dataKey);
  LoadHotSellPackData();
}

}  // namespace tansy
