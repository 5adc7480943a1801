/*
 * Reads the table of one theme into tasks by row id. Each row is first read into a TaskRow, and
 * its two aims are then joined into the single needs text that a task keeps.
 */
#include "game/events/theme_tasks/ThemeTaskDefinition.h"

#include <optional>

#include "game/board/rewards/RewardCells.h"
#include "game/events/activities/JoinedCells.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

// Exists only while a row is read, because the aims come from two columns.
struct TaskRow : ThemeTaskItem {
  JoinedCells aims;
};

const TableColumns<TaskRow> TaskColumns = {
    {"Aim1",
     [](TaskRow& task, const TableCell& cell) { Cells::RewardText(cell, task.aims.first.emplace()); }},
    {"Aim2",
     [](TaskRow& task, const TableCell& cell) { Cells::RewardText(cell, task.aims.second.emplace()); }},
    {"Next",
     [](TaskRow& task, const TableCell& cell) {
       // An empty cell leaves the list empty, so completing the task opens no others.
       if (!cell.Text().empty()) task.NextId = cell.Split(';');
     }},
    {"Text_Key", &TaskRow::taskDescribe},
    {"Rate",
     [](TaskRow& task, const TableCell& cell) {
       // A cell without a readable number counts as 10 points.
       if (!cell.Read(task.getRate)) task.getRate = 10;
     }},
    {"FixReward", &TaskRow::fixrewardItem, Cells::RewardText},
    {"generalReward", &TaskRow::G_rewardItem, Cells::RewardText},
    {"batterpassReward", &TaskRow::B_rewardItem, Cells::RewardText},
    {"exchangeReward", &TaskRow::E_rewardItem, Cells::RewardText},
};

}  // namespace

void ThemeTaskDefinition::LoadTTConfigByName(const std::string& name) {
  Key = name;
  items.Clear();
  for (const TableRow& row : RowsOf(name, TableForm::Sheet)) {
    TaskRow task;
    task.id = row.id;
    ReadRow(task, name, row, TaskColumns);
    // The aims are complete only after ReadRow.
    task.needItems = task.aims.Text();
    // Only the ThemeTaskItem part of the row is moved into the map; the aims are dropped.
    items.Set(row.id, std::make_shared<ThemeTaskItem>(std::move(task)));
  }
}

}  // namespace tansy
