#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/user/UserModel.h"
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
  Bank().curGemNum = 297;
  Bank().TryAddGemToPiggyBank();
  Bank().TryAddGemToPiggyBank();
  Frame();
  Kill();
  EXPECT_EQ(Bank().curGemNum, 300);
  Bank().BuyPiggyBank();
  Restart();
  EXPECT_TRUE(Bank().hasBuyPiggyBank);
  const int gems = Currencies::Gems();
  Bank().TryGetReward();
  Bank().TryGetReward();
  EXPECT_EQ(Currencies::Gems(), gems + 300);
  EXPECT_EQ(Bank().curGemNum, 0);
}

TEST_F(PiggyBankManagerTest, CloudRestoresTheBank) {
  Bank().BuyPiggyBank();
  const Json record = Bank().GetSaveDataToFirestore();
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

TEST_F(PiggyBankManagerTest, EmptyBankIsHiddenWhenNothingCanFillIt) {
  Bank().curGemNum = 0;
  const auto isShown = [this] {
    Run(1.1f);
    return Object("BTN_PiggyBank")->ActiveInScene();
  };
  EXPECT_TRUE(isShown());
  for (const auto& [id, looks] : SkinConfig::Current().items)
    for (const SkinConfig::ItemRef& look : looks)
      GameManager::Instance()->User->GetSkinStatus(id)->GotSkin(look->index, TrackGotSource::Edit, false);
  EXPECT_FALSE(isShown());
  Bank().TryAddGemToPiggyBank();
  EXPECT_TRUE(isShown());
}

}  // namespace
}  // namespace tansy
