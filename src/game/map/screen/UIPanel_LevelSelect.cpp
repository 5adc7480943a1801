#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/promotion/UIPanelData_CrossPromotion.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/OpenedArea.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UIEffect_Reward.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/shell/tools/ExtensionTool.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_LevelSelect)
DERIVED_MEMBERS_OF(UIPanel_LevelSelect, UIPanelBase, settingRedPoint, TopBar, LeftBar, RightBar, BottomBar,
                   BTN_EnterMerge, BTN_Task, BTN_PiggyBank, BTN_HandBook, Btn_IAMCrossPromotion, Btn_Novice,
                   Btn_Gourmet, Btn_DreamBag, Btn_DressUp, BTN_PushGift, Btn_CombinatieGift, Btn_OneAndOne,
                   Btn_CycleGift, BTN_Decorate, BTN_ExitDressup, GO_CompleteNum, PanelShieldInput)

namespace {

std::function<void()> Opens(const std::string& panel, UIShowLayer layer) {
  return [panel, layer] { UISystem::Instance().ShowUI(std::make_shared<UIPanelDataBase>(panel, layer)); };
}

std::string TimeUntil(const DateTime& end) {
  return MyTimer::ReturnTextUntilSecond_MaxShowTwo(end - TimerSystem::ServerUtcNow());
}

}  // namespace

Ref<TopResourceManager> UIPanel_LevelSelect::topResourceManager() const {
  return UISystem::Instance().topResourceManager;
}
Ref<SceneObject> UIPanel_LevelSelect::cutsceneMask() const { return UISystem::Instance().cutsceneMask; }

void UIPanel_LevelSelect::OnBegin() {
  IsAlwaysInHierarchy = true;
  if (UISystem::Instance().chatAndCutScene) UISystem::Instance().chatAndCutScene->SetActive(true);
  AddEntries();
  Join();
  DressupSystem::Instance().CheckDressSuit();
  CheckHaveDress();
  RefreshGiftIcon();
  FindOpenedAreas();
  RefreshCPTask();
  RefreshAllTaskInMap();
  const Ref<GameManager> game = GameManager::Instance();
  if (!game || !game->playerData) return;
  Osprey::KestrelSdk::Instance().UpdateLeaderboard("world_exp_rank", game->playerData->Experience);
  Osprey::KestrelSdk::Instance().SaveUserAttribute("");
}

void UIPanel_LevelSelect::Join() {
  const auto join = [this](const char* group, std::function<void()> refresh) {
    OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(
        Ref<SceneObject>(Object()), {this, [refresh = std::move(refresh)](const std::string&) { refresh(); }},
        group);
  };
  join("CheckNewAreaInMain", [this] { CheckNewAreaInMain(); });
  join("RefreshEvent_LanguageChanged", [this] { RefreshCPTask(); });
  join("RefreshEvent_ResetCheckActivityIcon", [this] { RefreshGiftIcon(); });
  join("UiSelect_CheckHaveDress", [this] { CheckHaveDress(); });
  join("RefreshBankRedPoint", [this] { RegreshAllRedPoint(); });
  join("RefreshCollectionRedPointState", [this] { RefreshCollectionRedPointState(); });
  UIPanel_Merge::onEnterAndRefreshRedPointState->Add(this,
                                                     &UIPanel_LevelSelect::RefreshCollectionRedPointState);
  EventManager::RegisterEvent(EventActionConsts::MapEvent_UpdateLevel, this, &UIPanel_LevelSelect::OnLevelUp);
  EventManager::RegisterEvent(EventActionConsts::MapEvent_RefreshTaskNum, this,
                              &UIPanel_LevelSelect::OnTaskNumChanged);
  const auto coins = [this](int32_t) { RefreshTaskRedPoint(); };
  EventManager::RegisterEvent<int32_t>(EventActionConsts::MapEvent_SpendCoin, {this, coins});
  EventManager::RegisterEvent<int32_t>(EventActionConsts::MapEvent_AddCoin, {this, coins});
}

// --- Buttons ----------------------------------------------------------------------------

void UIPanel_LevelSelect::AddEntries() {
  entries_.Add({BTN_EnterMerge, [] {
                  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
                }});
  entries_.Add({BTN_Task, Opens(Consts::UIPanel_AllTask, UIShowLayer::Popup)});
  entries_.Add({BTN_Decorate, [this] { Decorate(); }});
  entries_.Add({BTN_ExitDressup, [this] { LeaveDecorations(); }});
  entries_.Add({.button = BTN_PiggyBank,
                .tap = Opens("UIPanel_PiggyBank", UIShowLayer::Popup),
                .hasNews = [] { return PiggyBankManager::Instance().curGemNum >= 300; }});
  entries_.Add({.button = BTN_HandBook,
                .tap = Opens(Consts::UIPanel_Collection, UIShowLayer::Popup),
                .isShown = [] { return Assets::Has(Consts::UIPanel_Collection); },
                .hasNews = &UIPanel_LevelSelect::HasCollectionNews});
  AddPromotionEntry();
  AddGiftEntry(
      Btn_Novice, "UIPanel_NovicePackage",
      {GiftPackageType::NovicePackage, GiftPackageType::Novice2Package, GiftPackageType::Novice3Package});
  AddGiftEntry(Btn_DressUp, "UIPanel_DressUpPackage", {GiftPackageType::DressUpPackage});
  AddGiftEntry(Btn_Gourmet, "UIPanel_GourmetPackage", {GiftPackageType::GourmetPackage});
  AddGiftEntry(Btn_DreamBag, "UIPanel_DreamBagPackage", {GiftPackageType::DreamBagPackage});
  entries_.Add({.button = BTN_PushGift,
                .tap = Opens("UIPanel_PushGift", UIShowLayer::TopPopup),
                .isShown = [] { return PushGiftManager::Instance().hasGift; },
                .label = [] { return PushGiftManager::Instance().GetPushGiftLeftTime(); }});
  entries_.Add({.button = Btn_CombinatieGift,
                .tap = Opens("UIPanel_CombinatieGift", UIShowLayer::TopPopup),
                .isShown = [] { return CombinatieGiftManager::Instance().IsOpen(); },
                .label =
                    [] {
                      return MyTimer::ReturnTextUntilSecond_MaxShowTwo(
                          CombinatieGiftManager::Instance().GetLeftTime());
                    }});
  entries_.Add({.button = Btn_OneAndOne,
                .tap = Opens("UIPanel_OneAddOneGift", UIShowLayer::TopPopup),
                .isShown = [] { return OneAndOneGiftPack::Instance().hasPackOpen; },
                .label = [] { return TimeUntil(OneAndOneGiftPack::Instance().endTime); }});
  entries_.Add({.button = Btn_CycleGift,
                .tap = Opens("UIPanel_CycleGift", UIShowLayer::TopPopup),
                .isShown = &UIPanel_LevelSelect::HasCycleGift,
                .label = [] { return TimeUntil(Activity_CycleGift2::Instance().ActivityData.EndDate); }});
}

bool UIPanel_LevelSelect::HasPromotion() {
  const Activity_CrossPromotion& games = Activity_CrossPromotion::Instance();
  return games.InitState() == ActivityModuleState::Success && games.HasPromotion();
}

void UIPanel_LevelSelect::AddPromotionEntry() {
  const auto isShown = [this] {
    if (!HasPromotion()) return false;
    const Activity_CrossPromotion& games = Activity_CrossPromotion::Instance();
    const Ref<Node> icon = Btn_IAMCrossPromotion->GetNode().FindChild("Icon");
    if (!std::exchange(hasLoadingCRIcon, true) && icon)
      Osprey::Common::RemoteTextureSystem::LoadTextureAsync(
          games.GetCrossPromoteIconUrl(games.ActivityData.PackageID),
          [picture = icon->Get<Image>()](std::shared_ptr<Texture> texture) {
            if (picture) picture->SetSprite(ExtensionTool::Texture2DToSprite(std::move(texture)));
          });
    return true;
  };
  const auto label = [] {
    const ActivityData_CrossPromotion& game = Activity_CrossPromotion::Instance().ActivityData;
    return game.Claimed ? " " + Texts::Get("Obj/Chain/EctypeDescribe11")
                        : MyTimer::ReturnTextUntilSecond_MaxShowTwo(game.EndDate - TimerSystem::UtcNow());
  };
  const auto open = [] {
    if (HasPromotion())
      UISystem::Instance().ShowUI(std::make_shared<UIPanelData_CrossPromotion>("", UIShowLayer::Popup));
  };
  entries_.Add({.button = Btn_IAMCrossPromotion, .tap = open, .isShown = isShown, .label = label});
}

void UIPanel_LevelSelect::AddGiftEntry(const Ref<Button>& button, const std::string& panel,
                                       std::vector<GiftPackageType> types) {
  const auto isShown = [types = std::move(types)] {
    const GiftPackageManager& gifts = GiftPackageManager::Instance();
    if (gifts.GiftIndexList.empty() || gifts.TimeLeft() < TimeSpan()) return false;
    const auto* const head = GiftPackageDefinition::GiftDefinitionsDict->Find(gifts.GiftIndexList.front());
    return head && std::ranges::find(types, (*head)->GiftType) != types.end();
  };
  const auto timeLeft = [] {
    return MyTimer::ReturnTextUntilSecond_MaxShowTwo(GiftPackageManager::Instance().TimeLeft());
  };
  entries_.Add(
      {.button = button, .tap = Opens(panel, UIShowLayer::TopPopup), .isShown = isShown, .label = timeLeft});
}

void UIPanel_LevelSelect::RefreshGiftIcon() {
  // A pack whose time is over makes room for the next.
  GiftPackageManager::Instance().GetIsPop();
  entries_.Refresh();
}

bool UIPanel_LevelSelect::HasCollectionNews() {
  return std::ranges::any_of(*MergeItemChain::TotalChainsDict, [](const auto& entry) {
    const MergeItemChain& chain = *entry.second;
    const MergeItemChain::DefinitionRef first = chain.At(1);
    return first && first->NeedJoinCollection() && std::ranges::any_of(chain.Chain, [](const auto& item) {
             return item && item->m_discoveryState() == MergeItemDiscoveryState::Unlock;
           });
  });
}

void UIPanel_LevelSelect::RefreshCollectionRedPointState() {
  entries_.Refresh();
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent(HasCollectionNews() ? "true" : "false",
                                                         "RefreshPropRedPointState");
}

void UIPanel_LevelSelect::OnFrame() {
  TimeCount += Clock::Dt();
  if (TimeCount <= 1) return;
  TimeCount -= 1;
  entries_.Refresh();
}

void UIPanel_LevelSelect::OnLateFrame() {
  if (std::exchange(starsAreOld_, false)) stars_.RefreshRedPoints();
}

void UIPanel_LevelSelect::OnTaskNumChanged() {
  CallLater(2, [this] { RefreshCPTask(); });
}

void UIPanel_LevelSelect::RefreshCPTask() {
  const auto waits = [this](const AreaConfig::AreaRef& area) { return !CheckAndAddNewAreaItem(area->id); };
  const bool anyWaits = std::ranges::any_of(AreaConfig::Current().items, waits);
  if (GO_CompleteNum && GO_CompleteNum->ActiveSelf() != anyWaits) GO_CompleteNum->SetActive(anyWaits);
}

bool UIPanel_LevelSelect::CheckAndAddNewAreaItem(const std::string& areaId) const {
  const auto opened = std::ranges::find(OpenedAreas, areaId, &OpenedArea::id);
  if (opened != OpenedAreas.end()) return !opened->WaitsToBeShown();
  // The dungeons open one after another.
  const auto dungeonWaits = [](const char* before, const std::string& id) {
    const auto first = AreaConfig::Current().GetItem(before), next = AreaConfig::Current().GetItem(id);
    UserModel& user = *GameManager::Instance()->User;
    return !(first && first->IsFinished(user)) && next && next->IsActive(user);
  };
  if (areaId == "Map_Dungeon2") return !dungeonWaits("Map_Dungeon1", areaId);
  if (areaId == "Map_Dungeon3") return !dungeonWaits("Map_Dungeon2", areaId);
  return true;
}

void UIPanel_LevelSelect::AddEffectCount(const std::string& button, const std::string& count) {
  if (button == "PigBank") piggyBankCount_ = {count, true};
}

Routine UIPanel_LevelSelect::PlayUIEffect_reward() {
  co_await Seconds(0.2f);
  if (!piggyBankCount_.waits || !BTN_PiggyBank || !BTN_PiggyBank->Object().ActiveInScene()) co_return;
  piggyBankCount_.waits = false;
  BTN_PiggyBank->GetOrAdd<UIEffect_Reward>()->playEff(piggyBankCount_.count);
}

// --- Bars -------------------------------------------------------------------------------

void UIPanel_LevelSelect::TweenBtnForward() {
  if (isDressing || isPreview || std::exchange(hasTween_, true)) return;
  SlideBars(500, 300, -800);
}

void UIPanel_LevelSelect::TweenBtnBack() {
  // A scene keeps the whole picture for itself.
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  if (scenes && scenes->Has(CutsceneStartType::Block)) return;
  // And so do the looks of a thing.
  if (const Ref<SkinCustomizePanel> looks = SkinCustomizePanel::Current(); looks && looks->IsShow()) return;
  if (isDressing || isPreview || !std::exchange(hasTween_, false)) return;
  SlideBars(0, 0, 10).OnComplete(this, [this] {
    if (BTN_EnterMerge) UISystem::Instance().SetMergePos(BTN_EnterMerge->GetNode().Position());
  });
}

Tween UIPanel_LevelSelect::SlideBars(float top, float aside, float bottom) {
  constexpr float seconds = 0.35f;
  Tween::AnchoredX(LeftBar, -aside, seconds).Ease(Ease::OutBack);
  Tween::AnchoredX(RightBar, aside, seconds).Ease(Ease::OutBack);
  Tween::AnchoredY(BottomBar, bottom, seconds).Ease(Ease::OutBack);
  return Tween::AnchoredY(TopBar, top, seconds).Ease(Ease::OutBack);
}

}  // namespace tansy
