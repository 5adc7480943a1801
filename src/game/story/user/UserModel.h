#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/Ref.h"
#include "base/Vectors.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinGroupStatus.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/assets/SystemItem.h"
#include "game/story/tasks/TaskInfo.h"
#include "game/story/tasks/TaskLastAndNewState.h"
#include "game/story/user/IDataModel.h"
#include "game/story/user/StarInfo.h"
#include "game/story/user/UserNotes.h"

namespace tansy {

struct DressUpActiveTaskItem;
struct MergeRewardItem;
struct RewardGrant;
struct TaskItem;
struct ThemeTaskItem;

/// The player's progress in the story, and the looks of the map's objects. Saved as one string under the key
/// "Area_Info". `GameManager` owns the model of the player, which notifies the game of every change. The map
/// can also show the model of another player, which sends no notifications.
class UserModel final : public Referable, public UserNotes {
 public:
  using TaskIds = std::vector<std::string>;
  static constexpr int DataVersion = 8;

  explicit UserModel(bool currUser) : _currUser(currUser) {}

  /// Creates a user model with the progress in the document `json`. If the document is empty, the model is
  /// that of a new game. If `currUser` is true, the model belongs to the player of this device, not to
  /// another player.
  static std::shared_ptr<UserModel> Create(bool currUser, const CustomJSONObject& json);
  /// Resets everything to the state of a new game.
  void Reset();
  /// Returns the document of the saved game; empty in a new game. If the saved text can't be read, keeps a
  /// copy of it and returns an empty document.
  static CustomJSONObject LoadSavedDocument();
  void DeserializeFromJson(const CustomJSONObject& json);
  CustomJSONObject SerializeToJson(UserDataSerializeType type) const;
  /// Reads the saved document again, after the cloud has replaced it.
  void RefreshByLocalData();
  static void MergeData(UserModel* user);
  void OnUserLogin(bool /*launch*/) {}

  /// UTC time in seconds when this object was created. Unused by this game.
  int64_t InstallTime = 0;

  /// Whether this is the model of the player, not of another player whose town is shown.
  bool IsCurrUser() const { return _currUser; }
  bool syncIsDirty = false;
  /// Id of the task that was finished last in this game session.
  std::string last_Task_Id;
  TaskLastAndNewState& GetTaskLastAndNewState() { return *_taskLastAndNewState; }

  // --- Tasks --------------------------------------------------------------------------------

  /// Returns the task's state. For an unknown task, returns a new object with the status `Unactive`; changes
  /// to it are lost.
  std::shared_ptr<osprey::game::TaskInfo> GetTaskInfo(const std::string& id);
  /// Both return whether the task is finished. For an empty id, `IsActive` returns true, and `IsFinished`
  /// returns false.
  bool IsActive(const std::string& taskId);
  bool IsFinished(const std::string& taskId);
  /// Returns whether all tasks are finished; true for an empty list.
  bool IsActive(const TaskIds& taskIds);
  /// Returns whether the story is in one of the given periods. Period i begins when the task `startTasks[i]`
  /// is finished, and ends when `endTasks[i]` is finished. Without an end task, it never ends. Also returns
  /// true if `startTasks` is empty. Used for objects that exist only during a part of the story.
  bool IsActive(const TaskIds& startTasks, const TaskIds& endTasks);
  /// Returns the index of the first period that the story is in, or -1. Period i begins when the task
  /// `startTasks[i]` is finished, and ends when `endTasks[i]` is finished.
  int GetActiveIndex(const TaskIds& startTasks, const TaskIds& endTasks);

  /// Returns the tasks with this status. In closed areas, all tasks count as `Unactive`.
  TaskIds GetTasks(TaskStatus status);
  /// Returns the tasks that belong to a board and have one of the given statuses. If `statuses` is empty, any
  /// status counts. If `levelName` is empty, any board counts. Tasks in closed areas are returned only if
  /// `statuses` contains `Unactive`, and then for all boards.
  TaskIds GetTasksByLevelName(const std::string& levelName, const std::set<TaskStatus>& statuses);
  /// Returns the tasks that belong to an area and have one of the given statuses. If `statuses` is empty, any
  /// status counts.
  TaskIds GetTasks(const std::string& areaId, const std::set<TaskStatus>& statuses);

  /// Finishes a story task: shows what it builds, grants its rewards and saves. If `isMainlineTask` is true,
  /// the player pays its cost. If the task builds nothing, its rewards fly away from the position `flyPos`.
  /// Returns false and changes nothing if the task isn't open or the player can't pay.
  bool CompleteTask(const TaskItem& taskItem, Vec3 flyPos, bool isMainlineTask);
  /// Finishes a task of a theme event, and takes the items that it costs from the board. Defined in
  /// game/events/UserModel.EventTasks.cpp.
  bool CompleteTask(std::shared_ptr<ThemeTaskItem> taskItem, Vec3 flyPos);
  /// Finishes a task of the dress-up event, and takes the items that it costs from the board. Defined in
  /// game/events/UserModel.EventTasks.cpp.
  bool CompleteTask(std::shared_ptr<DressUpActiveTaskItem> taskItem, Vec3 flyPos);
  /// Plays the cut scene `buildId`, which shows what a task builds. If `buildId` is empty, only updates the
  /// stars on the map. Each star marks an open task.
  void WaitExitUIAndPlayCutscene(const std::string& buildId);
  void AnalyticsTask(const TaskItem& taskItem);
  void TrickRecore(const std::string& taskId);
  void CheckAreaFTask(const std::string& key, int area);

  // --- Looks --------------------------------------------------------------------------------

  std::shared_ptr<SkinStatus> GetSkinStatus(const std::string& id);
  /// Returns the looks that a group of skins offers in this game session, selected at random; nullptr if
  /// there is no such group. A skin is the set of looks among which the player can choose for an object.
  std::shared_ptr<SkinGroupStatus> GetSkinGroupStatus(const std::string& groupId);
  bool IsLockSkin(const std::string& id, int index);
  std::vector<SkinConfig::ItemRef> GetUnlockSkins(const std::string& id);
  /// Gives the player the look with this key, such as "Couch_2", and selects it. Unused by this game.
  void GetSkin(const std::string& key, TrackGotSource trackSource, bool newSkin);

  // --- Maps, sounds and counters --------------------------------------------------------------

  MapType CurrentMap() const { return _currentMap; }
  void SetCurrentMap(MapType map);
  MapType LastMap() const { return _lastMap; }

  /// The coins of an earlier game. Always 0 in this game.
  int Cash() const { return _cash; }
  void AddCash(int num);
  void ReduceCash(int num) { AddCash(-num); }
  StarInfo& Stars() { return *_starInfo; }
  bool MusicEnabled() const { return _musicEnabled; }
  void SetMusicEnabled(bool on);
  bool SoundEnabled() const { return _soundEnabled; }
  void SetSoundEnabled(bool on);
  /// Number of the player's portrait, 1 to 15, chosen at random. Unused by this game.
  int AvatarId() const { return _avatarId; }

  /// Reads the type and the subtype from the name of an earlier game's item, such as "Prop-Spoon".
  static void GetTypeBySystemId(std::string_view systemId, SysteItemType& type, SystemItemSubtype& subType);
  static SystemItemSubtype GetSystemItemSubtype(SysteItemType type, std::string_view value);

  // --- Data models ------------------------------------------------------------------------------

  template <class T>
  std::shared_ptr<T> GetDataModel() {
    Init();
    for (const std::shared_ptr<IDataModel>& model : _dataModels)
      if (auto found = std::dynamic_pointer_cast<T>(model)) return found;
    return nullptr;
  }
  void ResetDataModels();
  void ChangeDataModelsUID();

  // --- Legacy, in UserModel.Legacy.cpp. Unused by this game. ------------------------------------

  /// Raised when the device's id changes, with the new id.
  static constexpr const char* DEVIDChangeEvent = "UserModelDEVIDChangeEvent";
  // Nothing raises these events.
  static constexpr const char* ServerOverriderEvent = "UserModel_ServerOverriderEvent";
  static constexpr const char* FRIEND_LIST_CHANGE_EVENT = "FRIEND_LIST_CHANGE_EVENT";
  static constexpr const char* USER_MODEL_RESET_EVENT = "USER_MODEL_RESET_EVENT";
  static constexpr const char* FACEBOOK_TAG_CHANGED = "FACEBOOK_TAG_CHANGED";
  static constexpr const char* OBJECT_NAME_CHANGED = "OBJECT_NAME_CHANGED";
  static constexpr const char* USER_MODEL_LANGUAGE_CODE_CHANGED = "USER_MODEL_LANGUAGE_CODE_CHANGED";
  static constexpr const char* UpdateGiftSendEvent = "UserModelUpdateGiftSendEvent";
  static constexpr const char* UpdateGiftAskedEvent = "UserModelUpdateGiftAskedEvent";

  /// Returns an id that is unique to this installation. It is created once and stored on the device.
  static std::string GetUniqueID();
  const std::string& devId() const { return _devId; }
  const std::string& fbId() const { return _fbId; }
  /// Sets the device's id. In the player's own model, also resets the data that belongs to the previous id,
  /// such as the last finished task.
  void devId(const std::string& id);
  /// Sets the player's Facebook id. In the player's own model, also resets the data that belongs to the
  /// previous id, such as the last finished task.
  void fbId(const std::string& id);
  void ChangeUID();

  /// Finds the objects on this player's map whose look is still locked for another player, `user`.
  /// `IsNoticeSkin` then returns true for these objects.
  void UpdateNoticeSkin(UserModel& user);
  bool IsNoticeSkin(const std::string& id) const { return _noticeSkinIds.contains(id); }

  bool IsAllActive(const TaskIds& startTasks, const TaskIds& endTasks);
  /// Returns whether the player has finished all tasks of an area. Unlike the other functions under "Legacy",
  /// this one is used by the game.
  bool GetAreaIsFnished(const std::string& areaId);
  MapType CurrentTopMap();
  int CashBase() const { return _cash; }
  void AddActiveTaskByEditor() {}
  void SerializeDataModels(CustomJSONObject& json, UserDataSerializeType type);
  void DeserializeDataModels(const CustomJSONObject& json, UserDataDeserializeType type);

 private:
  void Init();
  /// Finishes a task of any event: takes the needed items from the board, calls `complete`, grants the
  /// rewards and saves.
  void FinishEventTask(const std::string& board, const std::vector<MergeRewardItem>& needs,
                       const std::function<void()>& complete, const RewardGrant& grant);
  bool HasBegun(const TaskIds& startTasks, size_t index);
  bool HasEnded(const TaskIds& endTasks, size_t index);

  bool _currUser;
  OrderedMap<std::string, std::shared_ptr<osprey::game::TaskInfo>> _tasks;
  /// Tasks in the saved game that this version of the game doesn't have. They are saved again unchanged.
  OrderedMap<std::string, CustomJSONObject> unknownTasks_;
  OrderedMap<std::string, std::shared_ptr<SkinStatus>> _skins;
  OrderedMap<std::string, std::shared_ptr<SkinGroupStatus>> _skinGroups;
  std::unique_ptr<TaskLastAndNewState> _taskLastAndNewState;
  std::unique_ptr<StarInfo> _starInfo;
  std::vector<std::shared_ptr<IDataModel>> _dataModels;
  MapType _currentMap = MapType::House;
  MapType _lastMap = MapType::House;
  int _cash = 0;
  bool _musicEnabled = true;
  bool _soundEnabled = true;
  int _avatarId = 0;
  std::string _devId, _fbId;
  std::set<std::string> _noticeSkinIds;
};

}  // namespace tansy
