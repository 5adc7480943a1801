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

/// How far the player is in the story, and which looks the objects of the map have. Saved as
/// one text, "Area_Info". The player's own model is held by the game manager and tells the
/// game of every change; the map can show another one, which is silent.
class UserModel final : public Referable, public UserNotes {
 public:
  using TaskIds = std::vector<std::string>;
  static constexpr int DataVersion = 8;

  explicit UserModel(bool currUser) : _currUser(currUser) {}

  /// With what the document says, if there is one.
  static std::shared_ptr<UserModel> Create(bool currUser, const CustomJSONObject& json);
  /// Everything as in a new game.
  void Reset();
  /// What the store holds; none in a new game. A text that can't be read is kept beside the next one.
  static CustomJSONObject Saved();
  void DeserializeFromJson(const CustomJSONObject& json);
  CustomJSONObject SerializeToJson(UserDataSerializeType type) const;
  /// Takes up what the store holds now, after a cloud restore.
  void RefreshByLocalData();
  static void MergeData(UserModel* user);
  void OnUserLogin(bool /*launch*/) {}

  /// UTC seconds of the run's own creation of the model.
  int64_t InstallTime = 0;

  bool IsCurrUser() const { return _currUser; }
  bool syncIsDirty = false;
  /// The task that was finished last in this run.
  std::string last_Task_Id;
  TaskLastAndNewState& GetTaskLastAndNewState() { return *_taskLastAndNewState; }

  // --- Tasks --------------------------------------------------------------------------------

  /// An unknown task reads as one that is not open; nothing done to it lasts.
  std::shared_ptr<osprey::game::TaskInfo> GetTaskInfo(const std::string& id);
  /// Finished, or no task at all.
  bool IsActive(const std::string& taskId);
  bool IsFinished(const std::string& taskId);
  /// All of them are finished.
  bool IsActive(const TaskIds& taskIds);
  /// Whether something that begins and ends with tasks is there now, in any of its spans. An end
  /// that the list lacks never comes.
  bool IsActive(const TaskIds& startTasks, const TaskIds& endTasks);
  /// The first such span, or -1.
  int GetActiveIndex(const TaskIds& startTasks, const TaskIds& endTasks);

  /// In areas that are closed every task counts as not open.
  TaskIds GetTasks(TaskStatus status);
  // Without statuses, tasks in any.
  TaskIds GetTasksByLevelName(const std::string& levelName, const std::set<TaskStatus>& statuses);
  TaskIds GetTasks(const std::string& areaId, const std::set<TaskStatus>& statuses);

  /// Finishes a story task: takes its cost when `isMainlineTask`, shows what it builds, saves,
  /// and grants its rewards. False, and nothing happens, unless it is open and paid for.
  bool CompleteTask(const TaskItem& taskItem, Vec3 flyPos, bool isMainlineTask);
  /// The same for the tasks of the events, which are always paid with items. UserModel.EventTasks.cpp has
  /// them, beside the events.
  bool CompleteTask(std::shared_ptr<ThemeTaskItem> taskItem, Vec3 flyPos);
  bool CompleteTask(std::shared_ptr<DressUpActiveTaskItem> taskItem, Vec3 flyPos);
  /// Plays what the task builds; without a scene the map's stars are set anew.
  void WaitExitUIAndPlayCutscene(const std::string& buildId);
  void AnalyticsTask(const TaskItem& taskItem);
  void TrickRecore(const std::string& taskId);
  void CheckAreaFTask(const std::string& key, int area);

  // --- Looks --------------------------------------------------------------------------------

  std::shared_ptr<SkinStatus> GetSkinStatus(const std::string& id);
  /// None for what is no group.
  std::shared_ptr<SkinGroupStatus> GetSkinGroupStatus(const std::string& groupId);
  bool IsLockSkin(const std::string& id, int index);
  std::vector<SkinConfig::ItemRef> GetUnlockSkins(const std::string& id);
  void GetSkin(const std::string& key, int trackSource, bool newSkin);

  // --- Maps, sounds and counters --------------------------------------------------------------

  MapType CurrentMap() const { return _currentMap; }
  void SetCurrentMap(MapType map);
  MapType LastMap() const { return _lastMap; }

  /// Only counters read it: nothing gives any.
  int Cash() const { return _cash; }
  void AddCash(int num);
  void ReduceCash(int num) { AddCash(-num); }
  StarInfo& Stars() { return *_starInfo; }
  bool MusicEnabled() const { return _musicEnabled; }
  void SetMusicEnabled(bool on);
  bool SoundEnabled() const { return _soundEnabled; }
  void SetSoundEnabled(bool on);
  /// 1 to 15, drawn for each run.
  int AvatarId() const { return _avatarId; }

  /// What the name of an earlier game's item means: "Prop-Spoon".
  static void GetTypeBySystemId(std::string_view systemId, SysteItemType& type, SystemItemSubtype& subType);
  static SystemItemSubtype GetSystemItemSubtype(SysteItemType type, std::string_view value);

  // --- Parts that live beside it ----------------------------------------------------------------

  template <class T>
  std::shared_ptr<T> GetDataModel() {
    Init();
    for (const std::shared_ptr<IDataModel>& model : _dataModels)
      if (auto found = std::dynamic_pointer_cast<T>(model)) return found;
    return nullptr;
  }
  void ResetDataModels();
  void ChangeDataModelsUID();

  // --- What only an earlier game asked of it; UserModel.Legacy.cpp ------------------------------

  /// Raised with the device's id.
  static constexpr const char* DEVIDChangeEvent = "UserModelDEVIDChangeEvent";
  // Kept for listeners of an earlier game; nothing raises them.
  static constexpr const char* ServerOverriderEvent = "UserModel_ServerOverriderEvent";
  static constexpr const char* FRIEND_LIST_CHANGE_EVENT = "FRIEND_LIST_CHANGE_EVENT";
  static constexpr const char* USER_MODEL_RESET_EVENT = "USER_MODEL_RESET_EVENT";
  static constexpr const char* FACEBOOK_TAG_CHANGED = "FACEBOOK_TAG_CHANGED";
  static constexpr const char* OBJECT_NAME_CHANGED = "OBJECT_NAME_CHANGED";
  static constexpr const char* USER_MODEL_LANGUAGE_CODE_CHANGED = "USER_MODEL_LANGUAGE_CODE_CHANGED";
  static constexpr const char* UpdateGiftSendEvent = "UserModelUpdateGiftSendEvent";
  static constexpr const char* UpdateGiftAskedEvent = "UserModelUpdateGiftAskedEvent";

  /// Tells this installation from all others; made once and kept on the device.
  static std::string GetUniqueID();
  const std::string& devId() const { return _devId; }
  const std::string& fbId() const { return _fbId; }
  // Another id is another player: what was counted for the one before begins anew.
  void devId(const std::string& id);
  void fbId(const std::string& id);
  void ChangeUID();

  /// Notes the objects that show a look which the other player has yet to unlock.
  void UpdateNoticeSkin(UserModel& user);
  bool IsNoticeSkin(const std::string& id) const { return _noticeSkinIds.contains(id); }

  bool IsAllActive(const TaskIds& startTasks, const TaskIds& endTasks);
  bool GetAreaIsFnished(const std::string& areaId);
  MapType CurrentTopMap();
  int CashBase() const { return _cash; }
  void AddActiveTaskByEditor() {}
  void SerializeDataModels(CustomJSONObject& json, UserDataSerializeType type);
  void DeserializeDataModels(const CustomJSONObject& json, UserDataDeserializeType type);

 private:
  void Init();
  /// What all tasks of events have in common: takes the things, grants the rewards and saves.
  void SettleEventTask(const std::string& board, const std::vector<MergeRewardItem>& needs,
                       const std::function<void()>& complete, const RewardGrant& grant);
  bool HasBegun(const TaskIds& startTasks, size_t index);
  bool HasEnded(const TaskIds& endTasks, size_t index);

  bool _currUser;
  OrderedMap<std::string, std::shared_ptr<osprey::game::TaskInfo>> _tasks;
  /// Saved ones that this version's table lacks; written back as they were.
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
