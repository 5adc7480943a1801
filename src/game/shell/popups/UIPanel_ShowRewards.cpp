/*
 * Turns a request into reward cells and later sends their icons flying. `OnShowUI` copies the
 * request, puts the currencies last, fills the cells and scales them to fit. A tap on the close
 * button runs `HideUI`, which starts the flight and then asks `UISystem` to hide the panel.
 * `OnHideUI` starts the flight too, for a panel that is hidden in another way, and `haveFlown_`
 * ensures that only the first of the two calls has an effect.
 */
#include "game/shell/popups/UIPanel_ShowRewards.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/Item_Reward.h"

namespace tansy {

COMPONENT(UIPanel_ShowRewards)
DERIVED_MEMBERS_OF(UIPanel_ShowRewards, UIPanelBase, textTitle, textContinue, groupTrans, btnClose)

namespace {

constexpr const char* TapToContinueTerm = "Obj/Main/SignIn7th/Text3";

constexpr float ColumnsInFullSize = 3;
/// Scale of the cells if there are only one or two rewards. At normal size, they would look too small in the
/// glow behind them.
constexpr float ScaleOfFew = 1.45f;

}  // namespace

void UIPanel_ShowRewards::OnInitUI() {
  uiType = UIType::Tip;
  UIPanelBase::OnInitUI();
  btnClose->Clicked.Add(this, [this] { Start(HideUI()); });
}

Routine UIPanel_ShowRewards::OnShowUI() {
  textTitle->SetText(Texts::Get(Terms::Rewards));
  textContinue->SetText(Texts::Get(TapToContinueTerm));
  textContinue->GetNode().SetLocalScale(1);
  const std::shared_ptr<ShowRewardsData> request = RequestAs<ShowRewardsData>();
  if (!request) co_return;
  TakeRequest(*request);
  RefreshRewardPrefab();
  // The button stays locked until one second after the base class has shown the panel, so an early
  // tap can't close it.
  btnClose->SetInteractable(false);
  co_await UIPanelBase::OnShowUI();
  co_await Seconds(1);
  btnClose->SetInteractable(true);
}

void UIPanel_ShowRewards::TakeRequest(ShowRewardsData& request) {
  season = request.season;
  levelName = request.levelName;
  isDouble = request.isDouble;
  cb = request.cb;
  is_noOpenUI = request.is_noOpenUI;
  // Must be reset for each request. Otherwise, a panel that is shown again would never let its
  // icons fly.
  haveFlown_ = false;
  RefreshRewardData(request);
}

// Also removes the currencies from the list of the request itself. For example, coins, wood, gems
// are shown as wood, gems, coins.
void UIPanel_ShowRewards::RefreshRewardData(ShowRewardsData& request) {
  rewardList_Sort.clear();
  std::vector<MergeRewardItem> currencies;
  // Goes backwards, so that erasing an entry doesn't shift those still to be visited.
  for (size_t i = request.rewardList.size(); i-- > 0;) {
    if (!request.rewardList[i].IsCurrency()) continue;
    currencies.push_back(request.rewardList[i]);
    request.rewardList.erase(request.rewardList.begin() + static_cast<std::ptrdiff_t>(i));
  }
  rewardList_Sort = request.rewardList;
  rewardList_Sort.insert(rewardList_Sort.end(), currencies.begin(), currencies.end());
}

void UIPanel_ShowRewards::RefreshRewardPrefab() {
  for (size_t i = 0; i < rewardList_Sort.size(); ++i) {
    // Cells are kept and reused, so new ones are only created if this request has more rewards
    // than there are cells.
    if (i >= rewardItemList.size()) {
      const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(Consts::Item_Reward, groupTrans);
      const Ref<Item_Reward> cell = object ? object->Get<Item_Reward>() : Ref<Item_Reward>();
      // If the template of the cells is missing, the remaining rewards aren't shown. The player has already
      // received all rewards.
      if (!cell) break;
      rewardItemList.push_back(cell);
    }
    const Ref<Item_Reward> cell = rewardItemList[i];
    cell->Object().SetActive(true);
    // `HideUI` moves the cells to another parent, so a reused cell must be brought back.
    cell->GetNode().SetParent(groupTrans);
    cell->SetData(rewardList_Sort[i], isDouble, static_cast<int>(i));
  }
  // Cells left over from a longer list would otherwise still show their old rewards.
  for (size_t i = rewardList_Sort.size(); i < rewardItemList.size(); ++i)
    rewardItemList[i]->Object().SetActive(false);
  MakeRoom();
}

void UIPanel_ShowRewards::MakeRoom() {
  // The cells form a square grid. Ten rewards need 4 columns, which gives a scale of 3 / 4 = 0.75.
  // Three to nine rewards need at most 3 columns and keep the scale 1.
  const float columns = std::ceil(std::sqrt(static_cast<float>(rewardList_Sort.size())));
  const float scale =
      rewardList_Sort.size() < 3 ? ScaleOfFew : ColumnsInFullSize / std::max(columns, ColumnsInFullSize);
  const Ref<Rect> group = groupTrans->Object().GetRect();
  // Enlarges the group as much as the scale shrinks it: going from scale 1 to 0.75, a width of 300
  // becomes 400, which still covers 300. This must happen before the new scale is set, because it
  // reads the old one.
  group->SetSizeDelta(group->Size() * (group->LocalScale().x / scale));
  group->SetLocalScale(scale);
}

void UIPanel_ShowRewards::LetRewardsFly() {
  if (std::exchange(haveFlown_, true) || rewardList_Sort.empty()) return;
  GameManager::Instance()->Give(
      {.rewards = rewardList_Sort, .reason = season, .show = RewardShow::FlightAlone, .board = levelName});
}

Routine UIPanel_ShowRewards::HideUI() {
  btnClose->SetInteractable(false);
  for (const Ref<Item_Reward>& cell : rewardItemList)
    cell->GetNode().SetParent(UISystem::Instance().topRootTran);
  Tween::Scale(textContinue->GetNode(), 0, 0.3f);
  LetRewardsFly();
  co_await Seconds(0.5f);
  UISystem::Instance().HideUI(this);
}

Routine UIPanel_ShowRewards::OnHideUI() {
  // If the panel is hidden before `OnShowUI` has read the request, read it now. Otherwise, the reward icons
  // wouldn't fly to their places on the screen.
  const std::shared_ptr<ShowRewardsData> request = RequestAs<ShowRewardsData>();
  if (request && rewardList_Sort.empty()) TakeRequest(*request);
  LetRewardsFly();
  // The cells may no longer be children of the panel, so they have to be hidden separately.
  for (const Ref<Item_Reward>& cell : rewardItemList) cell->Object().SetActive(false);
  co_await UIPanelBase::OnHideUI();
}

void UIPanel_ShowRewards::OnDispose() {
  // For the same reason, they are destroyed here and not left to the panel.
  for (const Ref<Item_Reward>& cell : rewardItemList)
    if (cell) cell->Object().Destroy();
}

}  // namespace tansy
