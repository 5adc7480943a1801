#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "base/Ref.h"
#include "base/RunState.h"
#include "game/events/theme_tasks/ThemeTaskItem.h"

namespace tansy {

class UI_ThemeTask_StageReward;

/// The saved state of the theme tasks, on the device and in the cloud.
struct TTManagerData {
  std::vector<std::shared_ptr<ThemeTaskItem>> NowThemeTask;
  int32_t CompTaskPointCount = 0;
  std::string NowActName;
  ThemeTaskConfig::ActType NowActType = ThemeTaskConfig::ActType::general;
  bool NowIsAct = false;
  DateTime NowActFinishTime, NowGiftEndTime;
  MEMBERS(TTManagerData, NowThemeTask, CompTaskPointCount, NowActName, NowActType, NowIsAct, NowActFinishTime,
          NowGiftEndTime)
};

/// The theme tasks. A theme runs for some days and has a chain of tasks. Each task costs items of the board,
/// gives rewards and points, and opens the tasks that follow it. A stage is a number of points at which the
/// player gets an additional reward. A theme can also offer packs, which change every day.
///
/// If the tables of the saved theme are missing, the event is closed, and its record is kept. Another theme
/// can only start after the saved one has ended, and then replaces the record.
class ThemeTaskManager {
 public:
  static ThemeTaskManager& Current() { return *current_; }

  using TaskRef = std::shared_ptr<ThemeTaskItem>;
  /// The id of the first task of every theme.
  static constexpr const char* FirstTaskId = "10001";

  /// Whether a theme is running. Stays true after the theme's end until `GetIsOpenThemeTask` is called.
  bool IsActive = false;
  DateTime FinishTime, NowPackageEndTime;
  ThemeTaskConfig::ActType TTActType = ThemeTaskConfig::ActType::general;
  std::string TTActName;
  ThemeTaskConfig::ThemeTaskStruct ThemeTask;
  /// All tasks of the current theme, by their ids.
  static inline RunState<OrderedMap<std::string, TaskRef>> AllOpenThemeTaskDic;
  std::vector<TaskRef> NowOpenThemeTask;
  /// New tasks that `UIPanel_ThemeTask` has not shown yet. A new task opens when the panel first shows it.
  std::vector<TaskRef> AddTaskList;
  int32_t CompeleteTaskPointCount = 0;
  int32_t AllTaskPointCount = 0;
  /// The ids of the packs that the theme offers, in up to three groups. The groups are offered one after
  /// another, each for a day. The ids of a group are separated by ";".
  std::array<std::string, 3> NowPackageStr;
  /// The index in `NowPackageStr` of the group that is on offer.
  int32_t NowPackageIndex = 0;
  /// The marks of the stages in the panel. The rewards of the stages fly from there.
  std::vector<Ref<UI_ThemeTask_StageReward>> StageRewardList;

  /// Opens or closes the event according to the time, and saves the state. Returns whether it is open.
  bool GetIsOpenThemeTask();
  /// Returns the last result of `GetIsOpenThemeTask`. Cheaper, for callers that need it every second.
  bool IsOpen() const { return isOpen_; }
  /// Returns whether the player has all items for at least one open task.
  bool IsShowThemeTaskRedPoint() const;
  /// Returns whether the main board and its bags have all items that the task needs.
  static bool HasAllFor(const ThemeTaskItem& task);

  /// Ends a task, adds its points and unlocks the tasks that follow it. Does nothing if the task isn't open.
  /// To let the player complete a task, call `UserModel::CompleteTask`, which also takes the needed items and
  /// gives the task's rewards.
  void CompleteTask(TaskRef task);
  /// Opens a task. Returns false if it is already open.
  bool AddNowOpenThemeTask(TaskRef task);

  /// Starts a theme. Returns false if the tables lack the theme, its first task or its duration.
  bool StartAct(const std::string& theme, ThemeTaskConfig::ActType variant);
  void CloseAct();
  void ResetTask();
  /// Reads the theme, its tasks and its packs from the tables.
  void Init_ThemeTask();
  void LoadLocalInf();
  void SaveData();
  /// Returns when the theme would end if it started now. `FinishTime` is when it really ends.
  DateTime GetFinishDate() const;
  /// Returns the ids of a group of packs. `slot` is the index of the group in `NowPackageStr`. Returns
  /// nullopt if the group is missing, is empty, or has more than three packs.
  std::optional<std::vector<int32_t>> GiftIDListByIndex(int32_t slot) const;

  std::string GetSaveDataToFirestore();
  /// Replaces the saved state by the one from the cloud. Ignores a string that can't be parsed.
  void SetSaveDataFromFirestore(const std::string& record);

 private:
  void Load();
  bool StartIfDue();
  bool UpdateOrClose();
  void OfferNextPacks();
  void PayStage();

  bool isLoaded_ = false, isOpen_ = false;
  /// The time at which the saved theme ends, if its tables are missing; otherwise nullopt. No other theme
  /// starts before this time, so that the saved theme can continue once its tables are back.
  std::optional<DateTime> wakeTime_;

  static inline RunState<ThemeTaskManager> current_;
};

}  // namespace tansy
