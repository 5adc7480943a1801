#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "base/EnumNames.h"
#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

enum class ActivityType { None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2 };
ENUM_NAMES(ActivityType, None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2)

/// The key of an activity's remote configuration, and where the cloud keeps the player's progress in it.
struct ActivityConfigKey {
  ActivityType activityType = ActivityType::None;
  std::string remoteConfigKey;
  std::string cloudDataCollection;
  std::string cloudDataKey;
};

/// The activities that a game runs.
class ActivitySystemConfig {
 public:
  virtual ~ActivitySystemConfig() = default;
  virtual std::vector<ActivityConfigKey> Configs() const { return {}; }
};

/// Starts the SDK's timed activities when the server's time is known, and exchanges the player's progress in
/// them with the cloud: one document for each collection that is configured. The cloud save uploads the
/// documents, and downloads them for a restore. Downloaded documents are applied when the system is started
/// again.
class ActivitySystem {
 public:
  static ActivitySystem& Instance() { return *instance_; }

  ActivityModuleState InitState = ActivityModuleState::None;
  OrderedMap<ActivityType, ActivityConfigKey> ConfigKey_ByType;
  /// The cloud's collections that are configured.
  OrderedSet<std::string> ConfigKey_ByFirestore;

  using Callback = std::function<void()>;
  /// Calls `success` when the activities have started. If the server's time can't be had, tries again after
  /// 30 seconds, and calls `failure` if that fails, too.
  void InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure);
  /// Starts all configured activities, or without `isInit` only those whose time window is over.
  void RefreshActivity(bool isInit);
  // Both call either `success` or `failure`, and fail at once if the system hasn't started.
  /// After a successful download, no activity runs until the system is started again.
  void DownloadCloudDataToLocalAsync(Callback success = nullptr, Callback failure = nullptr);
  void UploadLocalDataToCloudAsync(Callback success = nullptr, Callback failure = nullptr) {
    UploadAsync(GetLocalData(), std::move(success), std::move(failure));
  }
  /// The cloud documents by collection. A caller can build them together with the rest of a save and upload
  /// them later.
  using Documents = OrderedMap<std::string, Json>;
  Documents GetLocalData() const;
  void UploadAsync(const Documents& documents, Callback success, Callback failure);
  /// Replaces the downloaded documents by those of the saved game that is being restored, because the
  /// downloaded ones may be older. A collection that is missing here keeps its downloaded document.
  void SetDownload(const Json& documents) const;
  /// Discards the downloaded documents, because the saved game that they belong to isn't restored. The caller
  /// starts the system again.
  void DropDownload();

 private:
  void CheckDataFromCloud();
  void ApplyDocument(const std::string& collection, const Json& document) const;
  void StoreDownload(const OrderedMap<std::string, std::string>& documents);

  static inline RunState<ActivitySystem> instance_;
};

}  // namespace tansy
