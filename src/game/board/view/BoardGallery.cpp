#include "game/board/view/BoardGallery.h"

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(BoardGallery)

void BoardGallery::OnBegin() {
  MergeLevelManager& boards = MergeLevelManager::Instance();
  const MapDefinition* const main =
      MapDefinition::TotalDefinitionsDict->Find(MergeLevelManager::MapName_Main);
  // If the scene was opened without the game's tables, there is no board to show.
  if (!main) return;
  // Changes a copy of the main board's layout, so that the player's own board stays as it is.
  MapDefinition layout = *main;
  layout.LevelName = "Gallery";
  const auto board = std::make_shared<MergeMapData>(layout);
  board->itemDataDict.Clear();
  boards.totalMapDataDict.Set(layout.LevelName, board);

  const DateTime soon = Osprey::Timer::TimerSystem::UtcNow().AddSeconds(99);
  int32_t column = 0;
  const auto put = [&](const char* name) {
    const Osprey::IntVector2 cell{++column, 5};
    const auto item = MergeItemData::Create(name, cell);
    board->ChangeItemData(cell, item, false);
    return item;
  };
  put("A_a6");
  put("A_a1");
  put("A_a5")->IsLocked = true;
  const auto floating = put("A_b7");
  floating->IsInBubble = true;
  floating->bubbleDieTime = soon;
  const auto resting = put("ConA_4");
  resting->totalChargedCount = 0;
  resting->ChargeFinishDate = soon;
  put("ToolBox_3");
  put("ConA_4");
  // Fills the top rows of the board with one of each item that belongs to no chain, such as chests. Leaves
  // out items of the category `nocdbuff`, since they would end the cooldown of the generator `resting`.
  int place = 0;
  for (const auto& [name, definition] : *MergeItemDefinition::TotalDefinitionsDict) {
    const Osprey::IntVector2 cell{place % 7 + 1, place / 7 + 1};
    if (definition->HasChain() || !definition->CanSelect || board->itemDataDict.Has(cell) ||
        definition->CategoryType == MergeItemCategoryType::nocdbuff)
      continue;
    board->ChangeItemData(cell, MergeItemData::Create(name, cell), false);
    ++place;
  }
  boards.ShowMergePanelByLevelType(layout.LevelName);
}

}  // namespace tansy
