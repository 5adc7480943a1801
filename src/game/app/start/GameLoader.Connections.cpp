// Connects the features with the layers below them. Panels, wallet and mails don't depend on any feature:
// they raise signals and call handlers, which are set here.

#include "game/shell/manager/GameLoader.h"

#include "game/board/view/UIPanel_Merge.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/shop/UI_InternalShop.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/achievements/ArchievementManager.h"
#include "game/profile/achievements/PhoneGames.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/events/EventCutsceneTrigger.h"
#include "game/story/tutorials/TutorialManager.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailGifts.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::Mail::MailGifts;

namespace {

/// Whether a cut scene is playing, such as a talk between two neighbours. While the board covers the town,
/// the town's cut scenes pause.
bool IsCutscenePlaying() {
  const Ref<CutsceneManager> story = CutsceneManager::Current();
  const Ref<MapManager> map = MapManager::Current();
  return story && story->IsPlaying && map && map->Object().ActiveInScene();
}

bool IsScreenNeeded() {
  const Ref<EventCutsceneTrigger> events = EventCutsceneTrigger::Current();
  // Don't show a panel now if it would cover the target of a tutorial, or a cut scene. Also check
  // `IsBlocked`, since `IsPlaying` can be false during a cut scene. This happens when two characters in town
  // finish a talk in the meantime.
  return TutorialManager::IsGuiding() || IsCutscenePlaying() || MapManager::IsBlocked() ||
         (events && events->IsNext());
}

void ConnectPanels() {
  UISystem& panels = UISystem::Instance();
  panels.TryGetUI(Consts::UIPanel_Merge, panels.uiPanel_Merge);
  panels.TryGetUI("UI_TopResource", panels.topResourceManager);

  panels.MapCovered.Add([](bool isCovered) {
    const Ref<GameManager> game = GameManager::Instance();
    const Ref<UIPanel_LevelSelect> screen = game ? game->uIPanel_LevelSelect : nullptr;
    if (!screen) return;
    if (isCovered)
      screen->TweenBtnForward();
    else
      screen->TweenBtnBack();
  });
  panels.TownCovered.Add([](bool isCovered) {
    if (const Ref<MapManager> map = MapManager::Current()) map->Object().SetActive(!isCovered);
  });
  // The buttons of the top bar lead to the shop, so they are disabled while it is open.
  panels.ShopIsOpen.Add(
      [](bool isOpen) { UISystem::Instance().topResourceManager->SetAllBTNActive(!isOpen); });

  panels.IsScreenNeeded = IsScreenNeeded;
  EventManager::RegisterEvent<Ref<Cutscene>, CutsceneStartType>(
      CutsceneManager::CutsceneFinishEvent,
      {&panels, [&panels](const Ref<Cutscene>&, CutsceneStartType) { panels.TryShowWaitShowUI(); }});
  EventManager::RegisterEvent<std::string>(
      TutorialManager::TutorialFinishEvent,
      {&panels, [&panels](const std::string&) { panels.TryShowWaitShowUI(); }});
}

void ConnectWallet() {
  Currencies::Spent->Add(
      [](CurrencyID currency, int amount) { ArchievementManager::Instance().CountSpent(currency, amount); });
  Currencies::Added->Add(
      [](CurrencyID currency, int amount) { ArchievementManager::Instance().CountAdded(currency, amount); });
  Currencies::Missing->Add([](CurrencyID currency) {
    UI_InternalShop::LeadTo(currency == CurrencyID::Coins ? TopResourceType::Coin : TopResourceType::Gem);
  });
  *Currencies::HasPaidPass = [] { return BattlePassSystem::Instance().IsPay(); };
}

/// Whether the gift of a mail can be granted now. No gift is granted during a cloud restore. Apart from that,
/// a gift that the player has just claimed is granted immediately. Other gifts must wait until the screen is
/// free, and until the cloud check has decided which saved game the player continues.
bool CanGiveMailGift(MailGifts::Awaited awaited) {
  if (*CloudSystem::isStartResetData) return false;
  return awaited == MailGifts::Awaited::Yes ||
         (FirebaseSystem::Instance().IsCloudDataChecked() && UISystem::Instance().IsScreenFree());
}

void GiveMailGift(const MailGifts::Gift& gift) {
  const std::vector<MergeRewardItem> rewards = AllRewardsOf(gift);
  if (rewards.empty()) return;
  GameManager::Instance()->Give({.rewards = rewards, .show = RewardShow::Popup});
  // Upload the saved game immediately, so that its copy in the cloud contains the gift, too.
  GameManager::Instance()->SavePlayerDataAndUploadCloud(true);
}

}  // namespace

void GameLoader::ConnectFeatures() {
  ConnectPanels();
  ConnectWallet();
  ConnectBoard();
  PhoneGames::Connect();
  *MailGifts::CanGive = CanGiveMailGift;
  *MailGifts::Give = GiveMailGift;
}

}  // namespace tansy
