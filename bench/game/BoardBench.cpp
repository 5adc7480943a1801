// Measures a frame of the board without drawing it. The board is full and has six customers; either nothing
// moves, or an item is dragged. The budget is 0.3 ms for the board on which nothing moves.

#include "Compare.h"
#include "engine/input/Input.h"
#include "game/RunningGame.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/orders/customers/TaskOrderSystem.h"

namespace tansy {
namespace {

/// The game with its board open and an item on each cell.
class OpenBoard : public RunningGame {
 public:
  OpenBoard() {
    MergeLevelManager& boards = MergeLevelManager::Instance();
    const auto board = boards.Find(MergeLevelManager::MapName_Main);
    std::vector<std::string> things;
    for (const auto& [name, definition] : *MergeItemDefinition::TotalDefinitionsDict)
      if (definition->CategoryType == MergeItemCategoryType::simple && definition->HasChain())
        things.push_back(name);
    size_t next = 0;
    for (const auto& [cell, grid] : board->gridDataDict)
      board->ChangeItemData(cell, MergeItemData::Create(things[next++ % things.size()], cell), false);
    std::vector<TaskOrderRef>& orders = TaskOrderSystem::Instance().currentList;
    while (orders.size() < 6) {
      const auto order = std::make_shared<TaskOrder>(1);
      order->needItems = {{things[orders.size()], 1, ""}, {things[orders.size() + 9], 2, ""}};
      order->rewardItem = {"coins", 5, ""};
      orders.push_back(order);
    }
    boards.ShowMergePanelByLevelType(board->LevelName);
    Run(240);
  }
};

void FullBoardAtRest(benchmark::State& state) {
  const OpenBoard board;
  for (auto _ : state) Engine::Step(RunningGame::Frame);
}
void FullBoardWithADrag(benchmark::State& state) {
  const OpenBoard board;
  const Vec2 middle(270, 400);
  Input::Press(0, middle);
  Engine::Step(RunningGame::Frame);
  int moves = 0;
  for (auto _ : state) {
    Input::Move(0, middle + Vec2(static_cast<float>(++moves % 200), 20));
    Engine::Step(RunningGame::Frame);
  }
}
BENCHMARK(FullBoardAtRest)->Unit(benchmark::kMicrosecond);
BENCHMARK(FullBoardWithADrag)->Unit(benchmark::kMicrosecond);
COMPARE(FullBoardWithADrag, FullBoardAtRest);

}  // namespace
}  // namespace tansy
