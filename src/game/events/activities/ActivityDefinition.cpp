/*
 * Turns the rows of the activity table into shared definitions and tells whether an activity's
 * time window is open. `Init` reads the type of a row first, lets `LoadBaseData` fill in the rest,
 * and then files the result by type in one of three static collections. The dictionary with one
 * activity per type is also searched when a story task is done, to report the start of what that
 * task unlocks.
 */
#include "game/events/activities/ActivityDefinition.h"

#include "base/DateTime.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/tables/TableReader.h"
#include "game/story/tasks/AtTaskDone.h"
#include "game/story/tasks/TaskConfig.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

constexpr const char* ActivityTable = "ActivityCount";

// Theme tasks and chessboard activities are kept in the other two collections, so no start is
// reported for them here. An `Unlock` of nullopt equals no task id.
const AtTaskDone ActivityOfTask({.turn = 40, .take = [](const TaskItem& task) {
                                   for (const auto& [type, activity] :
                                        *ActivityDefinition::ActivityDefinitionsDict)
                                     if (activity->Unlock == task.id)
                                       AnalyticsUtil::trackActivityStart(EnumText(activity->actType));
                                 }});

// Only checks that the text is a time. The field stays a string, which `IsWindowOpen` parses again
// with the same UTC default. An empty cell is accepted and means that there is no window.
void Moment(const TableCell& cell, std::string& text) {
  text = cell.Text();
  if (DateTime read; !text.empty() && !DateTime::TryParse(text, ZoneIfNone::Utc, read)) cell.Reject("moment");
}

}  // namespace

bool ActivityDefinition::IsWindowOpen() const {
  DateTime begin, end;
  const DateTime now = Osprey::Timer::TimerSystem::ServerUtcNow();
  // Both limits are exclusive: at exactly `begin` or `end` the window is closed.
  return DateTime::TryParse(ActTimeMin, ZoneIfNone::Utc, begin) &&
         DateTime::TryParse(ActTimeMax, ZoneIfNone::Utc, end) && begin < now && now < end;
}

void ActivityDefinition::LoadBaseData(const TableRow& row) {
  using Activity = ActivityDefinition;
  static const auto gift = [](size_t place) {
    return [place](Activity& activity, const TableCell& cell) { cell.Read(activity.Gift[place]); };
  };
  static const TableColumns<Activity> columns = {
      {"ID", &Activity::ActId},
      {"Type",
       [](Activity& activity, const TableCell& cell) {
         const std::vector<std::string> parts = cell.Split(';');
         activity.Type = parts[0];
         // Depends on `actType`, which `Init` has to set before it calls `LoadBaseData`. For other
         // types, or without exactly two parts, `ThemeTaskType` keeps its default.
         if (parts.size() == 2 && activity.actType == ActType::ThemeTask)
           cell.ReadName(parts[1], activity.ThemeTaskType);
       }},
      {"unlock", [](Activity& activity, const TableCell& cell) { activity.Unlock = cell.Text(); }},
      {"unlockLV", &Activity::UnlockLV},
      {"ActiveOpenTimeMin", &Activity::ActTimeMin, Moment},
      {"ActiveOpenTimeMax", &Activity::ActTimeMax, Moment},
      {"TriggerGift", gift(0)},
      {"NextGiftID1", gift(1)},
      {"NextGiftID2", gift(2)},
  };
  ReadRow(*this, ActivityTable, row, columns);
}

void ActivityDefinition::Init() {
  // Cleared first, so that another call replaces the activities instead of adding them to the
  // lists a second time.
  ActivityDefinitionsDict->Clear();
  ActivityDefinitionsDictList->Clear();
  ChessActivityDefinitionsDictList->Clear();
  for (const TableRow& row : RowsOf(ActivityTable)) {
    const auto activity = std::make_shared<ActivityDefinition>();
    WithCell(ActivityTable, row, "ActivityType",
             [&activity](const TableCell& cell) { cell.Read(activity->actType); });
    activity->LoadBaseData(row);
    switch (activity->actType) {
      case ActType::None:
        break;
      case ActType::ThemeTask:
        (*ActivityDefinitionsDictList)[ActType::ThemeTask].push_back(activity);
        break;
      case ActType::Chessboard:
        (*ChessActivityDefinitionsDictList)[ActType::Chessboard].push_back(activity);
        break;
      default:
        // If the table has several rows of this type, only the first row is used.
        if (!ActivityDefinitionsDict->Has(activity->actType))
          ActivityDefinitionsDict->Add(activity->actType, activity);
    }
  }
}

}  // namespace tansy
