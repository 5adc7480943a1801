/*
 * Adds the map button for the side boards and fills the panel that it opens. `Refresh` runs
 * whenever the panel is shown, asks `DungeonDefinition` for the current states and fills a cell
 * for each state that has a definition. The cells are cloned from a template when needed and kept
 * in `dungeonItemList` for later calls.
 */
#include "game/events/dungeons/UIPanel_Dungeon.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/events/dungeons/DungeonItem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_Dungeon)
DERIVED_MEMBERS_OF(UIPanel_Dungeon, UIPanelBase, text_Title, btn_Close, dungeonItem, content)

namespace {

// The button is shown once at least one side board has a state. Evaluating `isShown` also updates
// the states and may report a start or an end to analytics.
const AddMapEntry DungeonEntry({.button = "BTN_EnterDungeon",
                                .tap = MapEntry::Opens(Consts::UIPanel_Dungeon, UIShowLayer::Dialog),
                                .isShown =
                                    [] { return !DungeonDefinition::GetCurrentDungeonState().Empty(); },
                                .refreshedBy = "RefreshEvent_CheckBtnDungeon"});

}  // namespace

void UIPanel_Dungeon::OnInitUI() {
  UIBase::OnInitUI();
  // The template is only there to be cloned. `Refresh` activates each clone itself.
  dungeonItem->Object().SetActive(false);
  HideBy(btn_Close);
}

Routine UIPanel_Dungeon::OnShowUI() {
  // The cells are filled before the base class shows the panel, so that it doesn't appear with old
  // states.
  Refresh();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_Dungeon::Refresh() {
  text_Title->SetText(Texts::Get("Obj/Dungeon/Title"));
  size_t used = 0;
  for (const auto& [type, state] : DungeonDefinition::GetCurrentDungeonState()) {
    const DungeonDefinition* const definition = DungeonDefinition::DungeonDefDic->Find(type);
    if (!definition) continue;
    // `used` counts the cells filled so far. With 2 cells and 3 side boards, the first two are
    // reused and the third side board gets a new clone.
    if (used == dungeonItemList.size()) {
      const Ref<DungeonItem> made = dungeonItem->Object().Clone(content)->Get<DungeonItem>();
      made->hideAction = [panel = Ref<UIPanel_Dungeon>(this)] { UISystem::Instance().HideUI(panel); };
      dungeonItemList.push_back(made);
    }
    const Ref<DungeonItem>& cell = dungeonItemList[used++];
    cell->Object().SetActive(true);
    cell->SetData(*definition, state);
  }
  // Cells left over from a call with more side boards are hidden but stay in the list for reuse.
  for (; used < dungeonItemList.size(); ++used) dungeonItemList[used]->Object().SetActive(false);
}

}  // namespace tansy
