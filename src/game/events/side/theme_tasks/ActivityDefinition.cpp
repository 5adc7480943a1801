/*
 * Reads the activity table and sorts its rows by kind into three collections. Theme tasks and
 * chessboards can have several activities each and go into lists; the other kinds have one entry
 * each in `ActivityDefinitionsDict`. The collections share immutable objects.
 */
#include "game/events/side/theme_tasks/ActivityDefinition.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void ActivityDefinition::Init() {
  using Activity = ActivityDefinition;
  // Makes a reader for one place in `Gift`. The place is captured by value, because the reader
  // outlives this call.
  static const auto gift = [](size_t place) {
    return [place](Activity& activity, const TableCell& cell) { cell.Read(activity.Gift[place]); };
  };
  static const TableColumns<Activity> columns = {
      {"ActivityType",
       [](Activity& activity, const TableCell& cell) {
         if (!TryParseEnum(cell.Text(), activity.actType)) cell.Reject("kind of activity");
       }},
      {"ID", &Activity::ActId},
      {"Type",
       [](Activity& activity, const TableCell& cell) {
         const std::vector<std::string> parts = cell.Split(';');
         activity.Type = parts[0];
         // "a;b" gives `Type` "a" and looks up "b" as the kind of theme task. This needs `actType`
         // to be set already, so the "ActivityType" column has to be read before this one.
         if (parts.size() == 2 && activity.actType == ActType::ThemeTask)
           TryParseEnum(parts[1], activity.ThemeTaskType);
       }},
      {"unlock", &Activity::Unlock},
      {"unlockLV", &Activity::UnlockLV},
      {"ActiveOpenTimeMin", &Activity::ActTimeMin},
      {"ActiveOpenTimeMax", &Activity::ActTimeMax},
      {"TriggerGift", gift(0)},
      {"NextGiftID1", gift(1)},
      {"NextGiftID2", gift(2)},
  };

  // All three are emptied before reading, so that a repeated `Init` doesn't append to the old
  // lists.
  ActivityDefinitionsDict->Clear();
  ActivityDefinitionsDictList->Clear();
  ChessActivityDefinitionsDictList->Clear();
  for (Activity& row : ReadTable("ActivityCount", columns)) {
    const ActivityRef activity = std::make_shared<const Activity>(std::move(row));
    switch (activity->actType) {
      case ActType::None:
        // Rows without a kind are dropped.
        break;
      case ActType::ThemeTask:
        (*ActivityDefinitionsDictList)[ActType::ThemeTask].push_back(activity);
        break;
      case ActType::Chessboard:
        (*ChessActivityDefinitionsDictList)[ActType::Chessboard].push_back(activity);
        break;
      default:
        // The kind is the key, so there is room for just one activity of each such kind.
        ActivityDefinitionsDict->Set(activity->actType, activity);
    }
  }
}

}  // namespace tansy
