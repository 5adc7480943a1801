// Connects the board with the features: sets the handlers that the board calls, and adds listeners to its
// events.

#include "game/shell/manager/GameLoader.h"

#include <memory>
#include <utility>

#include "game/board/AroundBoard.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/events/cards/UIPanelData_GetjokerCard.h"
#include "game/events/cards/UIPanel_OpenCardPakageData.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/goals/daily/UI_NewDailyTask.h"
#include "game/profile/achievements/ArchievementManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/tasks/TaskNeeds.h"

namespace tansy {

namespace {

// Each handler asks `BattlePassSystem` when the board calls it, so the answer follows the current
// state of the pass.
void ConnectPass(AroundBoard& board) {
  board.hasGoldPass = [] { return BattlePassSystem::Instance().IsGoldVIP(); };
  board.isPassOpen = [] { return BattlePassSystem::Instance().IsOpen(); };
  board.passEnd = [] { return BattlePassSystem::Instance().TryGetCurrentMonthFinishDate(); };
  board.sellGoldPass = [] { BattlePassSystem::Instance().OpenBPVipBuyPanel(); };
}

// Returns true if the album takes charge of `thing`. On false, nothing is added or shown, and
// `taken` isn't called.
bool TakeIntoAlbum(const std::string& thing, std::function<void()> taken) {
  CollectCardSystem& album = CollectCardSystem::Instance();
  if (album.cardPackageDic.Has(thing)) {
    // `taken` moves into the panel's data, so it isn't called here and mustn't be used after this
    // line.
    UISystem::Instance().ShowUI(std::make_shared<UIPanel_OpenCardPakageData>(thing, std::move(taken)));
    return true;
  }
  if (!album.IsGoldJokeyCard(thing) && !album.IsJokeyCard(thing)) return false;
  album.AddCardByNameAndCount(thing, 1);
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_GetjokerCard>(thing));
  // The card is already in the album, so report it now instead of waiting for the panel. `taken`
  // must hold a function, since calling an empty one throws.
  taken();
  return true;
}

void ConnectAlbum(AroundBoard& board) {
  board.isForAlbum = CollectCardSystem_Quillon::IsCollectCardItem;
  // Uses the same lookup as the first branch of `TakeIntoAlbum`, so a thing is a parcel exactly if
  // taking it opens the pack panel.
  board.isParcel = [](const std::string& thing) {
    return CollectCardSystem::Instance().cardPackageDic.Has(thing);
  };
  board.isAlbumOpen = [] {
    return CollectCardSystem::Instance().collectActivityState == ActivityModuleState::Success;
  };
  board.takeIntoAlbum = TakeIntoAlbum;
}

// Returns null if the daily tasks are closed or the card can't be created, so callers must expect
// a missing card.
Ref<SceneObject> MakeGoalsCard(const Ref<Node>& strip) {
  if (!NewDailyTaskSystem::Instance().IsDailyTaskOpen) return {};
  const Ref<SceneObject> card = AssetSystem::Instance().Instantiate(Consts::UI_NewDailyTask, strip);
  if (card) card->Get<UI_NewDailyTask>()->InitItem();
  return card;
}

// Unlike the handlers, which are replaced on assignment, these listeners add up. Connecting the
// board twice would report each event twice.
void ConnectAchievements(AroundBoard& board) {
  board.bubbleOpened.Add([] { ArchievementManager::Instance().TryUpdateUnlockBubbleArchievement(1); });
  board.cooldownEnded.Add([] { ArchievementManager::Instance().TryUpdateSpeedChargeDataArchievement(1); });
  board.bagGrew.Add([] { ArchievementManager::Instance().TryUpdateWarehouseDataArchievement(1); });
}

}  // namespace

// Runs before `RefreshGameData` initialises the shop and the battle pass. That works because the
// handlers fetch each system only when they are called, so don't read a feature's state here.
void GameLoader::ConnectBoard() {
  AroundBoard& board = *Around;
  board.canBuild = CanCompleteAny;
  board.canBuildFirst = CanCompleteFirst;
  board.isSold = [](const std::string& thing) {
    return ShopSystem::Instance().IsItemInMainLineTaskItemShop(thing);
  };
  board.hasFirstOffer = [] { return GiftPackageManager::Instance().IsPushingNovice(); };
  board.isPortalOpen = [] { return DressUpActiveManager::Instance().IsActive; };
  board.enterPortal = [] { DressUpActiveManager::Instance().EnterActiveMergePage(); };
  board.makeGoalsCard = MakeGoalsCard;
  ConnectPass(board);
  ConnectAlbum(board);
  ConnectAchievements(board);
}

}  // namespace tansy
