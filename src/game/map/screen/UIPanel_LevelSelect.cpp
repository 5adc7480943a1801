/*
 * Connects the town screen to its buttons and events, and keeps its badges, sliding bars and list
 * of covered map parts up to date. OnBegin does the wiring once; after that, events and the two
 * frame methods drive the updates. OnFrame refreshes the feature buttons about once a second,
 * while OnLateFrame applies the star update requested during the frame and then measures what
 * covers the map. The bars slide only while IsDecorating() is false, so callers must slide them
 * out before setting isDressing or isPreview, and clear both before sliding them back.
 */
#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>
#include <utility>

#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/board/AroundBoard.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/lists/UIPanel_AllTask.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(UIPanel_LevelSelect)
DERIVED_MEMBERS_OF(UIPanel_LevelSelect, UIPanelBase, TopBar, LeftBar, RightBar, BottomBar, BTN_EnterMerge,
                   BTN_Task, BTN_Decorate, BTN_ExitDressup, GO_CompleteNum, Icon_push, Icon_pushContainer,
                   PanelShieldInput)

Ref<TopResourceManager> UIPanel_LevelSelect::topResourceManager() const {
  return UISystem::Instance().topResourceManager;
}
Ref<SceneObject> UIPanel_LevelSelect::cutsceneMask() const { return UISystem::Instance().cutsceneMask; }

void UIPanel_LevelSelect::OnBegin() {
  IsAlwaysInHierarchy = true;
  *BubbleExtension::IsUnderButtons = true;
  if (UISystem::Instance().chatAndCutScene) UISystem::Instance().chatAndCutScene->SetActive(true);
  BTN_EnterMerge->Clicked.Add(
      this, [] { MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main); });
  BTN_Task->Clicked.Add(this, MapEntry::Opens(Consts::UIPanel_AllTask, UIShowLayer::Popup));
  BTN_Decorate->Clicked.Add(this, &UIPanel_LevelSelect::StartDecorating);
  BTN_ExitDressup->Clicked.Add(this, &UIPanel_LevelSelect::LeaveDecorations);
  entries_.Begin(*this);
  // The covers are collected only here, so a picture added to a bar later isn't counted as
  // covering the map.
  FindCovers();
  RegisterEvents();
  DressupSystem::Instance().CheckDressSuit();
  CheckHaveDress();
  RefreshGiftIcon();
  // Also updates the badge, and schedules the check for new areas one second later if there is
  // news.
  FindOpenedAreas();
  RefreshAllTaskInMap();
  const Ref<GameManager> game = GameManager::Instance();
  // Only the leaderboard and attribute calls are skipped without player data; the screen itself is
  // already set up.
  if (!game || !game->playerData) return;
  Osprey::KestrelSdk::Instance().UpdateLeaderboard("world_exp_rank", game->playerData->Experience);
  Osprey::KestrelSdk::Instance().SaveUserAttribute("");
}

void UIPanel_LevelSelect::RegisterEvents() {
  // Adapts a callback without parameters to a refresh event, whose text message is ignored here.
  const auto join = [this](const char* group, std::function<void()> refresh) {
    OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(
        Ref<SceneObject>(Object()), {this, [refresh = std::move(refresh)](const std::string&) { refresh(); }},
        group);
  };
  join("CheckNewAreaInMain", [this] { CheckNewAreaInMain(); });
  join("RefreshEvent_LanguageChanged", [this] { RefreshCPTask(); });
  join("RefreshEvent_ResetCheckActivityIcon", [this] { RefreshGiftIcon(); });
  join("UiSelect_CheckHaveDress", [this] { CheckHaveDress(); });
  join("RefreshCollectionRedPointState", [this] { RefreshCollectionRedPointState(); });
  Around->leaves.Add(this, &UIPanel_LevelSelect::RefreshTaskRedPoint);
  Around->hasLeft.Add(this, &UIPanel_LevelSelect::OnBackFromBoard);
  UIPanel_Merge::onEnterAndRefreshRedPointState->Add(this,
                                                     &UIPanel_LevelSelect::RefreshCollectionRedPointState);
  EventManager::RegisterEvent(EventActionConsts::MapEvent_UpdateLevel, this, &UIPanel_LevelSelect::OnLevelUp);
  EventManager::RegisterEvent(EventActionConsts::MapEvent_RefreshTaskNum, this,
                              &UIPanel_LevelSelect::OnTaskNumChanged);
  // The amount doesn't matter: a change in either direction can alter which tasks are affordable.
  // Each call only sets a flag, so a burst of coin events costs one star update.
  const auto coins = [this](int32_t) { RefreshTaskRedPoint(); };
  EventManager::RegisterEvent<int32_t>(EventActionConsts::MapEvent_SpendCoin, {this, coins});
  EventManager::RegisterEvent<int32_t>(EventActionConsts::MapEvent_AddCoin, {this, coins});
}

// --- Buttons ----------------------------------------------------------------------------

void UIPanel_LevelSelect::RefreshGiftIcon() {
  if (const Ref<GameManager> game = GameManager::Instance(); game && game->User) entries_.Update();
}

void UIPanel_LevelSelect::RefreshCollectionRedPointState() {
  entries_.Refresh();
  // The event carries text, so the state is sent as "true" or "false".
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent(BookSaveSystem::HasNews() ? "true" : "false",
                                                         "RefreshPropRedPointState");
}

void UIPanel_LevelSelect::RefreshIconPush(const std::string& icon) {
  if (Icon_push && Icon_pushContainer)
    Icon_push->SetSprite(Icon_pushContainer->GetSprite(Icon_push->GetSprite() ? icon : "Icon_Push3"));
}

void UIPanel_LevelSelect::OnFrame() {
  TimeCount += Clock::Dt();
  if (TimeCount <= 1) return;
  // Subtract instead of resetting, so that the surplus counts towards the next second. For
  // example, 1.1 plus a frame of 0.02 gives 1.12, which refreshes and leaves 0.12. After a very
  // long frame, the surplus causes a refresh in each following frame until it is used up.
  TimeCount -= 1;
  entries_.Refresh();
}

void UIPanel_LevelSelect::OnLateFrame() {
  // The flag is cleared before the update, so a request made during the update is kept for the
  // next frame.
  if (std::exchange(starsAreOld_, false)) stars_.RefreshRedPoints();
  UpdateCoveredAreas();
}

void UIPanel_LevelSelect::OnTaskNumChanged() {
  // Calls aren't merged: each event schedules its own refresh. That is harmless, because
  // RefreshCPTask computes the badge from scratch.
  CallLater(2, [this] { RefreshCPTask(); });
}

void UIPanel_LevelSelect::RefreshCPTask() {
  // The check returns false for an area that still has to be shown, hence the negation.
  const auto waits = [this](const AreaConfig::AreaRef& area) { return !CheckAndAddNewAreaItem(area->id); };
  const bool anyWaits = std::ranges::any_of(AreaConfig::Current().items, waits);
  if (GO_CompleteNum && GO_CompleteNum->ActiveSelf() != anyWaits) GO_CompleteNum->SetActive(anyWaits);
}

bool UIPanel_LevelSelect::CheckAndAddNewAreaItem(const std::string& areaId) const {
  return UIPanel_AllTask::CheckAndAddNewAreaItem(areaId);
}

Routine UIPanel_LevelSelect::PlayUIEffect_reward() {
  co_await Seconds(0.2f);
  entries_.ShowCounts();
}

// --- Bars -------------------------------------------------------------------------------

void UIPanel_LevelSelect::TweenBtnForward() {
  // hasTween_ is true while the bars are out. IsDecorating() is tested first, so a refused call
  // leaves the flag unchanged.
  if (IsDecorating() || std::exchange(hasTween_, true)) return;
  SlideBars(500, 300, -800);
}

void UIPanel_LevelSelect::TweenBtnBack() {
  // Keep the bars outside the screen during a cut scene that pauses the map.
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  // This return and the next leave hasTween_ set, so a later call can still bring the bars back.
  if (scenes && scenes->Has(CutsceneStartType::Block)) return;
  // Keep the bars outside the screen while the skin editor is open.
  if (const Ref<SkinCustomizePanel> looks = SkinCustomizePanel::Current(); looks && looks->IsShow()) return;
  if (IsDecorating() || !std::exchange(hasTween_, false)) return;
  // The buttons may come back under a finger that is still tapping, for example to skip a cut scene.
  UISystem::Instance().IgnoreTapsBriefly();
  SlideBars(0, 0, 10).OnComplete(this, [this] {
    // Read the button's position only now, when the bars are at rest.
    if (BTN_EnterMerge) UISystem::Instance().SetMergePos(BTN_EnterMerge->GetNode().Position());
  });
}

// Moves all bars in the same time, so the returned tween of TopBar also marks the end of the
// others. An `aside` of 0 means that the bars come back; 300 puts LeftBar at -300 and RightBar at
// 300.
Tween UIPanel_LevelSelect::SlideBars(float top, float aside, float bottom) {
  constexpr float seconds = 0.35f;
  const bool isBack = aside == 0;
  *BubbleExtension::IsUnderButtons = isBack;
  // If a bar has a second column of buttons, it doesn't leave the screen completely. So hide the bars, too.
  for (const Ref<Rect>& bar : {LeftBar, RightBar}) {
    // Both side bars need a CanvasGroup, since it is used without a check.
    const Ref<CanvasGroup> buttons = bar->Get<CanvasGroup>();
    // Takes effect at once, not after the fade, so buttons that are fading out can't be tapped.
    buttons->SetBlocksHits(isBack);
    Tween::Alpha(buttons, isBack ? 1 : 0, seconds);
  }
  Tween::AnchoredX(LeftBar, -aside, seconds).Ease(Ease::OutBack);
  Tween::AnchoredX(RightBar, aside, seconds).Ease(Ease::OutBack);
  Tween::AnchoredY(BottomBar, bottom, seconds).Ease(Ease::OutBack);
  return Tween::AnchoredY(TopBar, top, seconds).Ease(Ease::OutBack);
}

// --- Covered parts of the map -----------------------------------------------------------

void UIPanel_LevelSelect::FindCovers() {
  // Collect the pictures in the bars that catch taps: the map below them can't be tapped.
  for (const Ref<Rect>& bar : {TopBar, LeftBar, RightBar, BottomBar})
    for (const Ref<Image>& picture : bar->Object().AllInChildren<Image>(Search::All))
      if (picture->CatchesTaps()) covers_.push_back(picture->GetRect());
  // This panel isn't part of the bars. Its whole rectangle counts as a cover, but only if the
  // panel is found now.
  if (Ref<UIPanelBase> resources; UISystem::Instance().TryGetUI("UI_TopResource", resources))
    covers_.push_back(resources->GetRect());
}

void UIPanel_LevelSelect::UpdateCoveredAreas() {
  covered_.clear();
  const Ref<Camera> camera = Camera::Interface();
  for (const Ref<Rect>& cover : covers_) {
    // Hidden covers stay in covers_, because they may become visible again.
    if (!cover || !cover->Object().ActiveInScene()) continue;
    const auto corners = cover->WorldCorners();
    const Vec2 low = camera->WorldToScreen(corners[0]), high = camera->WorldToScreen(corners[2]);
    // Opposite corners become a position and a size: (100, 50) and (300, 130) give {100, 50, 200,
    // 80}.
    covered_.push_back({low.x, low.y, high.x - low.x, high.y - low.y});
  }
  *BubbleExtension::KeptFree = stars_.OnScreen();
  // The assignment above has replaced the previous frame's list, so appending here doesn't
  // accumulate old areas.
  BubbleExtension::KeptFree->insert(BubbleExtension::KeptFree->end(), covered_.begin(), covered_.end());
}

}  // namespace tansy
