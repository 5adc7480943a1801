#include <gmock/gmock.h>

#include "base/Random.h"
#include "engine/play/Eye.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/Contradictions.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using ::testing::UnorderedElementsAre;

const std::string Board = MergeLevelManager::MapName_Main;

/// The button that the player taps in each panel to continue.
const char* const Buttons[] = {
    "UIPanel_Merge/btn_spawn",
    "UIPanel_OpenCardPakage/btn_TapToOpen",
    "UIPanel_OpenCardPakage/btn_TapToClaim",
    "UIPanel_GetjokerCard/btn_TapToChoose",
    "UIPanel_ChooseNow/btn_Confirm",
    "UIPanel_JokerCardChoose/Item_ChooseCard",
    "UIPanel_FixChoose/btn_Confirm",
    "UIPanel_CompleteCardGroup/btn_Claim",
    "UIPanel_CompleteTotal/btn_Claim",
};

/// Plays like somebody who taps everything twice and often closes panels early. The game is sometimes killed,
/// as if the phone's battery were empty.
class SeasonTest : public GameTest {
 protected:
  SeasonTest() {
    GameManager::Instance()->playerData->CurrentExpLevel = 8;
    GameManager::Instance()->SavePlayerData_Exp();
    for (const char* const lesson : {"FirstEnterMergePage", "FirstTakeOutItem", "CollectCard"})
      Osprey::SaveData::SaveUtils::SetBool(std::string("Tutorial_") + lesson, true);
    Frame();
    RestartWithoutMessages();
  }

  static CollectCardSystem& Cards() { return CollectCardSystem::Instance(); }
  static std::vector<std::string>& Box() { return RewardBoxManager::Instance().rewardItemDic[Board]; }
  static bool Happens(int percent) { return Random::Int(1, 100) <= percent; }
  /// Does the next step in the panel that is open. Sometimes closes the panel or kills the game instead.
  void PlayOn() {
    if (Happens(3)) return Kill();
    const Ref<Osprey::UI::UIBase> top = UISystem::Instance().TopUI();
    if (!top) return MergeLevelManager::Instance().ShowMergePanelByLevelType(Board);
    const std::string panel = top->Name();
    if (panel != "UIPanel_Merge" && Happens(10)) return UISystem::Instance().HideUI(top);
    for (const std::string button : Buttons)
      if (button.starts_with(panel + "/"))
        if (const auto found = Eye::FindAll(button); !found.empty() && Eye::Sees(*found.front()))
          return TapTwice(*found.front());
  }
  void TapTwice(const SceneObject& object) {
    const Vec2 place = MiddleOf(object);
    Tap(place);
    Tap(place);
  }
};

TEST_F(SeasonTest, PagesAndAlbumPayOnceDuringRandomPlay) {
  Box().clear();
  const int gems = Currencies::Gems();
  // The photos in all packs that the player was given, and the jokers, each of which can be exchanged for a
  // photo.
  size_t given = 0, steps = 0;
  for (; !Cards().hasClaimFinalReward && steps < 4000; ++steps) {
    if (steps % 12 == 0 && std::ranges::none_of(Box(), CollectCardSystem_Quillon::IsCollectCardItem)) {
      const auto& [name, pack] = Cards().cardPackageDic.EntryAt(static_cast<size_t>(Random::Index(5)));
      const bool isCamera = Happens(25);
      RewardBoxManager::Instance().AddRewardItem(Board, {isCamera ? "Joker_GoldenCard" : name, 1, ""}, true);
      given += isCamera ? 1 : static_cast<size_t>(pack->createCount);
      Frame();
    }
    PlayOn();
    for (int i = 0; i < 3; ++i) Engine::Step(0.25f);
    if (steps % 40 == 0) {
      ASSERT_THAT(FindContradictions(), ::testing::IsEmpty()) << steps;
    }
  }
  Kill();
  ASSERT_TRUE(Cards().hasClaimFinalReward);
  std::vector<std::string> rewards;
  const auto note = [&rewards](const std::string& name) {
    if (name.starts_with("ToolBox") || name == "Joker") rewards.push_back(name);
  };
  for (const auto& [cell, item] : MergeLevelManager::Instance().totalMapDataDict.At(Board)->itemDataDict)
    note(item->PrefabName);
  for (const std::string& name : Box()) {
    note(name);
    // Packs and jokers that are still in the reward box have not added photos to the album yet.
    if (const CardRef* const pack = Cards().cardPackageDic.Find(name))
      given -= static_cast<size_t>((*pack)->createCount);
    else if (Cards().IsGoldJokeyCard(name))
      --given;
  }
  EXPECT_THAT(rewards, UnorderedElementsAre("ToolBox_2", "Joker", "ToolBox_3", "ToolBox_3"));
  size_t owned = Cards().JokeyCardList.size();
  for (const auto& [card, count] : Cards().saveCardDic) owned += static_cast<size_t>(count);
  EXPECT_EQ(owned, given);
  EXPECT_EQ(Currencies::Gems(), gems + 10 + 15 + 50);
}

}  // namespace
}  // namespace tansy
