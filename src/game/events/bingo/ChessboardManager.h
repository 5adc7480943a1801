#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "game/events/bingo/ChessboardRewardConfig.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

class MergeRewardItemPool;

/// A cell of the bingo card: the items that it needs, and whether it is filled.
struct ChessBoardData {
  MergeRewardItem needItem;
  bool IsRewarad = false;
  MEMBERS(ChessBoardData, needItem, IsRewarad)
};

/// The state of a line's reward: claimable (`Complete`), not earned yet (`NotComplete`), or claimed
/// (`Finished`).
enum class ChessRewardState : int32_t { Complete, NotComplete, Finished };

/// The saved state of the bingo card.
struct SaveChessboardDefinition {
  /// The round, from 1 to 3.
  int32_t CurrentLevel = 1;
  /// Whether the player has started the round.
  bool isInit = false;
  /// The cells, row by row from the upper left.
  std::vector<std::shared_ptr<ChessBoardData>> CurrentMapInfo;
  DateTime ChessBoardEndTime;
  /// The indexes of the rows (`VerList`) and columns (`CroList`) whose rewards are claimed.
  std::vector<int32_t> VerList, CroList;
  /// Whether the rewards of the diagonals and of the whole card are claimed.
  bool Dia1 = false, Dia2 = false, AllReward = false;
  MEMBERS(SaveChessboardDefinition, CurrentLevel, (isInit, As("_isInit")), CurrentMapInfo, ChessBoardEndTime,
          (VerList, As("verList")), (CroList, As("croList")), (Dia1, As("dia1")), (Dia2, As("dia2")),
          (AllReward, As("allReward")))
};

/// The bingo card. It has 5 by 5 cells, which the player fills with items of the board. Every full line gives
/// a reward. The card has three rounds, of which the second and third cost gems. It ends when its time is
/// over.
///
/// If the tables of a round are missing, the card is closed but stays saved.
class ChessboardManager : public Singleton<ChessboardManager>, public SaveChessboardDefinition {
 public:
  static constexpr const char* Save_Key = "ChessboardManager";
  static constexpr int32_t maxVerList = 5, maxCroList = 5;
  using CellRef = std::shared_ptr<ChessBoardData>;

  /// Loads the saved card. Called after the tables are read.
  void ManagerInit() { LoadData(); }
  /// Creates a new card if a bingo activity has started, or if the story task that unlocks a card is
  /// finished.
  void CheckInitChessData();
  bool IsOpen() const;
  /// Returns whether an unfilled cell needs the item.
  bool Needs(const std::string& templateName) const;

  // --- Playing --------------------------------------------------------------------------------

  /// Starts the round. From the second round on, it costs gems. Returns false if the player can't pay, if the
  /// round has already started, or if the card is closed.
  bool BeginRound();
  int32_t GetRoundCost() const;
  /// Fills a cell with items from the board or the bags, and grants the reward for it. Returns false if the
  /// player doesn't have the items, if the cell is already filled, or if the round isn't running.
  bool ExchangeItem(const CellRef& cell);
  /// Returns the state of a line's reward. `index` is the row or column, from 0.
  ChessRewardState StateOf(ChessBoradRewardType line, int32_t index = 0) const;
  /// Grants a line's reward. Returns false if it can't be claimed now.
  bool Claim(ChessBoradRewardType line, int32_t index = 0);
  std::vector<MergeRewardItem> GetCurrentTypeReward(ChessBoradRewardType kind) const;
  /// Unused by this game.
  OrderedMap<ChessBoradRewardType, std::vector<MergeRewardItem>> GetCurrentLevelRewards() const;

  /// Returns the fraction of filled cells from 0 to 1, rounded to whole percents.
  float GetCurrentProgress() const;
  /// Returns whether all cells of the round are filled.
  bool IsWin() const;
  /// Returns whether all cells of the last round are filled.
  bool IsFinish() const { return CurrentLevel > 2 && IsWin(); }
  /// Returns whether all rewards of the round are claimed.
  bool IsCanGotoNextLevel() const;
  /// Replaces the card by that of the next round. Returns false if there is no further round.
  bool PushNextMapInfo();

  // --- Changes that are saved at once ---------------------------------------------------------

  void SetInitState(bool begun);
  /// Marks all rewards of the round as not claimed. Unused by this game.
  void SetInitRewardsState();
  /// Removes the player's card and its progress.
  void ClearData();
  // The next five functions only mark a reward as claimed. `Claim` also grants it.
  void AddVerRewardList(int32_t row);
  void AddCroRewardList(int32_t column);
  void AddDia1Reward();
  void AddDia2Reward();
  void AddAllReward();
  void SaveData() const;
  void LoadData();

  // --- In the cloud; ChessboardManager.Cloud.cpp. Unused while the event is switched off. ---------

  Json GetSaveDataToFirestore() const;
  /// Replaces the card by the one from the cloud.
  void SetSaveDataFromFirestore(const Json& record);
  // The next two functions convert cells to the list in the cloud record, and back.
  static Json ListInvertDic(const std::vector<CellRef>& cells);
  static std::vector<CellRef> DicInvertList(const Json& cells);

 private:
  const ChessboardRewardConfig* RoundRewards() const;
  /// Returns the pools from which the cells of the round draw their items.
  static std::vector<std::shared_ptr<const MergeRewardItemPool>> RequireMapRandomList(int32_t round);
  /// Returns the cells of a new card for the round; empty if the tables don't define all of them.
  static std::vector<CellRef> RequireMapInfo(int32_t round);
  void BeginCard();
  void GrantReward(ChessBoradRewardType kind) const;
};

}  // namespace tansy
