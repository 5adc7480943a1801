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

/// The kinds of timed activities.
enum class ActivityType { None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2 };
ENUM_NAMES(ActivityType, None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2)

/// Where an activity is configured, and where the cloud keeps what the player did in it.
struct ActivityConfigKey {
  ActivityType activityType = ActivityType::None;
  std::string remoteConfigKey;
  std::string cloudDataCollection;
  std::string cloudDataKey;
};

/// Which activities a game runs.
class ActivitySystemConfig {
 public:
  virtual ~ActivitySystemConfig() = default;
  virtual std::vector<ActivityConfigKey> Configs() const { return {}; }
};

/// Brings up the timed activities of the SDK once the server's time is known, and keeps what the
/// player did in them in step with the cloud: one document for each collection that is configured.
/// The cloud save uploads it, and downloads it for a restore, which shows when the system is
/// started again.
class ActivitySystem {
 public:
  static ActivitySystem& Instance() { return *instance_; }

  ActivityModuleState InitState = ActivityModuleState::None;
  OrderedMap<ActivityType, ActivityConfigKey> ConfigKey_ByType;
  /// The collections of the cloud.
  OrderedSet<std::string> ConfigKey_ByFirestore;

  using Callback = std::function<void()>;
  /// Calls back when the activities are up. Without the server's time it tries once more after a
  /// while, and then fails.
  void InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure);
  /// Brings up every configured activity, or only those whose time is over.
  void RefreshActivity(bool isInit);
  // Both call one of the two back in any case, and fail at once while the system isn't up.
  /// Until the system is started again, no activity runs.
  void DownloadCloudDataToLocalAsync(Callback success = nullptr, Callback failure = nullptr);
  void UploadLocalDataToCloudAsync(Callback success = nullptr, Callback failure = nullptr) {
    UploadAsync(GetLocalData(), std::move(success), std::move(failure));
  }
  /// The cloud documents by their collections. Lets a caller build them together with the rest of a save and
  /// upload them later.
  using Documents = OrderedMap<std::string, Json>;
  Documents GetLocalData() const;
  void UploadAsync(const Documents& documents, Callback success, Callback failure);
  /// Puts the documents that came with a restored town in place of those that were downloaded: these may be
  /// older than the town. Collections that are missing stay as they were downloaded.
  void SetDownload(const Json& documents) const;
  /// What was downloaded goes with the saved game that it belongs to. The system is to be started again.
  void DropDownload();

 private:
  void CheckDataFromCloud();
  void ApplyDocument(const std::string& collection, const Json& document) const;
  void StoreDownload(const OrderedMap<std::string, std::string>& documents);

  static inline RunState<ActivitySystem> instance_;
};

}  // namespace tansy
