/*
 * Shows the wishing trees in a popup that fades in and out, opened by a tap on an object in the
 * town. When shown, it first lets `WishingTreeManager` start a new day if one has begun, and only
 * then fills the views, so that they work with current numbers. Each view gets the tree at its own
 * index, or is hidden. The check for a new day is then hooked to the timer's update of every
 * second.
 */
#include "game/events/wishing_trees/UIPanel_WishingTree.h"

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/events/wishing_trees/WishingTreeDefinition.h"
#include "game/events/wishing_trees/WishingTreeManager.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/objects/TownTap.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UIPanel_WishingTree)
DERIVED_MEMBERS_OF(UIPanel_WishingTree, UIPanelBase, topResourceManager, mainGroup, btn_Close, t_Tip, t_Desc,
                   item_WishTrees, sprite_CD, sprite_HasGetAll, sprite_CanGet)

namespace {

constexpr const char* TreesBearDailyTerm = "Obj/Dungeon/Function2tips1";
constexpr const char* PickWhatIsRipeTerm = "Obj/Dungeon/Function2tips2";

constexpr float FadeTime = 0.3f;

// Opens the panel when the player taps the wishing notes in the town. Does nothing if the table has no
// wishing trees.
const AddTownTap WishingNote({.thing = "MapArea2_20091_NewWishingNote", .tap = [] {
                                if (!WishingTreeDefinition::wishTreeItemList->empty())
                                  UISystem::Instance().ShowUI(Consts::UIPanel_WishingTree,
                                                              UIShowLayer::TopPopup);
                              }});

// An id that isn't in the area configuration counts as closed, so a tree with such an `unlock`
// stays hidden.
bool IsOpen(const std::string& areaId) {
  const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(areaId);
  return area && area->IsActive(*GameManager::Instance()->User);
}

}  // namespace

void UIPanel_WishingTree::OnInitUI() {
  UIPanelBase::OnInitUI();
  if (topResourceManager) topResourceManager->Object().SetActive(false);
  btn_Close->Clicked.Add(this, [this] {
    // Hides the panel only when the fade has ended; otherwise it would vanish at once.
    Tween::Alpha(mainGroup, 0, FadeTime).OnComplete(this, [this] { UISystem::Instance().HideUI(this); });
  });
}

Routine UIPanel_WishingTree::OnShowUI() {
  // Starts fully transparent, because `Refresh` fades the group in from its present alpha.
  mainGroup->SetAlpha(0);
  const auto newDay = [] { WishingTreeManager::Instance().TryRefreshDataTomorrow(); };
  newDay();
  Refresh();
  Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this, newDay);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_WishingTree::Refresh() {
  t_Tip->SetText(Texts::Get(TreesBearDailyTerm));
  t_Desc->SetText(Texts::Get(PickWhatIsRipeTerm));
  Tween::Alpha(mainGroup, 1, FadeTime);
  const std::vector<WishingTreeDefinition>& trees = *WishingTreeDefinition::wishTreeItemList;
  for (size_t i = 0; i < item_WishTrees.size(); ++i) {
    // The index check has to come first, since it protects `trees[i]`. With 5 views and 3 trees,
    // the views 3 and 4 are hidden.
    const bool isThere = i < trees.size() && IsOpen(trees[i].unlock);
    item_WishTrees[i]->Object().SetActive(isThere);
    if (isThere) item_WishTrees[i]->Refresh(trees[i], this);
  }
}

std::shared_ptr<const Sprite> UIPanel_WishingTree::ReturnItemSprite(WishTreeItemState state) const {
  switch (state) {
    case WishTreeItemState::None:
      return nullptr;
    case WishTreeItemState::CD:
      return sprite_CD;
    case WishTreeItemState::HasGetAll:
      return sprite_HasGetAll;
    case WishTreeItemState::CanGet:
      return sprite_CanGet;
  }
  // Reached only if `state` holds a value outside the enum.
  return nullptr;
}

}  // namespace tansy
