/*
 * Shows the goals of the day with their prize, and the chests of the week, all read from
 * `NewDailyTaskSystem`, which keeps the progress and decides what can be claimed. `OnInitUI`
 * connects the buttons and gives each chest its score, which has to happen before `RefreshUI` can
 * ask the chests for their state. Showing the panel starts the updates per second and refreshes
 * everything once; claiming the prize refreshes it again. `ScoreTweenAnim` stands apart from this:
 * it moves icons and changes no progress.
 */
#include "game/goals/daily/UIPanel_NewDailyTask.h"

#include "base/Random.h"
#include "engine/assets/Texts.h"
#include "engine/tween/Sequence.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/goals/daily/UI_DailyTask_WeekItem.h"
#include "game/goals/daily/UI_NewDailyTask.h"
#include "game/goals/daily/UI_NewDailyTaskItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/DoAnimTools.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_NewDailyTask)
DERIVED_MEMBERS_OF(UIPanel_NewDailyTask, UIPanelBase, btn_Close, t_Title, t_LeftTime, t_RewardDesc,
                   slider_DailyProgress, t_DailyProgress, stageRewardShowItemInfoBtn, stageRewardParent,
                   btn_ClaimStageReward, canClaimLight, itemGrid, slider_WeekProgress, t_WeekProgress,
                   bottomWeekItems, bottonScoreTarge, bottomTipObj, tipTitleText, tipInfoText, tipTarge,
                   tipArrow, tipCloseBtn, t_WeekLeftTime)

namespace {

// The conditions are lambdas, so they read the system's state when they are called, not when this
// static object is built.
const AddMapEntry GoalsEntry({.button = "BTN_DailyTask",
                              .tap = MapEntry::Opens(Consts::UIPanel_NewDailyTask),
                              .isShown = [] { return NewDailyTaskSystem::Instance().IsDailyTaskOpen; },
                              .hasNews = [] { return NewDailyTaskSystem::Instance().HasReward(); }});

}  // namespace

void UIPanel_NewDailyTask::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_ClaimStageReward->Clicked.Add(this, [this] {
    NewDailyTaskSystem::Instance().TryClaimStageReward(stageRewardParent->Position(),
                                                       [this] { RefreshUI(); });
  });
  if (tipCloseBtn) tipCloseBtn->Clicked.Add(this, [this] { bottomTipObj->SetActive(false); });
  // Chests and widgets are paired in order, and the shorter list sets the limit. With 3 chests and
  // 5 widgets, the last 2 widgets are hidden; `RefreshUI` skips them because they never got a
  // score.
  auto place = bottomWeekItems.begin();
  for (const auto& [score, reward] : NewDailyTaskSystem::Instance().weekRewardDic)
    if (place != bottomWeekItems.end()) (*place++)->InitWeekItem(score, reward);
  for (; place != bottomWeekItems.end(); ++place) (*place)->Object().SetActive(false);
}

Routine UIPanel_NewDailyTask::OnShowUI() {
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_NewDailyTask::UpdateEverySecond);
  RefreshUI();
  co_await UIPanelBase::OnShowUI();
}

// The updates per second end only after the base class has finished hiding the panel, so the
// countdowns go on until then.
Routine UIPanel_NewDailyTask::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  TimerSystem::Instance()->OnUpdatePerSecond.Remove(this, &UIPanel_NewDailyTask::UpdateEverySecond);
}

Ref<UI_NewDailyTaskItem> UIPanel_NewDailyTask::MakeRow() {
  const Ref<SceneObject> row = AssetSystem::Instance().Instantiate(Consts::UI_NewDailyTaskItem, itemGrid);
  return row ? row->Get<UI_NewDailyTaskItem>() : nullptr;
}

void UIPanel_NewDailyTask::RefreshUI() {
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  const auto shown = goals.GetShowDailyTask();
  for (const auto& goal : shown) {
    // A goal that already has a row doesn't get a second one. A row is recorded only after it was
    // created, so a failed one is tried again at the next refresh.
    if (dailyTaskItemDic.Has(goal->goalID)) continue;
    const Ref<UI_NewDailyTaskItem> row = MakeRow();
    if (!row) continue;
    row->InitItem(this, *goal);
    dailyTaskItemDic.Set(goal->goalID, row);
  }
  // The locked row is needed only while a later group is hidden: if `maxIsHideIndex` is 2, it
  // exists at index 0 and 1 and is destroyed at 2. It gets the number of visible goals at each
  // refresh, because that number grows with each new group.
  const bool hasHidden = goals.currentIsHideIndex < goals.maxIsHideIndex;
  if (hasHidden && !lockedItem) lockedItem = MakeRow();
  if (!hasHidden && lockedItem) lockedItem->Object().Destroy();
  if (hasHidden && lockedItem) lockedItem->InitItemLocked(static_cast<int32_t>(shown.size()));

  t_Title->SetText(Texts::Get("DailyChallenge/Title"));
  t_RewardDesc->SetText(Texts::Get("DailyChallenge/Content"));
  // Called here too, so that the countdowns and the daily progress are right at once and not only
  // after the next second.
  UpdateEverySecond();
  RefreshStageReward();
  RefreshRows();
  for (const Ref<UI_DailyTask_WeekItem>& chest : bottomWeekItems)
    if (chest->Object().ActiveSelf()) chest->RefreshWeekItem();
  SetWeekProgress();
}

void UIPanel_NewDailyTask::RefreshStageReward() {
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  const bool canClaim = goals.CanClaimFinishReward();
  attention_.SetRunning(canClaim, stageRewardParent, {0.8f, {{0.665f, 0.56f}, {0.665f, 0.8f}, 20}, Vec3(0)});
  btn_ClaimStageReward->Object().SetActive(canClaim);
  canClaimLight->SetActive(canClaim);
  const std::string icon = goals.finialReward.ShowRewardPrefabName();
  // Without a name, the slot keeps what it has. An icon that is already there isn't shown again,
  // so frequent refreshes don't replace it.
  if (icon.empty() || prize_.Shows(icon)) return;
  prize_.Show(icon, stageRewardParent);
  stageRewardShowItemInfoBtn->RefreshPrefabName(icon);
}

void UIPanel_NewDailyTask::RefreshRows() {
  using State = NewDailyTaskSystem::DailyTaskState;
  // The locked row has to move to the end before the loop below, so that claimed rows land behind
  // it. Example: from A (can be claimed), B (claimed), C (can be claimed), D (in progress) and the
  // locked row, the result is C, A, D, locked, B. Each claimable row goes to the very front, so
  // the last of them ends up on top.
  if (lockedItem) {
    lockedItem->RefreshItem();
    lockedItem->GetNode().SetLast();
  }
  for (const auto& [id, row] : dailyTaskItemDic) {
    row->RefreshItem();
    const State state = NewDailyTaskSystem::Instance().GetDailyTaskState(id);
    if (state == State::CanClaim) row->GetNode().SetFirst();
    if (state == State::Claimed) row->GetNode().SetLast();
  }
}

void UIPanel_NewDailyTask::UpdateEverySecond() {
  const NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  const Wording dayLeft = goals.GetDailyTaskLeftTime();
  btn_ClaimStageReward->GetNode().Parent()->Object().SetActive(!goals.hasClaimFinishReward);
  t_LeftTime->SetText(dayLeft);
  t_WeekLeftTime->SetText(goals.GetWeekTaskLeftTime());
  // The number of claimed goals matters only until the prize is claimed. After that, the bar stays
  // full and its text counts down to the next goals.
  if (!goals.hasClaimFinishReward)
    return UI_NewDailyTask::ShowProgress(slider_DailyProgress, t_DailyProgress);
  slider_DailyProgress->SetValue(1);
  t_DailyProgress->SetText(Texts::Get("Goals/DailyChallenge/NextIn") + " " + dayLeft);
}

void UIPanel_NewDailyTask::SetWeekProgress() {
  const NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  const auto points = static_cast<float>(goals.weekPoint);
  // The bar is divided into equal parts, one for each chest, although the chests don't need the same number
  // of additional points.
  const auto share = 1 / static_cast<float>(goals.weekRewardDic.Count());
  // Relies on ascending scores, as the loop stops at the first chest that isn't reached. Example:
  // for chests at 100, 300 and 600, each share is 1/3. With 200 points, the first chest adds 1/3
  // and the second adds (200 - 100) / (300 - 100) of a share, so the bar is half full.
  float value = 0, before = 0;
  for (const auto& [score, reward] : goals.weekRewardDic) {
    const auto needed = static_cast<float>(score);
    if (points < needed) {
      value += (points - before) / (needed - before) * share;
      break;
    }
    value += share;
    before = needed;
  }
  // Sets exactly 1 at the last chest, as the sum of the shares can be slightly off through
  // rounding. Without chests, the maximum is -1, so the bar is full at 0 points too.
  slider_WeekProgress->SetValue(goals.weekPoint >= goals.GetWeekMaxScore() ? 1 : value);
  ShowTag(t_WeekProgress, goals.weekPoint > 0 ? std::to_string(goals.weekPoint) : "");
}

// Doesn't wait for the animation: the routine ends once all sequences are set up, and each icon
// destroys itself when its own sequence completes.
Routine UIPanel_NewDailyTask::ScoreTweenAnim(MergeRewardItem reward, Vec3 startWorldPos) {
  constexpr int MostIcons = 8;
  const Vec3 start(startWorldPos.x, startWorldPos.y, 0);
  std::vector<Ref<SceneObject>> icons;
  for (int i = 0; i < std::min(reward.num, MostIcons); ++i) {
    const Ref<SceneObject> icon =
        AssetSystem::Instance().Instantiate(reward.ShowRewardPrefabName(), UISystem::Instance().topRootTran);
    if (!icon) co_return;
    icon->GetNode().SetPosition(start);
    // Let touches pass through the icon to the chests that it flies to.
    icon->GetOrAdd<CanvasGroup>()->SetBlocksHits(false);
    icon->SetActive(false);
    icons.push_back(icon);
  }
  const Vec2 target(bottonScoreTarge->Position());
  // Measured from the common start and not from each burst point, so all icons fly equally long. A
  // distance of 10 gives 0.55 seconds.
  const float seconds = 0.05f * glm::distance(Vec2(start), target) + 0.05f;
  // The first flight begins when the burst of 0.5 seconds is over, and each further icon waits
  // 0.07 longer, so the third one has 0.64 on its sequence's timeline. A smaller first value would
  // let the flight overlap the burst, and both set the position.
  float begin = 0.5f;
  for (const Ref<SceneObject>& icon : icons) {
    icon->SetActive(true);
    const Ref<Node> node = icon->GetNode();
    const Vec2 burst = Vec2(start) + Random::InUnitCircle() * 0.5f;
    // The middle point of the curve has the x of the burst point and half the way in y, so the
    // icon sets off vertically and then bends towards the target. Example: burst (2, 0) and target
    // (6, 8) give (2, 4).
    const Vec2 via(burst.x, (burst.y + target.y) / 2);
    const auto fly = [node, burst, via, target](float share) {
      node->SetPosition(Vec3(DoAnimTools::Bezier(burst, via, target, share), 0));
    };
    Sequence()
        .Append(Tween::Position(node, Vec3(burst, 0), 0.5f))
        .Insert(begin, Tween::Value(0, 1, seconds, node.Get(), fly).Ease(Ease::InQuart))
        .Ease(Ease::OutQuad)
        .OnComplete(node.Get(), [icon] { icon->Destroy(); });
    begin += 0.07f;
  }
}

}  // namespace tansy
