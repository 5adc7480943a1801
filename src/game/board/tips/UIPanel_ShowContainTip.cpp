/*
 * Lists what an item can give in a grid of four columns, below a title and a picture of the item
 * that pops up. Each opening takes the name from the request, looks up the definition, fills in
 * the texts and, if a definition was found, builds one `UI_ShowTip_Item` cell per possible output.
 * The cells live until the panel has closed, and their count drives both the placing and the
 * height of the list, so the list must be empty before the next opening.
 */
#include "game/board/tips/UIPanel_ShowContainTip.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/Layout.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ItemOutputs.h"
#include "game/board/tips/UIPanelData_ShowContainTip.h"
#include "game/board/tips/UI_ShowTip_Item.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"

namespace tansy {

namespace {

constexpr const char* MayBeInsideTerm = "Obj/Main/Illustration/Text3";

}  // namespace

COMPONENT(UIPanel_ShowContainTip)
DERIVED_MEMBERS_OF(UIPanel_ShowContainTip, UIPanelBase, btn_Close, lbl_Title, m_LblDiscribe, m_ContainRoot,
                   m_SpawnItemBG)

void UIPanel_ShowContainTip::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_ShowContainTip::OnShowUI() {
  if (const auto request = RequestAs<UIPanelData_ShowContainTip>()) m_PrefabName = request->prefabName;
  itemDefinition = MergeItemDefinition::Find(m_PrefabName);
  m_LblDiscribe->SetText(Texts::Get(MayBeInsideTerm));
  lbl_Title->SetText(itemDefinition ? Texts::Get(itemDefinition->locKey_Name) : "");
  if (itemDefinition) ShowContent();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_ShowContainTip::ShowContent() {
  SaveContainSceneObject.Show(m_PrefabName, m_SpawnItemBG);
  // Starts from nothing so that the tween has something to grow from; at scale 1 the picture would
  // simply stand there.
  m_SpawnItemBG->SetLocalScale(0);
  Tween::Scale(*m_SpawnItemBG, 1, 0.5f).Ease(Ease::OutBack);

  constexpr int Columns = 4;
  const std::vector<std::string> names = MergeRewardItem::GetPotentialDefinitions(itemDefinition->PondId);
  // If the items fill less than one row, centres them.
  const int missing = std::max(0, Columns - static_cast<int>(names.size()));
  // With 2 names, 2 places are missing, so the row starts at -305 + 200 * 2 / 2 = -105 and the
  // cells stand at -105 and 95. Their middle is -5, the same as that of a full row from -305 to
  // 295.
  const float left = spawnPosition.x + static_cast<float>(Offset * missing) / 2;
  for (const std::string& name : names) {
    const int place = static_cast<int>(ItemsInContainList.size());
    if (place == static_cast<int>(ItemOutputs::Most)) break;
    const Vec3 position(left + static_cast<float>(Offset * (place % Columns)),
                        spawnPosition.y - static_cast<float>(Offset * (place / Columns)), 0);
    const Ref<SceneObject> cell = AssetSystem::Instance().Instantiate(Consts::UI_ShowTip_Item, m_ContainRoot,
                                                                      position, Vec3(0), Vec3(0.9f));
    ItemsInContainList.push_back(cell);
    cell->Get<UI_ShowTip_Item>()->RefreshContaner(
        name, itemDefinition->CategoryType == MergeItemCategoryType::boxed);
  }
  // Makes `m_ContainRoot` request the height of its rows. The background of the panel follows this height.
  const int rows = (static_cast<int>(ItemsInContainList.size()) + Columns - 1) / Columns;
  // Rounds up to whole rows: 5 cells give (5 + 3) / 4 = 2 rows and a height of 400.
  Layout::PlaceByHand(m_ContainRoot->Object(), Vec2(0, static_cast<float>(Offset * rows)));
}

Routine UIPanel_ShowContainTip::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  SaveContainSceneObject.Clear();
  for (const Ref<SceneObject>& cell : std::exchange(ItemsInContainList, {})) cell->Destroy();
}

}  // namespace tansy
