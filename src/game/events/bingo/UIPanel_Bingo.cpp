/*
 * Shows the bingo card and turns taps into calls of `ChessboardManager`, which holds the state of
 * the card. After a successful start, fill or claim, `RefreshChessBoardUI` draws the panel again
 * from the manager. A claim then raises a refresh event, through which `CheckAndEnterToNextLevel`
 * deals the next round or, after the last, clears the card and closes the panel. `OnFrame` counts
 * the time down and closes the panel when it is over.
 */
#include "game/events/bingo/UIPanel_Bingo.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/bingo/ChessRewardItem.h"
#include "game/events/bingo/UIPanel_ShowChessGameAllFinished.h"
#include "game/events/bingo/UIPanel_ShowChessGameTip.h"
#include "game/events/bingo/UI_BingoItem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/tasks/TaskNeeds.h"
#include "game/widgets/cells/MakeCell.h"
#include "game/widgets/effects/Hop.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UIPanel_Bingo)
DERIVED_MEMBERS_OF(UIPanel_Bingo, UIPanelBase, title, t_topDes, t_BottomDes, t_timeCount, t_level, s_progress,
                   t_progress, Item_Container, rightRewardItemTrans, bottomRewardItemTrans,
                   diagonal1RewardItemTrans, diagonal2RewardItemTrans, Totalrewards_Container,
                   btnGetAllReward, btn_free, btn_startByGems, btn_goToMerge, btn_tip, btn_close, t_Begin,
                   t_GemsCost, t_goToMerge)

namespace {

constexpr const char* LinesGrowThePassTerm = "Obj/ChessboardGame/Text3";
constexpr const char* LinesPayTerm = "Obj/ChessboardGame/Text1";
constexpr const char* WholeCardPaysTerm = "Obj/ChessboardGame/Text2";
constexpr const char* StartTerm = "OBJ/LuckyDraw/Button3";

using Line = ChessBoradRewardType;

const AddMapEntry BingoEntry(
    {.button = "BTN_ChessGame",
     .tap = MapEntry::Opens(Consts::UIPanel_Bingo),
     .isShown = [] { return ChessboardManager::Instance().IsOpen(); },
     .label = [] { return MyTimer::TextUntil(ChessboardManager::Instance().ChessBoardEndTime); },
     .update = [] { ChessboardManager::Instance().CheckInitChessData(); },
     .turn = 20});

ChessboardManager& Card() { return ChessboardManager::Instance(); }

}  // namespace

void UIPanel_Bingo::OnCreate() {
  UIPanelBase::OnCreate();
  // Holds the card's end time, not an offset. The copy stays right from round to round, because
  // `PushNextMapInfo` keeps the end time.
  timeOffset = Card().ChessBoardEndTime;
  ShowTimeLeft();
}

void UIPanel_Bingo::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_close);
  btn_free->Clicked.Add(this, &UIPanel_Bingo::BeginRound);
  btn_startByGems->Clicked.Add(this, &UIPanel_Bingo::BeginRound);
  btn_tip->Clicked.Add(this, &UIPanel_Bingo::ClickTipBtnClick);
  btn_goToMerge->Clicked.Add(this, [this] {
    GoToBoard(MergeLevelManager::MapName_Main);
    UISystem::Instance().HideUI(this);
  });
  btnGetAllReward->Clicked.Add(this, [this] { GetFinishReward(Line::all, 0); });
  // `end` is a loop variable, so the lambda copies its line and index instead of referring to it.
  for (const LineEnd& end : LineEnds())
    end.marker->btn_getReward->Clicked.Add(
        this, [this, line = end.line, index = end.index] { GetFinishReward(line, index); });

  // Ties a method to a named group, so that `InvokeRefreshEvent` with that name runs it. The
  // panel's object is the key by which `OnDispose` removes both again.
  const auto join = [this](void (UIPanel_Bingo::*refresh)(), const char* group) {
    OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(
        Ref<SceneObject>(Object()), {this, [this, refresh](const std::string&) { (this->*refresh)(); }},
        group);
  };
  join(&UIPanel_Bingo::CheckPlayAllRewardAni, "CheckPlayAllRewardAni");
  join(&UIPanel_Bingo::CheckAndEnterToNextLevel, "CheckAndEnterToNextLevel");
}

void UIPanel_Bingo::OnDispose() {
  OspreyCore::UI_Manager::Instance()->UnRegisterRefreshEvent(Ref<SceneObject>(Object()));
  UIPanelBase::OnDispose();
}

Routine UIPanel_Bingo::OnShowUI() {
  // Fill the panel before the base class starts to show it, so it doesn't appear with old
  // contents.
  RefreshChessBoardUI();
  RefreshLanguage();
  co_await UIPanelBase::OnShowUI();
}

std::vector<UIPanel_Bingo::LineEnd> UIPanel_Bingo::LineEnds() const {
  std::vector<LineEnd> ends{{diagonal1RewardItemTrans, Line::diagonal1, 0},
                            {diagonal2RewardItemTrans, Line::diagonal2, 0}};
  // Uses no more markers than the panel has, and no more than the card has lines. With 5 markers
  // on each side the result has 12 entries; a surplus marker would get no handler and no reward.
  const auto add = [&ends](const std::vector<Ref<ChessRewardItem>>& markers, Line line, int32_t most) {
    for (int32_t i = 0; i < std::min(most, static_cast<int32_t>(markers.size())); ++i)
      ends.push_back({markers[static_cast<size_t>(i)], line, i});
  };
  add(rightRewardItemTrans, Line::vertical, ChessboardManager::maxVerList);
  add(bottomRewardItemTrans, Line::cross, ChessboardManager::maxCroList);
  return ends;
}

// --- Display --------------------------------------------------------------------------------

void UIPanel_Bingo::OnFrame() {
  timer += Clock::Dt();
  if (timer < 1) return;
  // Subtract the second instead of setting 0, so the remainder counts: at 1.02 the next second
  // starts from 0.02.
  timer -= 1;
  if (timeOffset < Osprey::Timer::TimerSystem::ServerUtcNow()) return UISystem::Instance().HideUI(this);
  ShowTimeLeft();
}

void UIPanel_Bingo::ShowTimeLeft() { t_timeCount->SetText(MyTimer::TextUntil(timeOffset)); }

void UIPanel_Bingo::RefreshLanguage() {
  title->SetText(Texts::Get("Obj/ChessboardGame/Title"));
  t_topDes->SetText(Texts::Get(BattlePassSystem::Instance().IsOpen() ? LinesGrowThePassTerm : LinesPayTerm));
  t_BottomDes->SetText(Texts::Get(WholeCardPaysTerm));
  t_Begin->SetText(Texts::Get(StartTerm));
  t_goToMerge->SetText(Texts::Get(Terms::Show));
}

void UIPanel_Bingo::RefreshChessBoardUI() {
  RefreshItemUIData();
  RefreshAllRewardUIData();
  InitRewardItem();
  CheckCanGetReward();
}

void UIPanel_Bingo::RefreshItemUIData() {
  const float progress = Card().GetCurrentProgress();
  RefreshStartButton();
  btn_goToMerge->Object().SetActive(Card().isInit);
  t_level->SetText(Format(Texts::Get("Obj/Desc/ItemLevel_Text"), Card().CurrentLevel));
  s_progress->SetValue(progress);
  // `progress` is a float, so 0.28 * 100 may not be exactly 28; rounding gives the whole number
  // for the text.
  t_progress->SetText(Format("{0}%", std::lround(progress * 100)));
  ShowCells(allBingoItemList, Item_Container, Card().CurrentMapInfo,
            [this](UI_BingoItem& view, const auto& cell) { RefreshItem(cell, view); });
}

void UIPanel_Bingo::RefreshItem(const ChessboardManager::CellRef& cell, UI_BingoItem& view) {
  // Until the round has begun, the view gets no cell. After that it also gets a callback, which
  // tests its reference to the panel in case the panel is gone by then.
  if (Card().isInit)
    view.SetData(cell, [self = Ref<UIPanel_Bingo>(this)] {
      if (self) self->RefreshChessBoardUI();
    });
  else
    view.SetData();
}

void UIPanel_Bingo::RefreshStartButton() {
  // Has to match `GetRoundCost`, which also charges from round 2 on. Once the round has begun,
  // neither button is shown.
  const bool isFree = Card().CurrentLevel < 2;
  btn_free->Object().SetActive(!Card().isInit && isFree);
  btn_startByGems->Object().SetActive(!Card().isInit && !isFree);
  t_GemsCost->SetText(std::to_string(Card().GetRoundCost()));
}

void UIPanel_Bingo::RefreshAllRewardUIData() {
  const std::vector<MergeRewardItem> rewards = Card().GetCurrentTypeReward(Line::all);
  const std::string name = rewards.empty() ? "" : rewards.front().ShowRewardPrefabName();
  // Only the first reward gets an icon. If the icon changes, the animation is stopped first,
  // because it works on the node of the old one; `CheckPlayAllRewardAni` then starts it on the new
  // icon if the reward is claimable.
  if (!allRewardsObj.Shows(name)) {
    jumpTween_.Stop();
    const Ref<SceneObject> icon = allRewardsObj.Show(name, Totalrewards_Container);
    if (const Ref<Image> image = icon ? icon->Get<Image>() : Ref<Image>()) image->SetCatchesTaps(false);
  }
  CheckPlayAllRewardAni();
}

void UIPanel_Bingo::InitRewardItem() {
  for (const LineEnd& end : LineEnds()) end.marker->ShowReward(Card().GetCurrentTypeReward(end.line));
}

void UIPanel_Bingo::CheckCanGetReward() {
  for (const LineEnd& end : LineEnds()) end.marker->SetRewardState(Card().StateOf(end.line, end.index));
}

void UIPanel_Bingo::CheckPlayAllRewardAni() { CheckAndPlayAni(allRewardsObj.Icon()); }

void UIPanel_Bingo::CheckAndPlayAni(const Ref<SceneObject>& icon) {
  const bool jumps = icon && Card().StateOf(Line::all) == ChessRewardState::Complete;
  // Nothing is done if the animation already runs or rests as it should, so a refresh doesn't
  // restart it in the middle of a hop.
  if (jumps == jumpTween_.IsPlaying()) return;
  jumpTween_.Stop();
  if (!icon) return;
  Node& node = icon->GetNode();
  // Put the icon back in place, because a stopped hop can leave it out of position.
  node.SetLocalScale(1);
  node.SetLocalPosition(Vec3(0));
  node.SetLocalEuler(Vec3(0));
  if (jumps) jumpTween_ = Hop().Of(&node).Loops(-1);
}

// --- Actions --------------------------------------------------------------------------------

void UIPanel_Bingo::BeginRound() {
  if (!Card().BeginRound()) return UISystem::Instance().HideUI(this);
  RefreshChessBoardUI();
}

void UIPanel_Bingo::ClickTipBtnClick() {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_ShowChessGameTip>(this));
}

void UIPanel_Bingo::GetFinishReward(ChessBoradRewardType line, int32_t index) {
  if (!Card().Claim(line, index)) return;
  // Draw the claimed state first; the event may replace the card by that of the next round.
  RefreshChessBoardUI();
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "CheckAndEnterToNextLevel");
}

void UIPanel_Bingo::CheckAndEnterToNextLevel() {
  // Runs after each claim, but goes on only when all 25 cells are filled and all 13 rewards are
  // claimed: 5 rows, 5 columns, 2 diagonals and the whole card.
  if (!Card().IsWin() || !Card().IsCanGotoNextLevel()) return;
  if (Card().PushNextMapInfo()) return RefreshChessBoardUI();
  Card().ClearData();
  UISystem::Instance().HideUI(this);
  // Queue the message, so that it appears after the popup with the last reward.
  UISystem::Instance().AddToWaitShowList(std::make_shared<UIPanelData_ShowChessGameAllFinished>(this));
}

}  // namespace tansy
