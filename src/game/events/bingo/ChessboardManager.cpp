/*
 * Runs a bingo card of 5 by 5 cells: deals it from the tables, takes board items for its cells,
 * and pays out cells, lines and the whole card. The card's state lives in the
 * `SaveChessboardDefinition` base, which is replaced as a whole when a card or round is dealt, and
 * is saved after each change. The path is `CheckInitChessData`, `BeginRound`, `ExchangeItem`,
 * `Claim`, then `PushNextMapInfo` for the next round, which has to be begun again.
 */
#include "game/events/bingo/ChessboardManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Numbers.h"
#include "game/board/items/Wisher.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/events/activities/ActivityDefinition.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/bingo/ChessboardPondConfig.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/AtTaskDone.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr int32_t Side = ChessboardManager::maxVerList;
constexpr size_t CellCount = Side * ChessboardManager::maxCroList;

const AtTaskDone CardOfTask({.turn = 30, .take = [](const TaskItem& /*task*/) {
                               ChessboardManager::Instance().CheckInitChessData();
                             }});
const AddWisher BingoCard({.turn = 30,
                           .mark = Consts::ItemState_ChessTask,
                           .needs = [](const std::string& thing, const std::string& /*board*/) {
                             return ChessboardManager::Instance().Needs(thing) ? 1 : 0;
                           }});

/// A variant of the bingo tables: the items that the cells can need, and the rewards, both by round.
struct Variant {
  const ChessboardPondConfig::Rounds& cells;
  const ChessboardRewardConfig::Rounds& rewards;
};

/// Returns the variant of the tables that applies now: "exchange" if the player can use the shop of the
/// dress-up event, otherwise "batterpass" if the battle pass is open, and "general" if not. If the variant
/// lacks the cells or the rewards of the round, "general" applies as well.
Variant VariantOf(int32_t round) {
  using Cells = ChessboardPondConfig;
  using Rewards = ChessboardRewardConfig;
  const Variant general{*Cells::generalDict, *Rewards::geChessboardRewardDict};
  const Variant withPass{*Cells::battlepassDict, *Rewards::bpChessboardRewardDict};
  const Variant withExchange{*Cells::exchangeDict, *Rewards::exChessboardRewardDict};
  // Cells and rewards come from one variant, so they fit together. The choice is made anew at each
  // call and isn't saved: the cells of a dealt card stay, while its rewards follow the events that
  // run at the time.
  const Variant& present = DressUpActiveManager::Instance().IsReached() ? withExchange
                           : BattlePassSystem::Instance().IsOpen()      ? withPass
                                                                        : general;
  return present.cells.Has(round) && present.rewards.Has(round) ? present : general;
}

/// Returns the indexes of a line's cells on the card.
std::vector<int32_t> PlacesOf(ChessBoradRewardType line, int32_t index) {
  std::vector<int32_t> places;
  for (int32_t i = 0; i < Side; ++i) switch (line) {
      // Row 1 gives 5, 6, 7, 8, 9.
      case ChessBoradRewardType::vertical:
        places.push_back(index * Side + i);
        break;
      // Column 1 gives 1, 6, 11, 16, 21.
      case ChessBoradRewardType::cross:
        places.push_back(i * Side + index);
        break;
      // From the upper right: (i + 1) * 4 gives 4, 8, 12, 16, 20.
      case ChessBoradRewardType::diagonal1:
        places.push_back((i + 1) * (Side - 1));
        break;
      // From the upper left: i * 6 gives 0, 6, 12, 18, 24.
      case ChessBoradRewardType::diagonal2:
        places.push_back(i * (Side + 1));
        break;
      // A single cell or the whole card isn't a line, so the list stays empty, and `StateOf` has
      // to test for that.
      default:
        break;
    }
  return places;
}

bool IsFilled(const ChessboardManager::CellRef& cell) { return cell->IsRewarad; }
bool Lists(const std::vector<int32_t>& claimed, int32_t index) {
  return std::ranges::find(claimed, index) != claimed.end();
}

}  // namespace

// --- The card -------------------------------------------------------------------------------

void ChessboardManager::CheckInitChessData() {
  const auto* const activities =
      ActivityDefinition::ChessActivityDefinitionsDictList->Find(ActivityDefinition::ActType::Chessboard);
  if (!activities) return;
  for (const auto& activity : *activities) {
    // Look for the key in each pass, because `BeginCard` may have saved a card in the pass before.
    // That way the next activity doesn't replace a card that is still running.
    const bool hadCard = SaveUtils::HasKey(Save_Key);
    const bool comes =
        activity->HasWindow()
            ? activity->IsWindowOpen() && !(hadCard && ChessBoardEndTime > TimerSystem::ServerUtcNow())
            // A card without a time window is given only once, after a story task.
            : !hadCard && activity->Unlock && GameManager::Instance()->User->IsFinished(*activity->Unlock);
    if (comes) BeginCard();
  }
}

void ChessboardManager::BeginCard() {
  // The duration of every card is defined in `bpChessboardRewardDict`, even if the card's rewards come from
  // `geChessboardRewardDict` or `exChessboardRewardDict`.
  const auto* const first = ChessboardRewardConfig::bpChessboardRewardDict->Find(1);
  // Build the card apart from the current one and assign it only when it is complete, so a failed
  // attempt leaves the old card untouched. The defaults also set the round to 1 and clear the
  // claims.
  SaveChessboardDefinition card;
  card.CurrentMapInfo = RequireMapInfo(1);
  if (!first || first->activityTime <= 0 || card.CurrentMapInfo.empty()) return;
  // Use whole seconds, because the record for the cloud has no fractions.
  card.ChessBoardEndTime =
      DateTime::FromUnixSeconds(TimerSystem::ServerUtcNow().UnixSeconds() + first->activityTime);
  static_cast<SaveChessboardDefinition&>(*this) = std::move(card);
  SaveData();
}

// A card without all 25 cells counts as closed, as does one whose round has no rewards in the
// tables. `BeginRound`, `ExchangeItem` and `Claim` rely on this test.
bool ChessboardManager::IsOpen() const {
  return ChessBoardEndTime > TimerSystem::ServerUtcNow() && CurrentMapInfo.size() == CellCount &&
         RoundRewards();
}

bool ChessboardManager::Needs(const std::string& templateName) const {
  return isInit && IsOpen() && std::ranges::any_of(CurrentMapInfo, [&](const CellRef& cell) {
           return !cell->IsRewarad && cell->needItem.ShowRewardPrefabName() == templateName;
         });
}

std::vector<std::shared_ptr<const MergeRewardItemPool>> ChessboardManager::RequireMapRandomList(
    int32_t round) {
  // A cell without a loot table adds a null pool here, which `RequireMapInfo` tests for.
  std::vector<std::shared_ptr<const MergeRewardItemPool>> pools;
  if (const auto* const cells = VariantOf(round).cells.Find(round))
    for (const ChessboardPondConfig& cell : *cells) pools.push_back(cell.itemPool);
  return pools;
}

std::vector<ChessboardManager::CellRef> ChessboardManager::RequireMapInfo(int32_t round) {
  std::vector<CellRef> cells;
  for (const auto& pool : RequireMapRandomList(round)) {
    const MergeRewardItem need =
        pool && pool->HasMergeRewardItem() ? pool->GetRandomRewardItem() : MergeRewardItem();
    if (need.IsValidReward()) cells.push_back(std::make_shared<ChessBoardData>(ChessBoardData{need, false}));
  }
  // Return no card if a cell is missing, because the player could never complete it.
  if (cells.size() != CellCount) cells.clear();
  return cells;
}

// Deals the next round with the same end time, not begun and without claims. After a full third
// round the list of cells stays empty and the result is false, as it is when the tables lack the
// round. The caller has to check first that the rewards are claimed, because the old card is gone
// afterwards.
bool ChessboardManager::PushNextMapInfo() {
  SaveChessboardDefinition next;
  next.CurrentLevel = CurrentLevel + 1;
  next.ChessBoardEndTime = ChessBoardEndTime;
  if (!IsFinish()) next.CurrentMapInfo = RequireMapInfo(next.CurrentLevel);
  if (next.CurrentMapInfo.empty()) return false;
  static_cast<SaveChessboardDefinition&>(*this) = std::move(next);
  SaveData();
  return true;
}

// --- Playing --------------------------------------------------------------------------------

bool ChessboardManager::BeginRound() {
  if (!IsOpen() || isInit) return false;
  const int32_t cost = GetRoundCost();
  if (!Currencies::CanAffordOrTip(CurrencyID::Gems, cost)) return false;
  // The gems are spent before the round is marked as begun. Once `isInit` is set, another call
  // stops at the first test, so a round is paid for once.
  Currencies::Spend(CurrencyID::Gems, cost, "startChessBoard");
  SetInitState(true);
  return true;
}

int32_t ChessboardManager::GetRoundCost() const {
  const ChessboardRewardConfig* const round = RoundRewards();
  int32_t cost = 0;
  if (round && CurrentLevel > 1) TryParseInt32(round->RoundCost, cost);
  return cost;
}

bool ChessboardManager::ExchangeItem(const CellRef& cell) {
  // The search compares pointers, so the cell must be one of the current card's own objects. A
  // cell that a view still holds from an earlier round or from before `LoadData` is refused, even
  // if it needs the same item.
  const bool waits = cell && !cell->IsRewarad && isInit && IsOpen() &&
                     std::ranges::find(CurrentMapInfo, cell) != CurrentMapInfo.end();
  MergeLevelManager& boards = MergeLevelManager::Instance();
  constexpr const char* board = MergeLevelManager::MapName_Main;
  if (!waits || boards.ReturnItemNumByPrefabName(cell->needItem.name, board) < cell->needItem.num)
    return false;
  boards.RemoveDateFromMap(board, {cell->needItem}, /*unspwanItem=*/true, /*onlyToolBag=*/false);
  // The cell is shared with `CurrentMapInfo`, so this fills it on the card too. It is marked and
  // saved before the reward is granted, so a repeated call finds it filled.
  cell->IsRewarad = true;
  SaveData();
  GrantReward(ChessBoradRewardType::single);
  GameManager::Instance()->SavePlayerData();
  return true;
}

// Tests the claim first, so a claimed line stays `Finished` whatever its cells say. For rows and
// columns, `index` must be 0 to 4: column 5 would end at place 25, for which `at` throws. The
// other kinds ignore it.
ChessRewardState ChessboardManager::StateOf(ChessBoradRewardType line, int32_t index) const {
  const bool isClaimed = line == ChessBoradRewardType::vertical    ? Lists(VerList, index)
                         : line == ChessBoradRewardType::cross     ? Lists(CroList, index)
                         : line == ChessBoradRewardType::diagonal1 ? Dia1
                         : line == ChessBoradRewardType::diagonal2 ? Dia2
                                                                   : AllReward;
  if (isClaimed) return ChessRewardState::Finished;
  const std::vector<int32_t> places = PlacesOf(line, index);
  // `all_of` is true for an empty list, so the test for empty places keeps kinds that aren't
  // lines, such as `single`, from counting as complete.
  const bool isFull = isInit && CurrentMapInfo.size() == CellCount &&
                      (line == ChessBoradRewardType::all
                           ? IsWin()
                           : !places.empty() && std::ranges::all_of(places, [this](int32_t place) {
                               return IsFilled(CurrentMapInfo.at(static_cast<size_t>(place)));
                             }));
  return isFull ? ChessRewardState::Complete : ChessRewardState::NotComplete;
}

// Marks and saves the claim before granting it, so a second call finds `Finished` and returns
// false.
bool ChessboardManager::Claim(ChessBoradRewardType line, int32_t index) {
  if (!IsOpen() || StateOf(line, index) != ChessRewardState::Complete) return false;
  switch (line) {
    case ChessBoradRewardType::vertical:
      AddVerRewardList(index);
      break;
    case ChessBoradRewardType::cross:
      AddCroRewardList(index);
      break;
    case ChessBoradRewardType::diagonal1:
      AddDia1Reward();
      break;
    case ChessBoradRewardType::diagonal2:
      AddDia2Reward();
      break;
    default:
      AddAllReward();
  }
  GrantReward(line);
  return true;
}

// Looks the reward up by `CurrentLevel`, so it has to run before `PushNextMapInfo` changes the
// round.
void ChessboardManager::GrantReward(ChessBoradRewardType kind) const {
  GameManager::Instance()->Give(
      {.rewards = GetCurrentTypeReward(kind), .reason = "Chessboard", .show = RewardShow::Popup});
}

const ChessboardRewardConfig* ChessboardManager::RoundRewards() const {
  return VariantOf(CurrentLevel).rewards.Find(CurrentLevel);
}

OrderedMap<ChessBoradRewardType, std::vector<MergeRewardItem>> ChessboardManager::GetCurrentLevelRewards()
    const {
  const ChessboardRewardConfig* const round = RoundRewards();
  return round ? round->ChessRewarDDic : OrderedMap<ChessBoradRewardType, std::vector<MergeRewardItem>>();
}

std::vector<MergeRewardItem> ChessboardManager::GetCurrentTypeReward(ChessBoradRewardType kind) const {
  const ChessboardRewardConfig* const round = RoundRewards();
  const auto* const rewards = round ? round->ChessRewarDDic.Find(kind) : nullptr;
  return rewards ? *rewards : std::vector<MergeRewardItem>();
}

float ChessboardManager::GetCurrentProgress() const {
  if (CurrentMapInfo.empty()) return 0;
  const auto filled = static_cast<float>(std::ranges::count_if(CurrentMapInfo, IsFilled));
  // Rounds to hundredths: 7 of 25 cells give 0.28, and each further cell adds 0.04.
  return std::nearbyint(filled / static_cast<float>(CurrentMapInfo.size()) * 100) / 100;
}

// An empty card isn't won; without the first test, `all_of` would say that it is.
bool ChessboardManager::IsWin() const {
  return !CurrentMapInfo.empty() && std::ranges::all_of(CurrentMapInfo, IsFilled);
}

// Compares the numbers of claims, not the indexes, so it relies on each row and column being
// listed once. `Claim` sees to that through `StateOf`; the `Add` methods themselves don't check
// for duplicates.
bool ChessboardManager::IsCanGotoNextLevel() const {
  return VerList.size() >= maxVerList && CroList.size() >= maxCroList && Dia1 && Dia2 && AllReward;
}

// --- Saving ---------------------------------------------------------------------------------

void ChessboardManager::SetInitState(bool begun) {
  isInit = begun;
  SaveData();
}

void ChessboardManager::SetInitRewardsState() {
  VerList.clear();
  CroList.clear();
  Dia1 = Dia2 = AllReward = false;
  SaveData();
}

// Overwrites the record with a default card instead of deleting it. `CheckInitChessData` uses the
// record's key to tell whether there was a card before.
void ChessboardManager::ClearData() {
  static_cast<SaveChessboardDefinition&>(*this) = {};
  SaveData();
}

void ChessboardManager::AddVerRewardList(int32_t row) {
  VerList.push_back(row);
  SaveData();
}
void ChessboardManager::AddCroRewardList(int32_t column) {
  CroList.push_back(column);
  SaveData();
}
void ChessboardManager::AddDia1Reward() {
  Dia1 = true;
  SaveData();
}
void ChessboardManager::AddDia2Reward() {
  Dia2 = true;
  SaveData();
}
void ChessboardManager::AddAllReward() {
  AllReward = true;
  SaveData();
}

void ChessboardManager::SaveData() const {
  SavedRecord::Save(Save_Key, static_cast<const SaveChessboardDefinition&>(*this));
}

void ChessboardManager::LoadData() {
  SaveChessboardDefinition card;
  SavedRecord::Load(Save_Key, card);
  // Other methods dereference the cells without a null test. A card that loses a cell here has
  // fewer than 25, so `IsOpen` reports it as closed.
  std::erase(card.CurrentMapInfo, nullptr);
  static_cast<SaveChessboardDefinition&>(*this) = std::move(card);
}

}  // namespace tansy
