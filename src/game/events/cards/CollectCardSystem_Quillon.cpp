#include "game/events/cards/CollectCardSystem_Quillon.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/AtNewLevel.h"
#include "game/board/player/PlayerData.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/economy/packs/PackGrant.h"
#include "game/events/cards/UIPanelData_ChooseNow.h"
#include "game/events/cards/UIPanel_CardTipData.h"
#include "game/events/cards/UIPanel_CollectCardData.h"
#include "game/events/cards/UIPanel_CompleteCardGroupData.h"
#include "game/events/cards/UIPanel_FixChooseData.h"
#include "game/events/cards/UIPanel_JokerCardChooseData.h"
#include "game/events/cards/album/UIPanel_CardGroup.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/tables/GameConfig.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Cards = CollectCardSystem;

namespace {

const AtNewLevel SeasonOfLevel({.turn = 20, .take = [](int32_t level) {
                                  CollectCardSystem_Quillon::Instance().levelUpAction.Raise(level);
                                }});

std::string TableText(const char* name) {
  return CustomJSON::Serialize(GameConfig::Instance()->GetConfig(name), false);
}

/// Returns the asset key of a sprite. The sprite is either an asset of its own or part of the cards' atlas.
std::string SpriteKey(const std::string& sprite) {
  const std::string inAtlas = "Atlas_CollectCard[" + sprite + "]";
  const AssetSystem& assets = AssetSystem::Instance();
  return !assets.ContainsKey(sprite) && assets.ContainsKey(inAtlas) ? inAtlas : sprite;
}

void Give(const Cards::RewardPackContainer& packs, bool showPopup) {
  const std::vector<MergeRewardItem> rewards = AllRewardsOf(packs);
  const Ref<GameManager> game = GameManager::Instance();
  if (showPopup) return game->Give({rewards, "collectcard", RewardShow::Flight});
  for (const MergeRewardItem& reward : rewards) game->Give({{reward}, "collectcard", RewardShow::Flight});
}

void ShowTip(const std::string& term, Vec3 position) {
  TextTipSystem::Instance().ShowTip(position, Texts::Get(term));
}

bool IsOpen() { return Cards::Instance().collectActivityState == ActivityModuleState::Success; }

void RedrawAlbum() {
  Ref<UIPanel_CardGroup> album;
  if (UISystem::Instance().TryGetUI(Cards::UIPanel_CardGroup, album)) album->RefreshPanel();
}

void RedrawRewardBox() {
  const Ref<MergeController> board = *MergeController::CurrentController;
  if (!board) return;
  board->RefreshRewardBox();
  board->RefreshTaskTween();
}

/// Called when a season opens or closes. Refreshes the reward box, and hides the panels of the collection if
/// no season is open.
void FollowSeason() {
  // Refresh the reward box, because it only shows packs and jokers while a season is open.
  RedrawRewardBox();
  if (IsOpen()) return;
  for (const char* const panel :
       {Cards::UIPanel_CardGroup, Cards::UIPanel_CollectCard, Cards::UIPanel_CardTip,
        Cards::UIPanel_GetjokerCard, Cards::UIPanel_ChooseNow, Cards::UIPanel_JokerCardChoose,
        Cards::UIPanel_FixChoose, Cards::UIPanel_CollectCardGuide, Cards::UIPanel_OpenCardPakage,
        Cards::UIPanel_CompleteCardGroup, Cards::UIPanel_CompleteTotal})
    UISystem::Instance().HideUI(panel);
}

/// Opens a panel with a new `Request` whenever the event is raised. The event's arguments are passed to the
/// constructor of `Request`.
template <class Request, class... Arguments>
void Opens(const char* event) {
  EventManager::RegisterEvent<Arguments...>(
      event, {&Cards::Instance(), [](const Arguments&... arguments) {
                UISystem::Instance().ShowUI(std::make_shared<Request>(arguments...));
              }});
}

std::shared_ptr<UIPanelDataBase> RequestFor(const char* panel) {
  return std::make_shared<UIPanelDataBase>(panel, UIShowLayer::TopPopup);
}

void OpensPlain(const char* event, const char* panel) {
  EventManager::RegisterEvent<>(
      event, {&Cards::Instance(), [panel] { UISystem::Instance().ShowUI(RequestFor(panel)); }});
}

/// Whether the reward of a complete group is being offered.
bool IsGroupOffered() {
  return std::ranges::any_of(Cards::Instance().cardGroupDic, [](const auto& group) {
    return UISystem::Instance().HasRequest(UIPanel_CompleteCardGroupData(group.first).UIUniqueID());
  });
}

/// Offers a reward. Its panel opens at once, or as soon as no other panel is open if `waits` is true. Does
/// nothing if the reward is already being offered.
void Offer(const std::shared_ptr<UIPanelDataBase>& request, bool waits) {
  UISystem& panels = UISystem::Instance();
  if (!IsOpen() || panels.HasRequest(request->UIUniqueID())) return;
  if (waits)
    panels.AddToWaitShowList(request);
  else
    panels.ShowUI(request);
}

}  // namespace

void CollectCardSystem_Quillon::InitCollectCardSystem() {
  if (!std::exchange(hasInitSystem, true)) {
    cardJson = TableText("CollectCards");
    pondJson = TableText("Lootable_CollectCards");
    ListenToPanels();
    levelUpAction.Add(this, &CollectCardSystem_Quillon::CheckOpen);
    Cards::Instance().StateChanged.Add(FollowSeason);
  }
  isOpening_ = true;
  Cards::Instance().InitSystem(
      GameManager::Instance()->playerData->CurrentExpLevel, cardJson, pondJson,
      [](const std::string& term) { return Texts::Get(term); }, SpriteKey, Give, RedrawAlbum,
      [] { RewardBoxManager::Instance().ChearCollectCardItemOnChangeSeason(); }, ShowTip);
  isOpening_ = false;
}

void CollectCardSystem_Quillon::ListenToPanels() {
  EventManager::RegisterEvent<std::string>(
      Cards::Event_HideUI, {this, [](const std::string& panel) { UISystem::Instance().HideUI(panel); }});
  OpensPlain(Cards::Event_OpenCardGroupPanel, Cards::UIPanel_CardGroup);
  OpensPlain(Cards::Event_OpenGuidePanel, Cards::UIPanel_CollectCardGuide);
  Opens<UIPanel_CollectCardData, std::string>(Cards::Event_OpenCollectCardPanel);
  Opens<UIPanel_CardTipData, std::string>(Cards::Event_OpenCardInfoPanel);
  Opens<UIPanelData_ChooseNow, std::string>(Cards::Event_IsChooseNow);
  Opens<UIPanel_JokerCardChooseData, std::string>(Cards::Event_OpenJokerCardChoose);
  Opens<UIPanel_FixChooseData, bool, std::string, bool>(Cards::Event_OpenConfirmChoose);
  // If a pack completes two groups, the second panel waits for the first.
  const auto offerGroup = [this](const std::string& group) {
    Offer(std::make_shared<UIPanel_CompleteCardGroupData>(group), isOpening_ || IsGroupOffered());
  };
  const auto offerAlbum = [this] { Offer(RequestFor(Cards::UIPanel_CompleteTotal), isOpening_); };
  EventManager::RegisterEvent<std::string>(Cards::Event_OpenCompelteGroup, {this, offerGroup});
  EventManager::RegisterEvent<>(Cards::Event_OpenCompelteTotal, {this, offerAlbum});
}

void CollectCardSystem_Quillon::CheckOpen(int32_t curLevel) {
  const Cards& cards = Cards::Instance();
  if (curLevel >= cards.startLevel && cards.collectActivityState != ActivityModuleState::Success)
    InitCollectCardSystem();
}

bool CollectCardSystem_Quillon::IsCollectCardItem(const std::string& itemName) {
  const auto item = MergeItemDefinition::Find(itemName);
  return item && item->CategoryType == MergeItemCategoryType::cardpack;
}

}  // namespace tansy
