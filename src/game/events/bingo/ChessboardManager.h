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

/// A cell of the bingo card, and the item that fills it.
struct ChessBoardData {
  MergeRewardItem needItem;
  bool IsRewarad = false;
  MEMBERS(ChessBoardData, needItem, IsRewarad)
};

/// Whether the reward of a line can be taken, is still to be earned, or was taken.
enum class ChessRewardState : int32_t { Complete, NotComplete, Finished };

/// The bingo card as it is saved.
struct SaveChessboardDefinition {
  /// The round, from 1 to 3.
  int32_t CurrentLevel = 1;
  /// The player has begun the round.
  bool isInit = false;
  /// Row by row, from the upper left.
  std::vector<std::shared_ptr<ChessBoardData>> CurrentMapInfo;
  DateTime ChessBoardEndTime;
  /// The rows and columns, diagonals and whole cards that have paid.
  std::vector<int32_t> VerList, CroList;
  bool Dia1 = false, Dia2 = false, AllReward = false;
  MEMBERS(SaveChessboardDefinition, CurrentLevel, (isInit, As("_isInit")), CurrentMapInfo, ChessBoardEndTime,
          (VerList, As("verList")), (CroList, As("croList")), (Dia1, As("dia1")), (Dia2, As("dia2")),
          (AllReward, As("allReward")))
};

/// The bingo card: 5 by 5 wishes for things of the board, on which every full line pays. Three rounds
/// follow one another, the later ones for gems, until the time of the card is over.
///
/// The card of a round whose tables are missing is closed, and stays as it was saved.
class ChessboardManager : public Singleton<ChessboardManager>, public SaveChessboardDefinition {
 public:
  static constexpr const char* Save_Key = "ChessboardManager";
  static constexpr int32_t maxVerList = 5, maxCroList = 5;
  using CellRef = std::shared_ptr<ChessBoardData>;

  /// Takes up the saved card. Once the tables are read.
  void ManagerInit() { LoadData(); }
  /// Draws a new card when one of the activities brings it.
  void CheckInitChessData();
  bool IsOpen() const;
  /// Whether a cell that is still open waits for the item.
  bool Needs(const std::string& templateName) const;

  // --- Playing --------------------------------------------------------------------------------

  /// For gems from the second round on. False when they are missing.
  bool BeginRound();
  int32_t GetRoundCost() const;
  /// Takes the items from the board and pays for them. False when the cell isn't waiting for them, or they
  /// aren't there.
  bool ExchangeItem(const CellRef& cell);
  /// What the line has come to. `index` is the number of the row or column.
  ChessRewardState StateOf(ChessBoradRewardType line, int32_t index = 0) const;
  /// False for a line that is not full, or has paid.
  bool Claim(ChessBoradRewardType line, int32_t index = 0);
  std::vector<MergeRewardItem> GetCurrentTypeReward(ChessBoradRewardType kind) const;
  OrderedMap<ChessBoradRewardType, std::vector<MergeRewardItem>> GetCurrentLevelRewards() const;

  /// The share of the cells that are filled, in whole percents.
  float GetCurrentProgress() const;
  bool IsWin() const;
  bool IsFinish() const { return CurrentLevel > 2 && IsWin(); }
  /// All that the card can pay was taken.
  bool IsCanGotoNextLevel() const;
  /// The card of the next round, in one step with the end of this one. False when there is none.
  bool PushNextMapInfo();

  // --- Changes that are saved at once ---------------------------------------------------------

  void SetInitState(bool begun);
  void SetInitRewardsState();
  /// Closes the card.
  void ClearData();
  void AddVerRewardList(int32_t row);
  void AddCroRewardList(int32_t column);
  void AddDia1Reward();
  void AddDia2Reward();
  void AddAllReward();
  void SaveData() const;
  void LoadData();

  // --- In the cloud; ChessboardManager.Cloud.cpp ----------------------------------------------

  Json GetSaveDataToFirestore() const;
  /// The cloud's card in place of the one here.
  void SetSaveDataFromFirestore(const Json& record);
  static Json ListInvertDic(const std::vector<CellRef>& cells);
  static std::vector<CellRef> DicInvertList(const Json& cells);

 private:
  /// The card before this one.
  static constexpr const char* BeforeKey = "ChessboardManager_Before";

  const ChessboardRewardConfig* RoundRewards() const;
  /// What each cell of the round may ask for.
  static std::vector<std::shared_ptr<const MergeRewardItemPool>> RequireMapRandomList(int32_t round);
  /// A new card for the round; empty when the tables have no full one.
  static std::vector<CellRef> RequireMapInfo(int32_t round);
  /// A clock that is far ahead ends a card and begins the next. Once it is right again, the one whose time
  /// it is goes on.
  void TakeBackCard();
  void BeginCard();
  void Pay(ChessBoradRewardType kind) const;
};

}  // namespace tansy
