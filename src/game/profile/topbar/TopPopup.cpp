/*
 * Shows the level panel from the current player data. The request passed to `UISystem` selects the
 * resource, and for experience `RefreshExp` collects the rewards to display, then updates the bar
 * and rebuilds the reward cells. This happens before the base class shows the panel. Both buttons
 * merely hide it; rewards are granted only in `GetLevelReward`.
 */
#include "game/profile/topbar/TopPopup.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/TopPopupData.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

constexpr const char* LevelIsFullTerm = "Obj/Eliminate/Level/Text2";
constexpr const char* NextLevelBringsTerm = "Obj/Eliminate/Level/Text1";

}  // namespace

COMPONENT(TopPopup)
DERIVED_MEMBERS_OF(TopPopup, UIPanelBase, btn_Close, btn_Okey, text_Title, expItemDesText, levelText, t_Exp,
                   t_Okey, itemTF, scrollBar, particle)

void TopPopup::OnCreate() {
  UIPanelBase::OnCreate();
  uiType = UIType::Popup;
}

void TopPopup::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Okey);
  HideBy(btn_Close);
}

Routine TopPopup::OnShowUI() {
  // With a request of another type, `openType` keeps its previous value.
  if (const auto request = RequestAs<TopPopupData>()) openType = request->openUIType;
  if (openType == TopResourceType::Exp) RefreshExp();
  co_await UIPanelBase::OnShowUI();
}

Routine TopPopup::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  // Switch the effect off only after the panel has been hidden. `RefreshBar` decides about it
  // again the next time.
  particle->SetActive(false);
}

void TopPopup::RefreshExp() {
  text_Title->SetText(Texts::Get("Obj/Eliminate/Level/Title"));
  t_Okey->SetText(Texts::Get(Terms::Ok));
  Rewards rewards;
  GameManager::Instance()->playerData->CanCollectedExp(rewards);
  RefreshBar();
  ShowRewards(rewards);
}

void TopPopup::RefreshBar() {
  const PlayerData& player = *GameManager::Instance()->playerData;
  const int32_t need = player.NextExpLevelNeedExp(), have = player.UnCollectedExp();
  // At the last level `need` is 0, so this is true and the division below is skipped. With 30 of
  // 100 points the bar is at 0.3; with 120 of 100 it is at 1 and the text is "100/100".
  const bool isFull = have >= need;
  levelText->SetText(std::to_string(player.CurrentExpLevel));
  expItemDesText->SetText(Texts::Get(isFull ? LevelIsFullTerm : NextLevelBringsTerm));
  t_Exp->SetText(Format("{0}/{1}", std::min(have, need), need));
  scrollBar->SetValue(isFull ? 1 : static_cast<float>(have) / static_cast<float>(need));
  particle->SetActive(isFull);
}

void TopPopup::ShowRewards(const Rewards& rewards) {
  for (Cell& cell : cells_) {
    // Clear the icon while the cell that contains it still exists.
    cell.icon.Clear();
    cell.ground->Destroy();
  }
  cells_.clear();
  for (const MergeRewardItem& reward : rewards) {
    // This reference is valid only within one pass, because adding the next cell can move the
    // vector's elements.
    Cell& cell = cells_.emplace_back();
    cell.ground = AssetSystem::Instance().Instantiate(Consts::UI_CommomItemBg, itemTF);
    const Ref<SceneObject> icon = cell.icon.Show(reward.ShowRewardPrefabName(), cell.ground->GetNode());
    if (icon) icon->GetNode().SetLocalPosition({0, 30, 0});
    cell.ground->GetNode()
        .FindChild("NeedItemNum")
        ->Object()
        .Get<Text>()
        ->SetText("x" + reward.ShowRewardCountTxt());
  }
}

void TopPopup::GetLevelReward() {
  PlayerData& player = *GameManager::Instance()->playerData;
  if (!player.CollectedExpOneLevel()) return;
  RefreshExp();
  // The level has changed by now, so this compares the remaining experience with the need of the
  // following level.
  if (player.UnCollectedExp() < player.NextExpLevelNeedExp()) UISystem::Instance().HideUI(this);
}

}  // namespace tansy
