/*
 * Starts the activities listed in `Kinds` and moves their progress to and from the cloud.
 * `InitSystemAsync` collects the keys, applies a stored download, and starts the activities once
 * the server's time is known. An upload merges the activities' records into one document per
 * collection. A download only stores the documents and sets the state to `NeedRefresh`; the next
 * `InitSystemAsync` writes them to the saved data before the activities read it. Both transfers
 * fail at once unless the state is `Success`.
 */
#include "sdk/online/activities/ActivitySystem.h"

#include "base/Guard.h"
#include "base/Log.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"
#include "sdk/online/activities/jigsaw/Activity_Jigsaw.h"
#include "sdk/online/activities/signin/Activity_SignIn.h"
#include "sdk/online/activities/taskpass/Activity_TaskPass.h"

namespace tansy {

using Osprey::Activity::Jigsaw::Activity_Jigsaw;
using Osprey::Activity::Jigsaw::ActivityData_Jigsaw;
using Osprey::Activity::TaskPass::Activity_TaskPass;
using Osprey::Activity::TaskPass::ActivityData_TaskPass;
using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr float SecondsToNextTry = 30;

/// The key of the list of collections whose documents were downloaded. The documents are applied when the
/// system is started the next time.
constexpr const char* CollectionsKey = "ACTIVITY_FIRESTORE_COLLECTIONS";
/// A downloaded document is saved under this prefix and the name of its collection.
const std::string DownloadKey = "ACTIVITY_FIRESTORE_DOWNLOAD_";

// Describes one kind of activity by plain functions, so that the loops below can treat all kinds
// alike. The instance is fetched through a function, and so only when it is needed.
struct Kind {
  ActivityType type;
  ActivityBase& (*activity)();
  /// Returns the player's progress for the cloud; nullptr if it isn't uploaded.
  Json (*getRecord)();
  // Writes a downloaded record to the saved data. A running activity isn't told about it.
  void (*setRecord)(const Json& record);
};
// With nullptr as `getRecord`, the progress is left out of uploads, but a downloaded record is
// still applied.
template <class Activity, class Data>
constexpr Kind KindOf(ActivityType type, Json (*getRecord)() = &Data::GetLocalDataForCloudData) {
  return {type, []() -> ActivityBase& { return Activity::Instance(); }, getRecord,
          &Data::SetCloudDataToLocalData};
}
/// All kinds of activities, in the order in which they are started.
constexpr Kind Kinds[] = {
    KindOf<Activity_SignIn, ActivityData_SignIn>(ActivityType::SignIn),
    KindOf<Activity_CrossPromotion, ActivityData_CrossPromotion>(ActivityType::CrossPromotion),
    KindOf<Activity_TaskPass, ActivityData_TaskPass>(ActivityType::TaskPass),
    KindOf<Activity_Jigsaw, ActivityData_Jigsaw>(ActivityType::Jigsaw),
    KindOf<Activity_CycleGift, ActivityData_CycleGift>(ActivityType::CycleGift),
    KindOf<Activity_CycleGift2, ActivityData_CycleGift2>(ActivityType::CycleGift2, nullptr),
};

/// Waits for several requests. Calls `success` when all of them have succeeded, or `failure` as soon as one
/// has failed.
struct Answers {
  // The number of answers still to come. It is 0 once the result is decided, and later answers are
  // then ignored.
  size_t missing;
  ActivitySystem::Callback success, failure;

  void Come() {
    // With three requests, the first two calls lower `missing` to 2 and 1 and return. The third
    // lowers it to 0 and goes on to `success`.
    if (missing == 0 || --missing > 0) return;
    if (success) success();
  }
  void Fail() {
    if (missing == 0) return;
    // This keeps a second failure from calling `failure` again, and late answers from calling
    // `success`.
    missing = 0;
    if (failure) failure();
  }
};

/// Returns whether a document of the cloud is a JSON object with members.
bool HasContent(const std::string& collection, const std::string& text) {
  try {
    // An empty text and an empty list both count as no document. They are handled before
    // `Members`, which throws for anything but an object, so they cause no warning.
    const Json document = text.empty() || text == "[]" ? Json() : Json::Parse(text);
    return !document.IsNull() && !document.Members().empty();
  } catch (const JsonError& error) {
    Log::Warning("The cloud's document " + collection + " is ignored: " + error.Message());
    return false;
  }
}

}  // namespace

void ActivitySystem::InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure) {
  // The system can be started repeatedly, so keys of an earlier start are removed first.
  ConfigKey_ByType.Clear();
  ConfigKey_ByFirestore.Clear();
  for (const ActivityConfigKey& key : config.Configs()) {
    ConfigKey_ByType.Set(key.activityType, key);
    // Activities may share a collection; the set holds its name once. An activity without a
    // collection is started too, but gets no document.
    if (!key.cloudDataCollection.empty()) ConfigKey_ByFirestore.Add(key.cloudDataCollection);
  }
  // This needs the keys collected above, and must come before the activities start, because they
  // read their progress in `InitActivity`.
  CheckDataFromCloud();
  TimerSystem::Instance()->InitSystem();
  const Callback ready = [this, success = std::move(success)] {
    // The system's state becomes `Success` only after this call. Until then,
    // `ActivityBase::InitState` returns the system's state, so no activity appears to be running
    // while others are still being started.
    RefreshActivity(true);
    InitState = ActivityModuleState::Success;
    if (success) success();
  };
  TimerSystem::TryExcuteWithServerUtc(ready, [ready, failure = std::move(failure)] {
    TimerSystem::Instance()->AddTimer(
        SecondsToNextTry, [ready, failure] { TimerSystem::TryExcuteWithServerUtc(ready, failure); });
  });
}

void ActivitySystem::RefreshActivity(bool isInit) {
  for (const Kind& kind : Kinds) {
    const ActivityConfigKey* key = ConfigKey_ByType.Find(kind.type);
    // An activity without a key isn't part of this game. At the first start the state is not
    // checked, because the system's own state still hides it.
    if (!key || (!isInit && kind.activity().InitState() != ActivityModuleState::NeedRefresh)) continue;
    // If one activity throws, the others are still started.
    RunGuarded("The activity " + EnumText(kind.type), [&] {
      kind.activity().InitActivity(RemoteConfigSystem::GetRemoteConfig_String(key->remoteConfigKey));
    });
  }
}

// --- The cloud ---------------------------------------------------------------------------------

ActivitySystem::Documents ActivitySystem::GetLocalData() const {
  Documents documents;
  // Each collection starts with an empty object, to which the loop below adds records. Two
  // activities with the same collection and the keys "a" and "b" end up as two members of one
  // document.
  for (const std::string& collection : ConfigKey_ByFirestore) documents.Set(collection, Json::Object());
  for (const Kind& kind : Kinds)
    if (const ActivityConfigKey* const key = ConfigKey_ByType.Find(kind.type); key && kind.getRecord)
      if (Json* const document = documents.Find(key->cloudDataCollection))
        document->Set(key->cloudDataKey, kind.getRecord());
  return documents;
}

void ActivitySystem::UploadAsync(const Documents& documents, Callback success, Callback failure) {
  if (InitState != ActivityModuleState::Success || !FirebaseSystem::Instance().CanUploadCloudData()) {
    if (failure) failure();
    return;
  }
  // Without documents no answer would ever come, so `success` must be called here.
  if (documents.Empty() && success) return success();

  // All callbacks share this one counter, which lives until the last of them is gone.
  const auto answers =
      std::make_shared<Answers>(Answers{documents.Count(), std::move(success), std::move(failure)});
  for (const auto& [collection, document] : documents)
    FirebaseSystem::Instance().SetFirestoreAsync(
        collection, document.Text(), [answers] { answers->Come(); }, [answers] { answers->Fail(); });
}

void ActivitySystem::DownloadCloudDataToLocalAsync(Callback success, Callback failure) {
  if (InitState != ActivityModuleState::Success || !FirebaseSystem::Instance().IsFirebaseLinked()) {
    if (failure) failure();
    return;
  }
  if (ConfigKey_ByFirestore.Empty() && success) return success();

  // Collects the texts in memory until all have arrived. If one request fails, `store` isn't
  // called and the saved data stays as it was.
  const auto documents = std::make_shared<OrderedMap<std::string, std::string>>();
  const Callback store = [this, documents, success = std::move(success)] {
    StoreDownload(*documents);
    if (success) success();
  };
  const auto answers =
      std::make_shared<Answers>(Answers{ConfigKey_ByFirestore.Count(), store, std::move(failure)});
  // The next upload replaces these documents, so progress that a wrong response lacks would be lost.
  for (const std::string& collection : ConfigKey_ByFirestore)
    FirebaseSystem::Instance().ReadToReplaceAsync(
        collection,
        [answers, documents, collection](const std::string& text) {
          // A damaged document counts as empty, so that the player can still restore the rest of the saved
          // game.
          documents->Set(collection, HasContent(collection, text) ? text : "");
          // The text must be in `documents` before this call, because the last answer stores the
          // download immediately.
          answers->Come();
        },
        [answers](const std::string&) { answers->Fail(); });
}

void ActivitySystem::StoreDownload(const OrderedMap<std::string, std::string>& documents) {
  Json collections = Json::List();
  for (const auto& [collection, text] : documents) {
    collections.Append(collection);
    SaveUtils::SetString(DownloadKey + collection, text);
  }
  // The list is written after the documents, so that it never names one that hasn't been saved
  // yet.
  SaveUtils::SetString(CollectionsKey, collections.Text());
  // From here on, uploads and downloads are refused until the system has been started again.
  InitState = ActivityModuleState::NeedRefresh;
}

// Deleting the list is enough, because `CheckDataFromCloud` finds the documents only through it.
// Their texts stay in the saved data until a later download overwrites them.
void ActivitySystem::DropDownload() { SaveUtils::DeleteKey(CollectionsKey); }

void ActivitySystem::CheckDataFromCloud() {
  std::vector<std::string> collections;
  // Without a stored download, the system's state stays unchanged.
  if (!SavedRecord::Load(CollectionsKey, collections)) return;
  for (const std::string& collection : collections) {
    Json document;
    // If a document can't be loaded, it is skipped, and its activities keep their local progress.
    if (SavedRecord::Load(DownloadKey + collection, document)) ApplyDocument(collection, document);
  }
  // The list is deleted only after the documents were applied, so an interrupted start applies
  // them again. Without the deletion, each later start would overwrite newer progress with the old
  // download.
  SaveUtils::DeleteKey(CollectionsKey);
  InitState = ActivityModuleState::None;
}

void ActivitySystem::ApplyDocument(const std::string& collection, const Json& document) const {
  for (const Kind& kind : Kinds) {
    const ActivityConfigKey* const key = ConfigKey_ByType.Find(kind.type);
    if (!key || key->cloudDataCollection != collection) continue;
    // If the document has no record for an activity, its saved progress isn't touched.
    if (const Json* const record = document.Find(key->cloudDataKey)) kind.setRecord(*record);
  }
}

}  // namespace tansy
