// The functions of `CollectCardSystem` that read the season's configuration and tables, and the player's
// saved record.

#include "game/events/cards/CollectCardSystem.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/UtcText.h"
#include "game/economy/packs/OfferConfig.h"
#include "game/shell/tables/TableReader.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/services/LogUtils.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::LogUtils;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

// Turns the remote configuration, the card and pool tables and the saved record into the fields
// that the rest of `CollectCardSystem` works with. `AnalysisRemoteConfig` has to run first,
// because it sets `curSeason`, with which `LoadData` compares the saved record. The tables fill
// the dictionaries of cards, packs, groups, tags and pools. `LoadData` and `SaveData` exchange the
// record with the device under one key, and the member lists here fix the names inside it, so a
// changed name no longer matches existing saves.
MEMBERS_OF(JokeyCardSaveData, (jokeyCardName, As("jName")), (getCardTime, As("jStartTime"), Using<UtcText>))
MEMBERS_OF(CollectCardRecord, (curSeason, As("season")), (saveCardDic, As("totalCards"), InText),
           (lastSendCardTime, As("lastSendTime"), Using<UtcText>), (sendCardCountToday, As("sendCountToday")),
           (JokeyCardList, As("jokeyCard"), InText, OmitEmpty),
           (IsOnlyShowDontHaveCard, As("isShowDontHave")),
           (hasClaimGroupRewards, As("claimProgress"), InText), (hasClaimFinalReward, As("claimFinal")),
           (newGetCardList, As("newCard"), InText), (otherSeasons, OmitEmpty))

namespace {

constexpr const char* CardTable = "CollectCards";
constexpr const char* PondTable = "Lootable_CollectCards";
// The numbered columns count from 1, so `Default_Item1` to `Default_Item2` and `Item_1` to
// `Item_6` are read. A table with more columns needs higher limits here.
constexpr int MostDefaultTags = 2, MostRandomTags = 6;

// "Group_Icon" fills `groupName`, which is the key for groups, their rewards and the saved claims.
// Changing that cell therefore also separates a group from its reward and from claims already
// saved.
const TableColumns<CollectCardDefinition> CardColumns = {
    {"Prefab", &CollectCardDefinition::cardName},
    {"Type", &CollectCardDefinition::itemType},
    {"Rarity", &CollectCardDefinition::rarity},
    {"Golden", &CollectCardDefinition::isGold, Cells::Cross},
    {"CreateCount", &CollectCardDefinition::createCount},
    {"Tag", &CollectCardDefinition::cardTag},
    {"Pond", &CollectCardDefinition::pondName},
    {"Key_Name", &CollectCardDefinition::key_Name},
    {"Group_Icon", &CollectCardDefinition::groupName},
    {"Group_Name", &CollectCardDefinition::key_GroupName},
    {"open_week", &CollectCardDefinition::open_week},
};

std::vector<TableRow> Rows(const char* table, const std::string& json) {
  return RowsIn(table, CustomJSON::Deserialize(json, true));
}

/// Reads an entry of a pool: a card tag, and its weight in the draw. Leaves out the entry if either is
/// missing.
void ReadRandomTag(const TableRow& row, const std::string& number, PondDefinition& pond) {
  RandomCardWithWidget entry;
  bool hasWeight = false;
  WithCell(PondTable, row, "Item_" + number, [&](const TableCell& cell) { cell.Read(entry.cardTag); });
  WithCell(PondTable, row, "Chance_" + number,
           [&](const TableCell& cell) { hasWeight = cell.Read(entry.weight); });
  // The test is whether a weight was read, not how large it is.
  if (hasWeight && !entry.cardTag.empty()) pond.randomCardTagList.push_back(std::move(entry));
}

}  // namespace

bool CollectCardSystem::AnalysisRemoteConfig() {
  const Json season = OfferConfig::Read("collectCard"), rewards = OfferConfig::Read("collectCardReward");
  curSeason = season["season"].ToText();
  // `curSeason` is already replaced here, but `InitSystem` then sets `Error`, and `SaveData`
  // writes only in `Success`.
  if (curSeason.empty() || !rewards.IsObject()) return false;
  OfferConfig::TryRead(season, "startLevel", startLevel);
  OfferConfig::TryReadDate(season, "startTime", startTime);
  OfferConfig::TryRead(season, "lastDay", lastDay);
  OfferConfig::TryRead(season, "jokerCardLastTime", jokeyCardLastTime);
  // The reward for the whole album is read here like that of a group, under the name
  // `FinalReward`.
  for (const JsonMember& group : rewards.Members()) {
    if (!group.value.IsList()) continue;
    RewardPackContainer packs;
    for (const Json& reward : group.value.Elements()) {
      int32_t count = 0;
      OfferConfig::TryRead(reward, "num", count);
      packs.AddReward({reward["name"].ToText(), count});
    }
    // Leave out a group whose rewards can't be read. Otherwise the player would claim it, get nothing, and
    // couldn't claim it again once the configuration is corrected.
    if (packs.Count() > 0) totalRewardDic.Set(group.name, std::move(packs));
  }
  return true;
}

void CollectCardSystem::AnalysisCardJson(const std::string& cardJson) {
  for (const TableRow& row : Rows(CardTable, cardJson)) {
    CollectCardDefinition read;
    ReadRow(read, CardTable, row, CardColumns);
    read.isJokeyCard = read.cardName == "Joker_Card";
    read.isGoldJokeyCard = read.cardName == "Joker_GoldenCard";
    if (read.cardName.empty() || read.itemType == ItemType::none) {
      Log::Error(std::string(CardTable) + ", row " + row.id + ": without a name or type it is no photo.");
      continue;
    }
    // Packs have their own dictionary, so a pack and a card may share a name without counting as
    // duplicates.
    auto& cards = read.itemType == ItemType::pond ? cardPackageDic : totalCardDic;
    // This check comes before the lists are filled. Otherwise a repeated card would stand twice
    // under its tag and in its group.
    if (cards.Has(read.cardName)) {
      Log::Error(std::string(CardTable) + " has two rows for " + read.cardName + "; the first one counts.");
      continue;
    }
    // `read` is moved from here, so the code below uses `card`. The dictionary and the group share
    // this one constant object.
    const auto card = std::make_shared<const CollectCardDefinition>(std::move(read));
    cards.Add(card->cardName, card);
    if (!card->cardTag.empty()) cardListByTag[card->cardTag].push_back(card->cardName);
    // Other types stay out of the groups, so a page can be complete without them.
    if (card->itemType != ItemType::common) continue;
    // The first card of a group creates it. Each further card writes the names again, so the last
    // row decides `key_GroupName`.
    CardGroupData& group = cardGroupDic[card->groupName];
    group.groupName = card->groupName;
    group.key_GroupName = card->key_GroupName;
    group.cardList.push_back(card);
  }
  if (cardGroupDic.Empty()) Log::Error(std::string(CardTable) + " has no cards, so the season stays closed.");
}

void CollectCardSystem::AnalysisPondJson(const std::string& pondJson) {
  for (const TableRow& row : Rows(PondTable, pondJson)) {
    PondDefinition pond;
    WithCell(PondTable, row, "LootTable_Name", [&](const TableCell& cell) { cell.Read(pond.pondName); });
    for (int n = 1; n <= MostDefaultTags; ++n)
      WithCell(PondTable, row, "Default_Item" + std::to_string(n), [&](const TableCell& cell) {
        if (!cell.Text().empty()) pond.defaultCardTagList.push_back(cell.Text());
      });
    for (int n = 1; n <= MostRandomTags; ++n) ReadRandomTag(row, std::to_string(n), pond);
    // The name is copied first because it is part of `pond`, which the next line moves from.
    const std::string name = pond.pondName;
    pondDic.Set(name, std::move(pond));
  }
  if (pondDic.Empty()) Log::Error(std::string(PondTable) + " has no pools, so parcels stay empty.");
  // `InitSystem` reads the card table before this one, so both have been read by now.
  TellUnreadColumns();
}

void CollectCardSystem::LoadData() {
  CollectCardRecord saved;
  SavedRecord::Load(SaveKey_CollectCard, saved);
  // An empty season name means that there is no earlier record to put aside.
  if (!saved.curSeason.empty() && saved.curSeason != curSeason) {
    if (OnChangeSeason) OnChangeSeason();
    // The configuration may be outdated and name an earlier season by mistake. So the record is kept, and is
    // used again when its season returns.
    OrderedMap<std::string, Json> records = std::exchange(saved.otherSeasons, {});
    // `otherSeasons` has been moved out of `saved` before this, so the stored record doesn't
    // contain the other seasons again. Example: the save is of S1 and holds S2, and the
    // configuration names S2. `records` becomes S2 and S1, S2 is read and removed, and S1 alone
    // remains in `otherSeasons`.
    records.Set(saved.curSeason, WriteRecord(saved));
    saved = ReadRecord<CollectCardRecord>(records[curSeason]);
    records.Remove(curSeason);
    saved.otherSeasons = std::move(records);
  }
  // A new player's record, or one for a season not played before, has no season name yet.
  saved.curSeason = curSeason;
  ForgetOldJokers(saved.JokeyCardList);
  // Assigns only the record part of this object. The tables, callbacks and state keep their
  // values.
  static_cast<CollectCardRecord&>(*this) = std::move(saved);
}

void CollectCardSystem::ForgetOldJokers(std::vector<JokeyCardSaveData>& jokers) const {
  constexpr std::ptrdiff_t MostRunOut = 24;
  const auto hasRunOut = [this](const JokeyCardSaveData& joker) { return !CanBeUsed(joker); };
  // With 30 expired jokers the surplus is 6, and the first 6 expired ones go, which are the
  // oldest. With 24 or fewer it is 0 or negative, and nothing is removed. Usable jokers don't
  // lower the surplus.
  std::ptrdiff_t surplus = std::ranges::count_if(jokers, hasRunOut) - MostRunOut;
  std::erase_if(jokers, [&](const JokeyCardSaveData& joker) { return hasRunOut(joker) && surplus-- > 0; });
}

void CollectCardSystem::SaveData() const {
  if (collectActivityState != ActivityModuleState::Success)
    return LogUtils::LogErrorToSDK(std::string(EnumText(collectActivityState)));
  // The explicit type limits the save to the record part of this object.
  if (!curSeason.empty()) SavedRecord::Save<CollectCardRecord>(SaveKey_CollectCard, *this);
}

std::string CollectCardSystem::GetSaveDataToFirestore() { return SaveUtils::GetString(SaveKey_CollectCard); }

void CollectCardSystem::SetSaveDataFromFirestore(const std::string& record) {
  if (record.empty()) return;
  SaveUtils::SetString(SaveKey_CollectCard, record);
  // The fields in memory still hold the old record. Leaving `Success` stops `SaveData` from
  // writing them over the new one before `InitSystem` has loaded it.
  SetState(ActivityModuleState::None);
}

}  // namespace tansy
