/*
 * Checks that the piggy bank keeps its state when the game is killed or restarted, pays its gems
 * once and copes with damaged cloud records. The tests set the singleton's fields directly and
 * compare them with the wallet.
 */
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class PiggyBankManagerTest : public GameTest {
 protected:
  static PiggyBankManager& Bank() { return PiggyBankManager::Instance(); }
};

TEST_F(PiggyBankManagerTest, BankFillsUpAndIsEmptiedOnce) {
  EXPECT_EQ(Osprey::SaveData::SaveUtils::GetString("PiggyBankData"),
            R"({"hasBuyPiggyBank":false,"curGemNum":150,"leftMaxGems":300})");
  // Three gems below the limit of 300, so two additions must reach it and stop there.
  Bank().curGemNum = 297;
  Bank().TryAddGemToPiggyBank();
  Bank().TryAddGemToPiggyBank();
  Frame();
  // Only one frame has passed, so the new amount must be saved by then.
  Kill();
  EXPECT_EQ(Bank().curGemNum, 300);
  Bank().BuyPiggyBank();
  Restart();
  EXPECT_TRUE(Bank().hasBuyPiggyBank);
  const int gems = Currencies::Gems();
  for (int times = 0; times < 2; ++times) {
    Bank().TryGetReward();
    Restart();
  }
  EXPECT_EQ(Currencies::Gems(), gems + 300);
  EXPECT_EQ(Bank().curGemNum, 0);
}

TEST_F(PiggyBankManagerTest, CloudRestoresTheBank) {
  Bank().BuyPiggyBank();
  const Json record = Bank().GetSaveDataToFirestore();
  // The values arrive as text. "false" must not count as true, and a number that can't be read
  // must leave the bank at 150 gems.
  Bank().SetSaveDataFromFirestore(
      Json::Object{{"hasBuyPiggyBank", "false"}, {"curGemNum", "a few"}, {"leftMaxGems", "7"}});
  EXPECT_FALSE(Bank().hasBuyPiggyBank);
  EXPECT_EQ(Bank().curGemNum, 150);
  Bank().SetSaveDataFromFirestore(record);
  EXPECT_TRUE(Bank().hasBuyPiggyBank);
  EXPECT_EQ(Bank().leftMaxGems, 300);
  Bank().SetSaveDataFromFirestore(Json::Object{{"curGemNum", "2000000000"}});
  EXPECT_EQ(Bank().curGemNum, 300) << "The number of gems must be limited to what the bank can hold.";
}

}  // namespace
}  // namespace tansy
