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

/// An activity with its keys: the key of its remote configuration, and the names under which the cloud stores
/// the player's progress in the activity.
struct ActivityConfigKey {
  ActivityType activityType = ActivityType::None;
  std::string remoteConfigKey;
  std::string cloudDataCollection;
  std::string cloudDataKey;
};

/// The list of the activities that a game has, with their keys.
class ActivitySystemConfig {
 public:
  virtual ~ActivitySystemConfig() = default;
  virtual std::vector<ActivityConfigKey> Configs() const { return {}; }
};

/// Starts the SDK's activities as soon as the server's time is known, and exchanges the player's progress in
/// them with the cloud. The progress is kept in the Firestore collections named by `ActivityConfigKey`. Each
/// collection has one document for the player. The cloud save uploads the documents, and downloads them to
/// restore a saved game. Downloaded documents are applied when this system is started the next time.
class ActivitySystem {
 public:
  static ActivitySystem& Instance() { return *instance_; }

  ActivityModuleState InitState = ActivityModuleState::None;
  OrderedMap<ActivityType, ActivityConfigKey> ConfigKey_ByType;
  /// The names of the collections in the cloud that store the player's progress in the activities.
  OrderedSet<std::string> ConfigKey_ByFirestore;

  using Callback = std::function<void()>;
  /// Starts the activities, and then calls `success`. If the server's time is not available, tries again
  /// after 30 seconds. If that fails, too, calls `failure`.
  void InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure);
  /// Starts activities: all of them if `isInit` is true, otherwise only those whose state is `NeedRefresh`.
  void RefreshActivity(bool isInit);
  /// Downloads the player's progress. Calls `failure` immediately if this system hasn't started or no account
  /// is signed in. After a successful download, no activity runs until the system is started again.
  void DownloadCloudDataToLocalAsync(Callback success = nullptr, Callback failure = nullptr);
  /// Uploads the player's progress. Calls `failure` immediately if this system hasn't started, or if
  /// `FirebaseSystem::CanUploadCloudData` returns false. Unused by this game.
  void UploadLocalDataToCloudAsync(Callback success = nullptr, Callback failure = nullptr) {
    UploadAsync(GetLocalData(), std::move(success), std::move(failure));
  }
  /// The documents for the cloud, by collection. The cloud save creates them together with the rest of the
  /// saved game, and uploads them later with `UploadAsync`.
  using Documents = OrderedMap<std::string, Json>;
  Documents GetLocalData() const;
  void UploadAsync(const Documents& documents, Callback success, Callback failure);
  /// Discards the downloaded documents, because the player doesn't restore the saved game that they belong
  /// to. The caller must start this system again.
  void DropDownload();

 private:
  void CheckDataFromCloud();
  void ApplyDocument(const std::string& collection, const Json& document) const;
  void StoreDownload(const OrderedMap<std::string, std::string>& documents);

  static inline RunState<ActivitySystem> instance_;
};

}  // namespace tansy
