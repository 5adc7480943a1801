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

/// What is saved of the event, here and in the cloud.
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

/// The theme that runs for some days, with its chain of tasks: each takes things from the board, pays,
/// brings points towards the stages, and opens those that follow it. Packs are on offer meanwhile, one
/// a day.
///
/// The record of a theme whose tables are missing is left alone, here and in the cloud: its event
/// sleeps until they are back.
class ThemeTaskManager {
 public:
  static ThemeTaskManager& Current() { return *current_; }

  using TaskRef = std::shared_ptr<ThemeTaskItem>;
  /// The task that every theme begins with.
  static constexpr const char* FirstTaskId = "10001";

  bool IsActive = false;
  DateTime FinishTime, NowPackageEndTime;
  ThemeTaskConfig::ActType TTActType = ThemeTaskConfig::ActType::general;
  std::string TTActName;
  ThemeTaskConfig::ThemeTaskStruct ThemeTask;
  /// All tasks of the theme, by their ids.
  static inline RunState<OrderedMap<std::string, TaskRef>> AllOpenThemeTaskDic;
  std::vector<TaskRef> NowOpenThemeTask;
  /// Opened by a completed task. The panel lets them appear, and opens them then.
  std::vector<TaskRef> AddTaskList;
  int32_t CompeleteTaskPointCount = 0;
  int32_t AllTaskPointCount = 0;
  /// The packs on offer, by the days of the event, and the present one.
  std::array<std::string, 3> NowPackageStr;
  int32_t NowPackageIndex = 0;
  /// Where the rewards of the stages fly from, while the panel shows them.
  std::vector<Ref<UI_ThemeTask_StageReward>> StageRewardList;

  /// Opens the event and closes it when its time has come, and saves that.
  bool GetIsOpenThemeTask();
  /// What that has last answered, for those who ask every second.
  bool IsOpen() const { return isOpen_; }
  /// An open task can be completed.
  bool IsShowThemeTaskRedPoint() const;
  /// All that the task needs lies on the main board and in its bags.
  static bool HasAllFor(const ThemeTaskItem& task);

  /// A task that is not open changes nothing.
  void CompleteTask(TaskRef task);
  /// False for one that is open already.
  bool AddNowOpenThemeTask(TaskRef task);

  /// False when the tables have no such theme, or no tasks for it.
  bool StartAct(const std::string& theme, ThemeTaskConfig::ActType variant);
  void CloseAct();
  void ResetTask();
  /// Finds what the tables say of the theme.
  void Init_ThemeTask();
  void LoadLocalInf();
  void SaveData();
  DateTime GetFinishDate() const;
  /// None for a day without packs.
  std::optional<std::vector<int32_t>> GiftIDListByIndex(int32_t slot) const;

  std::string GetSaveDataToFirestore();
  /// A text that can't be read changes nothing.
  void SetSaveDataFromFirestore(const std::string& record);

 private:
  void Load();
  /// A clock that is far ahead ends a theme and begins the next. Once it is right again, the one whose
  /// time it is goes on where the player left it.
  void TakeBack();
  bool Opens();
  bool GoesOn();
  void OfferNextPacks();
  void PayStage();

  bool isLoaded_ = false, isOpen_ = false;
  /// While the saved record is of a theme without tables: the end of its event.
  std::optional<DateTime> sleepsUntil_;

  static inline RunState<ThemeTaskManager> current_;
};

}  // namespace tansy
