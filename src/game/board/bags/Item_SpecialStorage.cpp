/*
 * Runs a bag cell that is tied to one template. `SetData` stores the template and the level that
 * unlocks it, and `Refresh` works out the look from the player's level and the bags of the current
 * board. A tap hands the template to the panel, and the cell is refreshed only if the panel has
 * moved an item.
 */
#include "game/board/bags/Item_SpecialStorage.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/bags/UIPanel_Store.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

COMPONENT(Item_SpecialStorage)
MEMBERS_OF(Item_SpecialStorage, canvas, go_lock, btn_Item, info, t_Num, itemAlpha)

void Item_SpecialStorage::OnCreate() { btn_Item->Clicked.Add(this, &Item_SpecialStorage::BTNItemClickEvent); }

void Item_SpecialStorage::SetData(Ref<UIPanel_Store> panel, const std::string& templateName, int unlockLv,
                                  bool isTool) {
  m_panel = panel;
  m_unlockLv = unlockLv;
  // The icon and badge depend only on the template, so they are rebuilt only when it changes.
  // Level and bags can change at any time, so `Refresh` always runs.
  if (templateName != m_templateName) {
    m_templateName = templateName;
    info->RefreshPrefabName(templateName);
    icon.Show(templateName, canvas->GetNode());
    t_Num->Object().Parent()->SetActive(isTool);
  }
  Refresh();
}

void Item_SpecialStorage::Refresh() {
  const bool isUnlocked = GameManager::Instance()->playerData->CurrentExpLevel >= m_unlockLv;
  info->Object().SetActive(isUnlocked);
  go_lock->SetActive(!isUnlocked);
  canvas->Object().SetActive(isUnlocked);

  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  // Without a current board both counts are 0, which leaves the cell faded and its button
  // disabled.
  const auto count = [this, &board](const MergeMapData::ItemList MergeMapData::*bag) {
    return board ? std::ranges::count((*board).*bag, m_templateName,
                                      [](const auto& item) { return item->PrefabName; })
                 : 0;
  };
  // The badge counts tools only, but either bag makes the cell usable: with 0 tools and 1
  // container the button is enabled.
  const auto tools = count(&MergeMapData::toolsPackList);
  const bool isThere = tools > 0 || count(&MergeMapData::containerPackList) > 0;
  t_Num->SetText(std::to_string(tools));
  canvas->SetAlpha(isThere ? 1 : 0.6f);
  btn_Item->SetEnabled(isThere);
}

void Item_SpecialStorage::BTNItemClickEvent() {
  if (m_panel->TrySetSpecialItemToMap(m_templateName)) Refresh();
}

}  // namespace tansy
