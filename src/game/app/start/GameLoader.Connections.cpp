// What the features do about what happens below them. The panels, the wallet and the mails
// know none of them: they say what has happened, and here stands who hears it.

#include "game/shell/manager/GameLoader.h"

#include "game/board/view/UIPanel_Merge.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/shop/UI_InternalShop.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/map/skins/SkinCustomizePanel.h"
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

bool IsScreenNeeded() {
  const Ref<CutsceneManager> story = CutsceneManager::Current();
  const Ref<EventCutsceneTrigger> events = EventCutsceneTrigger::Current();
  const Ref<GameManager> game = GameManager::Instance();
  const Ref<UIPanel_LevelSelect> town = game ? game->uIPanel_LevelSelect : nullptr;
  const Ref<SkinCustomizePanel> looks = SkinCustomizePanel::Current();
  // The camera is on its way to a task or a new area, which is about to be presented.
  const bool isLed = town && town->PanelShieldInput && town->PanelShieldInput->ActiveInScene();
  // A panel would cover what a lesson points at, and the thing whose look is being chosen.
  return TutorialManager::IsGuiding() || (story && story->IsPlaying) ||
         // `IsPlaying` is false as soon as any scene ends, such as a talk between two people in town.
         MapManager::IsBlocked() || (events && events->IsNext()) || (game && game->AreRewardsFlying()) ||
         (town && town->IsDecorating()) || isLed || (looks && looks->IsShow());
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
  // The top bar leads to the shop itself.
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

/// A gift that turns up by itself waits until it is known which town the player goes on with, and doesn't
/// interrupt him.
bool CanGiveMailGift(MailGifts::Awaited awaited) {
  if (*CloudSystem::isStartResetData) return false;
  return awaited == MailGifts::Awaited::Yes ||
         (FirebaseSystem::Instance().IsCloudDataChecked() && UISystem::Instance().IsScreenFree());
}

void GiveMailGift(const MailGifts::Gift& gift) {
  const std::vector<MergeRewardItem> rewards = AllRewardsOf(gift);
  if (rewards.empty()) return;
  GameManager::Instance()->Give({.rewards = rewards, .show = RewardShow::Popup});
  // The mail is gone for every phone of the player, so its gift has to be there for all of them, too.
  GameManager::Instance()->SavePlayerDataAndUploadCloud(true);
}

}  // namespace

void GameLoader::ConnectFeatures() {
  ConnectPanels();
  ConnectWallet();
  ConnectBoard();
  SkinCustomizePanel::LookBought->Add([] { PiggyBankManager::Instance().TryAddGemToPiggyBank(); });
  PhoneGames::Connect();
  *MailGifts::CanGive = CanGiveMailGift;
  *MailGifts::Give = GiveMailGift;
}

}  // namespace tansy
