/*
 * Plays a bingo card of three rounds from the first tap to the final notice, and restores it from
 * its cloud record. The tables are made up here and handed to the game on a restart, but the card
 * stays closed until Wake reads them. Filling cells and claiming lines changes the shared
 * ChessboardManager, the currencies and the saved text, and the tests compare these with sums
 * worked out from the tables. Several restarts in between check that progress survives, even while
 * the tables are absent.
 */
#include <gmock/gmock.h>

#include "game/events/SleepingEventsTest.h"
#include "game/events/bingo/ChessboardManager.h"
#include "game/events/bingo/ChessboardPondConfig.h"
#include "game/events/bingo/UIPanel_Bingo.h"
#include "game/events/bingo/UIPanel_ConfirmToExchange.h"
#include "game/events/bingo/UIPanel_ShowChessGameAllFinished.h"
#include "game/events/bingo/UI_BingoItem.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Line = ChessBoradRewardType;

constexpr int32_t Rounds = 3;

/// Returns the tables for cards of all rounds, with and without a battle pass. The second and third round
/// cost 20 gems.
std::string Tables() {
  Json cells = Json::Object(), lines = Json::Object();
  // Each kind of line pays a different amount, so the sum reveals a missing or doubled reward. A
  // full card pays 5 * 1 + 5 * 10 + 100 + 200 = 355 coins, and 5 gems for the whole card.
  const std::pair<const char*, const char*> rewards[] = {
      {"single", "energy,1"},     {"cross", "coins,1"},       {"vertical", "coins,10"},
      {"diagonal1", "coins,100"}, {"diagonal2", "coins,200"}, {"all", "gems,5"}};
  for (const char* const variant : {"batterpass", "general"})
    for (int32_t round = 1; round <= Rounds; ++round) {
      const std::string name = std::to_string(round);
      // A card has 5 * 5 cells. Their keys look like "general2_7", those of the lines like
      // "general2cross".
      for (int i = 0; i < 25; ++i)
        cells.Set(variant + name + "_" + std::to_string(i),
                  Json::Object{{"Type", variant}, {"Round", name}, {"LocationPond", "Loot_ConA_4"}});
      for (const auto& [line, reward] : rewards)
        lines.Set(variant + name + line, Json::Object{{"Type", variant},
                                                      {"Round", name},
                                                      {"SquareType", line},
                                                      {"SquareReward", reward},
                                                      {"ActiveTime", "86400"},
                                                      {"RoundCost", "20"}});
    }
  return R"({"ActivityCount": [{"ActivityType": "Chessboard", "ID": "2", "Type": "Card", "unlock": "",
    "ActiveOpenTimeMin": "2024-01-01 00:00:00", "ActiveOpenTimeMax": "2099-01-01 00:00:00"}],
    "ChessboardGame": {"Sheet1": )" +
         cells.Text() + R"(}, "ChessboardGameConfig": {"Sheet1": )" + lines.Text() + "}}";
}

class BingoTest : public SleepingEventsTest {
 protected:
  static ChessboardManager& Card() { return ChessboardManager::Instance(); }
  static std::string Saved() { return Osprey::SaveData::SaveUtils::GetString("ChessboardManager"); }
  /// Reads the tables of the bingo card. The game itself never does, because they don't ship yet.
  void Wake() {
    // Both tables must be read before the icon is refreshed, because the refresh decides from them
    // whether the card appears on the map.
    ChessboardPondConfig::Init();
    ChessboardRewardConfig::Init();
    Town().RefreshGiftIcon();
  }
  /// Fills all cells of the card, and claims each reward twice.
  static void PlayRound(UIPanel_Bingo& panel) {
    // Go over a copy, so that the loop doesn't depend on the manager leaving its list alone during
    // the exchanges.
    const std::vector<ChessboardManager::CellRef> cells = Card().CurrentMapInfo;
    for (const auto& cell : cells) {
      Put(cell->needItem.name, cell->needItem.num);
      // This result isn't checked, because in the first round one cell is already filled. The
      // second call must fail in any case.
      Card().ExchangeItem(cell);
      EXPECT_FALSE(Card().ExchangeItem(cell));
    }
    for (int twice = 0; twice < 2; ++twice) {
      for (int32_t i = 0; i < 5; ++i) {
        panel.GetFinishReward(Line::vertical, i);
        panel.GetFinishReward(Line::cross, i);
      }
      panel.GetFinishReward(Line::diagonal1, 0);
      panel.GetFinishReward(Line::diagonal2, 0);
    }
    // Claim the whole card last, because this ends the round and moves the card to the next level.
    // The repeated claim must then not pay for the new round.
    panel.GetFinishReward(Line::all, 0);
    panel.GetFinishReward(Line::all, 0);
  }
};

TEST_F(BingoTest, AllRoundsCanBePlayedAndTheCardIsOffWithoutTables) {
  // Without tables, a refresh must not even start a card, so nothing may be saved.
  Town().RefreshGiftIcon();
  EXPECT_EQ(Saved(), "");
  RestartWith(Tables());
  EXPECT_FALSE(Card().IsOpen());
  Wake();
  EXPECT_TRUE(IsOnMap("BTN_ChessGame"));
  // The 100 gems cover the two later rounds at 20 each. The starting amounts are taken after this
  // gift, so it doesn't count in the sums below.
  Currencies::Add(CurrencyID::Gems, 100, "test", false);
  const int32_t gems = Currencies::Gems(), coins = Currencies::Coins();

  auto panel = Show<UIPanel_Bingo>();
  const auto first = panel->Item_Container->Object().AllInChildren<UI_BingoItem>().at(0);
  EXPECT_EQ(first->ItemState, UI_BingoItem::BingoItemState::Locked);
  panel->btn_free->Clicked.Raise();
  const MergeRewardItem wish = first->chessBoard->needItem;
  EXPECT_TRUE(Card().Needs(wish.name));
  Put(wish.name, wish.num);
  // Count after the wished items were put on the board, so that exactly wish.num must disappear
  // with the exchange.
  const int32_t owned = Board().CountItems(wish.name);
  panel->RefreshChessBoardUI();
  Tap(first->btn_complete->Object());
  Run(1);
  Ref<UIPanel_ConfirmToExchange> question;
  ASSERT_TRUE(UISystem::Instance().TryGetUI("UIPanel_ConfirmToExchange", question));
  Tap(question->btn_confirm->Object());
  Run(2);
  EXPECT_EQ(first->ItemState, UI_BingoItem::BingoItemState::Finished);
  EXPECT_EQ(Board().CountItems(wish.name), owned - wish.num);

  EXPECT_TRUE(first->effectGo);
  PlayRound(*panel);
  // The check mark goes away with the next frame, not during the claim itself.
  Frame();
  EXPECT_FALSE(first->effectGo) << "The check mark of the previous card is still there.";
  EXPECT_EQ(Card().CurrentLevel, 2);
  EXPECT_EQ(Currencies::Coins() - coins, 355);
  EXPECT_TRUE(Card().BeginRound());
  // The first card paid 5 gems, and beginning the second round has cost 20.
  EXPECT_EQ(Currencies::Gems() - gems, 5 - 20);
  const std::string paid = Saved();

  // The dress-up event has its own variant of the tables, which is missing here.
  DressUpActiveManager& dressUp = DressUpActiveManager::Instance();
  dressUp.IsPreTaskComplete = true;
  dressUp.EndEXchangeTime = DateTime::Max;
  EXPECT_TRUE(Card().IsOpen()) << "The first task of the dress-up event has closed a paid card.";
  // This must leave the paid card as it is, although the dress-up event now counts as running.
  Card().CheckInitChessData();
  EXPECT_EQ(Saved(), paid);

  RestartWithout();
  Town().RefreshGiftIcon();
  EXPECT_FALSE(IsOnMap("BTN_ChessGame"));
  // The cells of the card are still loaded, but without tables none of their items may count as
  // needed.
  EXPECT_FALSE(Card().Needs(Card().CurrentMapInfo.front()->needItem.name));
  RestartWith(Tables());
  Town().RefreshGiftIcon();
  EXPECT_EQ(Saved(), paid);
  Wake();

  panel = Show<UIPanel_Bingo>();
  // The second round was begun and paid before the restart, so it can be played without another
  // BeginRound.
  PlayRound(*panel);
  EXPECT_TRUE(Card().BeginRound());
  PlayRound(*panel);
  EXPECT_EQ(Currencies::Coins() - coins, 3 * 355);
  // Three full cards pay 15 gems and two begun rounds cost 40, which leaves 25 less than at the
  // start.
  EXPECT_EQ(Currencies::Gems() - gems, 3 * 5 - 2 * 20);
  EXPECT_FALSE(Card().IsOpen());
  // After the last card, a panel says that all rounds of bingo are finished. It is queued after the popups
  // with the rewards, so close these popups until it appears.
  const auto isOver = [] {
    Ref<UIPanel_ShowChessGameAllFinished> notice;
    return UISystem::Instance().TryGetUI("UIPanel_ShowChessGameAllFinished", notice);
  };
  // The limit ends the loop if the notice never comes. The check after the loop then fails.
  for (int closed = 0; closed < 200 && !isOver(); ++closed) {
    UISystem::Instance().ExitUI();
    Run(0.5f);
  }
  EXPECT_TRUE(isOver());
  Town().RefreshGiftIcon();
  EXPECT_EQ(Card().CurrentLevel, 1) << "A new card must start, because the bingo activity still runs.";
  EXPECT_TRUE(Card().IsOpen());
}

TEST_F(BingoTest, CardIsRestoredFromItsCloudRecord) {
  RestartWith(Tables());
  // Take this record before the tables are read, so that it describes a player without a card.
  const Json without = Card().GetSaveDataToFirestore();
  Wake();
  Card().BeginRound();
  const Json begun = Card().GetSaveDataToFirestore();
  // Claim a line after the record was taken. Restoring the record must undo it, so the list has to
  // be replaced and not merged.
  Card().AddVerRewardList(0);
  Card().SetSaveDataFromFirestore(begun);
  EXPECT_EQ(Card().CurrentMapInfo.size(), 25);
  EXPECT_TRUE(Card().isInit && Card().IsOpen());
  EXPECT_THAT(Card().VerList, ::testing::IsEmpty());
  // A record without a card must also remove the local one, including what is saved on the device.
  Card().SetSaveDataFromFirestore(without);
  EXPECT_FALSE(Card().IsOpen());
  EXPECT_EQ(Saved(), "");
}

}  // namespace
}  // namespace tansy
