#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeGrid.h"
#include "game/shell/manager/GameManager.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"

namespace tansy {

/// A board of four by three cells without views. The test defines its own items: wood of three levels, a
/// stone, a tree that produces wood, and tools that change other items.
class RulesTest : public GameTest, protected MainBoard {
 protected:
  using Category = MergeItemCategoryType;
  static constexpr int Columns = 4, Rows = 3;

  RulesTest() {
    MergeItemDefinition::TotalDefinitionsDict->Clear();
    MergeItemChain::TotalChainsDict->Clear();
    for (int level = 1; level <= 3; ++level)
      Define("W" + std::to_string(level), [level](MergeItemDefinition& wood) {
        wood.locKey_Chain = "Wood";
        wood.Level = wood.ChainPosition = level;
        wood.CanMerge = wood.CanUseTool = true;
        if (level < 3) wood.MergeOutputPrefab = "W" + std::to_string(level + 1);
      });
    Define("Stone", [](MergeItemDefinition&) {});
    Define("Tree", [](MergeItemDefinition& tree) {
      tree.CategoryType = Category::container;
      tree.NeedEnergy = true;
      tree.PondId = "W1";
      tree.CanSpawnCountByOneCharge = 2;
      tree.TotalChargeCount = 1;
      tree.ChargeLoopCDSecond = 60;
    });
    Define("Joker", [](MergeItemDefinition&) {});
    Define("Splitter", [](MergeItemDefinition&) {});
    Define("Better", [](MergeItemDefinition& tool) { tool.CategoryType = Category::universal; });
    Define("Halves", [](MergeItemDefinition& tool) { tool.CategoryType = Category::splitUp; });
    Define("Broom", [](MergeItemDefinition& tool) { tool.CategoryType = Category::clean; });

    MapDefinition layout;
    layout.LevelName = MergeLevelManager::MapName_Main;
    layout.LevelType = MergeLevelType::mainLine;
    for (int y = 1; y <= Rows; ++y)
      for (int x = 1; x <= Columns; ++x) layout.gridDataDict[{x, y}].GridPos = {x, y};
    MergeLevelManager::Instance().totalMapDataDict.Set(layout.LevelName,
                                                       std::make_shared<MergeMapData>(layout));
    MergeLevelManager::Instance().ChangeMergeLevelByLevelType(layout.LevelName);
    rules = Scene::Create("Rules")->Add<MergeController>();
    rules->SetMergeSystem({});
  }

  /// Adds the objects that the rules normally get from the board's screen. The first two cells are templates,
  /// of which all other cells are copies.
  void AddScreen() {
    const Ref<Node> canvas = Scene::FindFirst<Canvas>()->GetNode();
    const auto root = [&](const char* name) -> Ref<Node> { return Scene::Create(name, canvas)->GetNode(); };
    rules->gridRoot = root("Grid");
    rules->gridRoot->Object().GetRect()->SetSizeDelta({1050, 1350});
    rules->gridRoot->Object().Add<GridLayout>()->SetCellSize({150, 150});
    for (const char* name : {"Floor_1", "Floor_2"})
      rules->gridprefabList.push_back(Scene::Create(name, *rules->gridRoot)->Add<MergeGrid>());
    rules->mapRoot = root("Map");
    rules->dragPanelTran = root("Drag");
  }

  static void Define(const std::string& name, const std::function<void(MergeItemDefinition&)>& fill) {
    auto definition = std::make_shared<MergeItemDefinition>();
    definition->PrefabName = name;
    fill(*definition);
    MergeItemDefinition::TotalDefinitionsDict->Set(name, definition);
    MergeItemChain::AddToChain(definition);
  }

  /// Returns the items in all cells, row by row, such as "W1 . . Tree/. . . ./. . . .". An "L" at the end
  /// means that an item is locked, a "B" that it is in a box.
  static std::string Cells() {
    std::string cells;
    for (int y = 1; y <= Rows; ++y)
      for (int x = 1; x <= Columns; ++x) {
        const ItemRef* const item = Board().itemDataDict.Find({x, y});
        cells +=
            item ? (*item)->PrefabName + ((*item)->IsInBox ? "B" : "") + ((*item)->IsLocked ? "L" : "") : ".";
        cells += x < Columns ? " " : y < Rows ? "/" : "";
      }
    return cells;
  }
  void DropOn(const ItemRef& item, Cell cell) { rules->TryMergeItem(item, cell); }
  /// Selects the item and taps it again. The second tap uses the item.
  void Tap(const ItemRef& item) {
    rules->SetCurrentSelectData(item);
    rules->OnClickSelectItem(item);
  }

  Ref<MergeController> rules;
};

}  // namespace tansy
