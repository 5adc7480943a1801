/*
 * Opens the panels that sell packs and measures whether their rewards fit on the card. The table
 * Offers pairs each panel with a function that writes given rewards straight into the system
 * behind it, which must happen before the panel is shown. For each panel the test tries several
 * numbers of rewards, collects the rectangles of the visible cells as Box objects, and compares
 * them with the card and with each other.
 */
#include "base/Format.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/packs/RewardGrid.h"
#include "game/economy/shop/ShopSystem.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;
using Rewards = std::vector<MergeRewardItem>;

// The ID is a template parameter so that each instance has the plain signature that the table
// Offers stores.
template <int32_t Id>
void OfferPack(const Rewards& rewards) {
  // Works on a copy of the definition, so everything but the rewards keeps its value from the
  // table.
  GiftPackageDefinition pack = *GiftPackageDefinition::Find(Id);
  // The first reward goes into its own list and the others into the second one. `rewards` must
  // therefore not be empty; with a single reward the second list is empty.
  pack.CoinOrGemRewardList = {rewards.front()};
  pack.ItemRewardList = Rewards(rewards.begin() + 1, rewards.end());
  GiftPackageDefinition::GiftDefinitionsDict->Set(Id, std::make_shared<GiftPackageDefinition>(pack));
  GiftPackageManager::Instance().GiftIndexList = {Id};
  GiftPackageManager::Instance().PushGiftEndTime = TimerSystem::UtcNow().AddDays(1);
}

void OfferPushed(const Rewards& rewards) {
  PushGiftManager& gifts = PushGiftManager::Instance();
  gifts.curPushGift = {
      .endTime = TimerSystem::ServerUtcNow().AddDays(1), .saveId = "Much", .rewardList = rewards};
  gifts.hasGift = true;
}

void OfferThree(const Rewards& rewards) {
  CombinatieGiftManager& gifts = CombinatieGiftManager::Instance();
  const DateTime now = TimerSystem::ServerUtcNow();
  // The values are given by position, so their order must match the order of the fields. The
  // second of the three packs gets just one reward.
  gifts.curCombinatieGift =
      std::make_shared<CombinatieGiftManager::CombinatieGift>(CombinatieGiftManager::CombinatieGift{
          true, 1, now.AddDays(-1), now.AddDays(1), 7, rewards, {rewards.front()}, rewards});
  gifts.InitPayInfo();
}

void OfferTwo(const Rewards& rewards) {
  OneAndOneGiftPack& offer = OneAndOneGiftPack::Instance();
  const DateTime now = TimerSystem::ServerUtcNow();
  offer.giftConfigList = {{.isOpen = true,
                           .startTime = now.AddDays(-1),
                           .endTime = now.AddDays(1),
                           .buyRewards = rewards,
                           .freeRewards = {rewards.front()}}};
  offer.RefreshActivity();
}

void OfferToday(const Rewards& rewards) {
  ShopSystem::Instance().dailyPackageDataList = {PayPackDefinition::Create("Much", rewards)};
}

// The functions share one signature, so the test can treat all panels alike. The path in `gems` is
// relative to the card.
const struct {
  const char* panel;
  void (*offer)(const Rewards&);
  /// The path of the object that must contain all rewards.
  const char* card = "MainGroup/Card";
  /// The path of the object that contains the gems; nullptr if they are shown with the other rewards.
  const char* gems = nullptr;
} Offers[] = {{"UIPanel_GourmetPackage", OfferPack<3>, "MainGroup/Card", "Gems"},
              {"UIPanel_NovicePackage", OfferPack<1>},
              {"UIPanel_push1Package", OfferPack<4>},
              {"UIPanel_PushGift", OfferPushed},
              {"UIPanel_CombinatieGift", OfferThree},
              {"UIPanel_OneAddOneGift", OfferTwo},
              {"UI_InternalShop", OfferToday, "UI_Shop_DailyGiftPackage"}};

// An upright rectangle in world coordinates. Corners 0 and 2 are taken as the smallest and the
// largest one, which doesn't hold for a rotated or mirrored object.
struct Box {
  Vec2 min, max;
  float Width() const { return max.x - min.x; }
  explicit Box(const Rect& rect) : min(rect.WorldCorners()[0]), max(rect.WorldCorners()[2]) {}
  // Edges may coincide, so a cell that ends exactly at the border of the card still fits.
  bool Holds(const Box& other) const {
    return min.x <= other.min.x && min.y <= other.min.y && other.max.x <= max.x && other.max.y <= max.y;
  }
  // Cells that only share an edge don't count as touching: for 0 to 10 and 10 to 20, the check 10
  // < 10 fails.
  bool Touches(const Box& other) const {
    return min.x < other.max.x && other.min.x < max.x && min.y < other.max.y && other.min.y < max.y;
  }
};

class RewardGridTest : public GameTest {};

/// The content of a pack can be changed by tables and by the remote configuration. All rewards must be
/// visible on the card, without overlaps.
TEST_F(RewardGridTest, AllRewardsOfAPackAreVisible) {
  constexpr float Readable = 110;
  for (const auto& [name, offer, card, gems] : Offers)
    for (const size_t count : {1, 3, 5, 8}) {
      SCOPED_TRACE(Format("{0} with {1}", name, count));
      Rewards rewards{{"gems", 5}};
      while (rewards.size() < count) rewards.push_back({"coins", 120 + static_cast<int32_t>(rewards.size())});
      offer(rewards);
      UISystem::Instance().ShowUI(name, UIShowLayer::Popup);
      Run(2);
      const Ref<Rect> area = Object(std::string(name) + "/" + card)->GetRect();
      const Box whole(*area);
      std::vector<Box> cells;
      for (const Ref<RewardGrid>& grid : area->Object().AllInChildren<RewardGrid>())
        for (const Ref<Node>& cell : grid->GetNode().Children())
          if (cell->Object().ActiveInScene()) cells.emplace_back(*cell->Object().GetRect());
      if (const Ref<Node> place = gems ? area->FindChild(gems) : nullptr;
          place && place->Object().ActiveInScene())
        cells.emplace_back(*place->Object().GetRect());
      // There may be more cells than `count`, because some offers hold several packs: OfferThree
      // turns 3 rewards into packs of 3, 1 and 3.
      EXPECT_GE(cells.size(), count);
      for (size_t i = 0; i < cells.size(); ++i) {
        EXPECT_TRUE(whole.Holds(cells[i])) << i;
        // Converts the width from world units to the card's own units. A cell that takes a sixth
        // of a card 720 units wide measures 120 and passes.
        EXPECT_GE(cells[i].Width() / whole.Width() * area->Size().x, Readable) << i;
        for (size_t other = 0; other < i; ++other)
          EXPECT_FALSE(cells[i].Touches(cells[other])) << i << ", " << other;
      }
      UISystem::Instance().HideAllUI();
      Run(1);
    }
}

}  // namespace
}  // namespace tansy
