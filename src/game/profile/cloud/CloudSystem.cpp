#include "game/profile/cloud/CloudSystem.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "engine/core/Engine.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/messages/InAppMessageSystem.h"
#include "game/economy/online/ActivitySystemOpenConfig.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/cloud/Black_Board.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/profile/cloud/UI_NewFiling.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "game/shell/popups/UIPanel_LoginTip.h"
#include "game/shell/tools/DebugSetting.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/areas/UIPanel_AreaFinished.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(CloudSystem)

using Content = PlayerFirestoreData::Content;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* Collection = PlayerFirestoreData::CollectionName;

/// The upload dates of the cloud documents that contain an earlier state of the progress on this device. If
/// the current cloud document has another date, it was uploaded by another phone of the player.
struct OwnSaves {
  /// Upload dates of the cloud documents that the progress on this device may replace, the newest last.
  /// Several dates are kept, because uploads can arrive in the wrong order if the network is slow.
  std::vector<std::string> dates;
  /// Date of the cloud document that the player has restored or decided to replace. The progress on this
  /// device may replace this document without another question, even if it has less experience.
  std::string settled;
  MEMBERS(OwnSaves, dates, settled)

  static constexpr const char* OwnersKey = "CloudSaves";
  /// The save key if the progress on this device belongs to another account than the signed-in one.
  /// Otherwise, the key is `OwnersKey`.
  static constexpr const char* GuestsKey = "CloudSavesOfGuest";
  static const char* Key() { return FirebaseSystem::Instance().IsOfOtherAccount() ? GuestsKey : OwnersKey; }

  static OwnSaves Load() {
    OwnSaves saves;
    SavedRecord::Load(Key(), saves);
    return saves;
  }
  void Save() const { SavedRecord::Save(Key(), *this); }
  void Add(const std::string& date) {
    constexpr size_t MostDates = 10;
    if (date.empty()) return;
    std::erase(dates, date);
    dates.push_back(date);
    if (dates.size() > MostDates) dates.erase(dates.begin());
  }
  bool Has(const std::string& date) const { return std::ranges::find(dates, date) != dates.end(); }
  bool IsSettled(const std::string& date) const { return !date.empty() && date == settled; }
};

bool HasPlayer() { return GameManager::Instance() && GameManager::Instance()->playerData; }

/// Returns whether nothing can be uploaded at the moment: no account is signed in, the account is blocked, or
/// a restore is running.
bool IsShut() {
  const Black_Board& blocked = Black_Board::Instance();
  return !FirebaseSystem::Instance().IsFirebaseLinked() || blocked.IsBlockAccount_All ||
         blocked.IsBlockAccount_CanPlayLocal || *CloudSystem::isStartResetData;
}

/// Tells the `GameLoader` that the check of the player's account is over, so that the start of the game can
/// continue.
void EndAccountCheck() {
  if (const Ref<GameLoader> start = *GameLoader::Instance) start->IsCheckingAccount = false;
}
/// Called when a request to the cloud has failed. Makes the next upload compare the progress on this device
/// with the cloud document again.
void LookAgainLater() {
  *CloudSystem::isTryGetPlayerBaseData = false;
  EndAccountCheck();
}
/// Returns whether the game is still starting and waits for the check of the account, and the player has no
/// progress on this device.
bool StartWaits() {
  const Ref<GameLoader> start = *GameLoader::Instance;
  return start && start->IsCheckingAccount && GameManager::Instance()->playerData->Experience <= 0;
}
/// Returns whether the cloud document is only an earlier state of the progress on this device. If so, the
/// document may be replaced without asking the player. It isn't enough that the document has less experience:
/// it may contain a different game, which the player wants to keep.
bool IsOlder(const PlayerFirestoreData& document) {
  const OwnSaves saves = OwnSaves::Load();
  if (saves.IsSettled(document.dataDate())) return true;
  if (document.needDownload()) return false;
  if (GameManager::Instance()->playerData->Experience < document.Experience()) return false;
  // If there are no dates, for instance because they couldn't be read, check whether the document was
  // uploaded by this phone.
  return saves.dates.empty() ? document.localid() == PlayerData::GetLocalPlayerID()
                             : saves.Has(document.dataDate());
}
bool IsStarting() {
  const Ref<GameLoader> start = *GameLoader::Instance;
  return start && !start->IsLoadingFinish;
}

/// Calls the action, but waits for the end of a running tutorial, since the action would interrupt it.
/// Afterwards, no tutorial can start until `UI_TutorManager::OpenTutor` is called.
void AfterTutorial(std::function<void()> action) {
  // The tap that ends a tutorial often starts a cutscene or the next tutorial. So check again a bit later.
  if (UI_TutorManager::IsTutoring())
    return UI_TutorManager::AddTutorEndAction(
        [action = std::move(action)] { After(500, [action] { AfterTutorial(action); }); });
  UI_TutorManager::CloseTutor();
  action();
}

void TellOf(const char* failure) {
  UIPanel_LoginTip::Ask(Texts::Get(Terms::DidNotWork), Texts::Get(failure),
                        Texts::Get("Obj/Chain/CunDangButton"), nullptr);
}
void TellFailure() { TellOf("Cloud/RestoreFailed"); }

}  // namespace

std::vector<int32_t> CloudSystem::GetAppVersion(const std::string& content) {
  std::vector<int32_t> parts;
  if (content.empty()) return parts;
  for (const std::string& part : Split(content, "."))
    if (int32_t& number = parts.emplace_back(0); !TryParseInt32(part, number)) number = 0;
  return parts;
}

void CloudSystem::Read(std::function<void(Document document)> done, Callback failed) {
  const auto take = [done = std::move(done), failed](const std::string& text) {
    const auto document = std::make_shared<const PlayerFirestoreData>(text);
    // Ignore the document if the player has signed in to another account since the request, or if a restore
    // is running.
    if (FirebaseSystem::Instance().HasLeft(document->firebaseID()) || *isStartResetData) return failed();
    done(document);
  };
  // The local progress may replace the document without a question, if the document is empty or old. If the
  // response were wrong, the player would lose the progress in the cloud.
  FirebaseSystem::Instance().ReadToReplaceAsync(Collection, take, [this, failed](const std::string&) {
    lastSave_ = LastSave::Failed;
    failed();
  });
}

// --- Uploading ---------------------------------------------------------------------------------

bool CloudSystem::JustifyCanUploadNow() const {
  return FirebaseSystem::Instance().CanUploadCloudData() && !IsShut();
}
bool CloudSystem::IsTownSafe() const {
  return FirebaseSystem::Instance().HasOwner() && JustifyCanUploadNow() && lastSave_ == LastSave::Done;
}

void CloudSystem::TryUploadToFirestoreData(Callback done) {
  if (!done) done = [] {};
  if (*isTryGetPlayerBaseData && !JustifyCanUploadNow()) return done();
  Save([done](Copy) { done(); });
}

void CloudSystem::SaveNow(std::function<void(bool isSaved)> done) {
  declinedDate_.clear();
  Osprey::KestrelSdk::Instance().ShowProgressBar();
  Save([this, done](Copy copy) {
    Osprey::KestrelSdk::Instance().HideProgressBar();
    if (done) done(copy == Copy::Own);
    if (copy == Copy::Unknown) TellWhyNotSaved();
    isAskedForSave_ = copy == Copy::Clouds;
  });
}

void CloudSystem::TellWhyNotSaved() {
  if (lastSave_ != LastSave::Unreadable) return TellOf("Cloud/SaveFailed");
  UIPanel_LoginTip::Ask(Texts::Get(Terms::DidNotWork), Texts::Get("Cloud/ReplaceUnreadable"),
                        Texts::Get("Cloud/Replace"), [] { Instance()->ReplaceUnreadable(); });
}

void CloudSystem::ReplaceUnreadable() {
  Osprey::KestrelSdk::Instance().ShowProgressBar();
  const Callback save = [this] { SaveNow(); };
  // The player has agreed to replace the damaged cloud document. Read it again first, since another phone may
  // have replaced it with a readable one in the meantime.
  Read(
      [save](const Document& document) {
        if (document->GetContent() != Content::Damaged) return save();
        // Replace the damaged document with an empty one. `SaveNow` then uploads the player's progress
        // without asking them again.
        FirebaseSystem::Instance().SetFirestoreAsync(Collection, "{}", save, save);
      },
      save);
}

void CloudSystem::Save(std::function<void(Copy copy)> done) {
  const Callback failed = [done] { done(Copy::Unknown); };
  if (!HasPlayer() || IsShut()) return failed();
  // Read the cloud document before replacing it, since another phone of the player may have uploaded a new
  // one.
  Read(
      [this, done, failed](const Document& document) {
        if (IsShut()) return failed();
        const Copy copy = CompareWithOtherAccount(document, Asked::No);
        if (copy != Copy::Own) return done(copy);
        if (!JustifyCanUploadNow()) return failed();
        Upload([done] { done(Copy::Own); }, failed);
      },
      failed);
}

void CloudSystem::Upload(Callback done, Callback failed) {
  // Save on this device first, because the cloud document takes the progress of the story from the saved
  // data.
  GameManager::Instance()->SavePlayerDataAndUploadCloud(false);
  PlayerFirestoreData& own = PlayerFirestoreData::Instance();
  const std::string text = own.LocalToFirestoreJson();
  // Build the cloud documents of the activities now, so that they match the main document. If they were built
  // after its upload, they could contain newer progress.
  const ActivitySystem::Documents activities = ActivitySystem::Instance().GetLocalData();
  OwnSaves saves = OwnSaves::Load();
  saves.Add(own.dataDate());
  saves.Save();
  FirebaseSystem::Instance().SetFirestoreAsync(
      Collection, text,
      [this, done, activities] {
        lastSave_ = LastSave::Done;
        PlayerFirestoreData::Instance().OnSetFirestoreSuccess();
        ActivitySystem::Instance().UploadAsync(activities, done, done);
      },
      [this, failed] {
        lastSave_ = LastSave::Failed;
        failed();
      });
}

// --- Comparing the copies ----------------------------------------------------------------------

void CloudSystem::JustifyFirestorePlayerData(bool autoSignCheck) {
  if (!HasPlayer()) return;
  if (FirebaseSystem::Instance().IsOfOtherAccount()) return ForceDownloadCloudData(Asked::No);
  Read(
      [this, autoSignCheck](const Document& document) {
        Compare(document, autoSignCheck);
        FillEmptyCloud(document);
      },
      LookAgainLater);
}

void CloudSystem::FillEmptyCloud(const Document& document) {
  if (document->GetContent() == Content::None && JustifyCanUploadNow()) Upload([] {}, [] {});
}

CloudSystem::Copy CloudSystem::Compare(const Document& document, bool autoSignCheck) {
  *isTryGetPlayerBaseData = true;
  FirebaseSystem& accounts = FirebaseSystem::Instance();
  const Content content = document->GetContent();
  if (content == Content::Newer) accounts.SetForbidUploadCloudData(true);
  if (content == Content::Newer || content == Content::Damaged) {
    lastSave_ = content == Content::Damaged ? LastSave::Unreadable : LastSave::Failed;
    EndAccountCheck();
    return Copy::Unknown;
  }
  accounts.SetCheckCloudDataFinish(true);
  if (content == Content::None) accounts.SaveFirebaseID(false);
  if (content == Content::None || IsOlder(*document)) {
    document->OnSetFirestoreSuccess();
    OwnSaves saves = OwnSaves::Load();
    saves.Add(document->dataDate());
    saves.Save();
    // An earlier comparison may have requested a download of the cloud document. Cancel it, since the
    // progress on this device is newer now.
    accounts.SetDownloadCloudDataFinish(true);
    EndAccountCheck();
    return Copy::Own;
  }

  accounts.SetDownloadCloudDataFinish(false);
  // A player who begins anew on this phone gets their town back without a question, unless they have declined
  // it before.
  const bool isNew = autoSignCheck && GameManager::Instance()->playerData->Experience <= 0 &&
                     !OwnSaves::Load().Has(document->dataDate());
  AfterTutorial([this, document, isNew] {
    const Ref<GameLoader> start = *GameLoader::Instance;
    if (start) start->IsOldPlayerFirstEnter = isNew && start->IsCheckingAccount;
    if (start && start->IsOldPlayerFirstEnter)
      return TryChangeLocalDataFromFirestore_WithoutLoading(document);
    EndAccountCheck();
    AskToRestore(document);
  });
  return Copy::Clouds;
}

void CloudSystem::AskToRestore(const Document& document) {
  offeredDocument_ = document;
  if (IsDeclined()) return UI_TutorManager::OpenTutor();
  UISystem& panels = UISystem::Instance();
  Ref<UIPanelBase> panel;
  if (panels.TryGetUI(Consts::UI_NewFiling, panel) && !panel->IsHiding) return;
  isAskedForSave_ = false;
  const auto question = std::make_shared<UIPanelData_NewFiling>(
      UIShowLayer::Top, [this] { TryChangeLocalDataFromFirestore(offeredDocument_); },
      [this] { KeepLocalProgress(); });
  const auto savedAt = [](const std::string& date) {
    DateTime time;
    DateTime::TryParse(date, ZoneIfNone::Utc, time);
    return time;
  };
  question->Here = {GameManager::Instance()->playerData->CurrentExpLevel,
                    savedAt(SaveUtils::GetString(LocalSaveKey))};
  question->InCloud = {document->CurrentExpLevel(), savedAt(document->dataDate())};
  // The panel may open later, for example after a cutscene. If the player has declined the cloud document by
  // then, hide the panel again.
  question->SetShowCallBack(
      [this](Osprey::UI::UIBase& shown) {
        if (!IsDeclined()) return;
        shown.Object().SetActive(false);
        UISystem::Instance().HideUI(&shown);
      },
      nullptr);
  // If the account panel is open, the player expects to be asked about the cloud document, so ask
  // immediately.
  const bool isAwaited = panels.TryGetUI(Consts::UIPanel_AccountLogin, panel);
  if (isAwaited || !panels.IsScreenNeeded || !panels.IsScreenNeeded()) return panels.ShowUI(question);
  // The screen is needed at the moment, for example for a cutscene. Queue the panel that asks about the cloud
  // document, so that it opens afterwards. Until then, allow tutorials to start.
  UI_TutorManager::OpenTutor();
  if (!panels.HasRequest(question->UIUniqueID())) panels.AddToWaitShowList(question);
}

bool CloudSystem::IsDeclined() const {
  return !declinedDate_.empty() && offeredDocument_->dataDate() == declinedDate_;
}

void CloudSystem::KeepLocalProgress() {
  const std::string date = declinedDate_ = offeredDocument_->dataDate();
  if (std::exchange(isAskedForSave_, false))
    return UIPanel_LoginTip::Ask(Texts::Get("Obj/Chain/CunDangTitle"), Texts::Get("Cloud/ReplaceOther"),
                                 Texts::Get("Obj/Account/Save"), [date] { Instance()->SaveInPlaceOf(date); });
  // If the progress on this device belongs to another account, don't store the date of the cloud document.
  // Otherwise, the progress could later replace the document without asking the player.
  if (FirebaseSystem::Instance().IsOfOtherAccount()) return;
  OwnSaves saves = OwnSaves::Load();
  saves.Add(date);
  saves.Save();
}

void CloudSystem::SaveInPlaceOf(const std::string& date) {
  OwnSaves saves = OwnSaves::Load();
  saves.Add(date);
  saves.settled = date;
  saves.Save();
  SaveNow();
}

void CloudSystem::ForceDownloadCloudData(Asked asked) {
  if (!HasPlayer()) return;
  // Block the screen while the cloud document is loaded, because the restore would discard anything that the
  // player does now.
  if (asked == Asked::Yes) Osprey::KestrelSdk::Instance().ShowProgressBar();
  Read(
      [this, asked](const Document& document) {
        if (asked == Asked::Yes) Osprey::KestrelSdk::Instance().HideProgressBar();
        const Copy copy = CompareWithOtherAccount(document, asked);
        if (copy == Copy::Unknown && asked == Asked::Yes) TellFailure();
        FillEmptyCloud(document);
      },
      [asked] {
        if (asked == Asked::Yes) {
          Osprey::KestrelSdk::Instance().HideProgressBar();
          TellFailure();
        }
        LookAgainLater();
      });
}

CloudSystem::Copy CloudSystem::CompareWithOtherAccount(const Document& document, Asked asked) {
  FirebaseSystem& accounts = FirebaseSystem::Instance();
  if (asked == Asked::No && !accounts.IsOfOtherAccount()) return Compare(document, false);
  const Content content = document->GetContent();
  const OwnSaves saves = OwnSaves::Load();
  const bool isOfThisTown = content == Content::None || saves.Has(document->dataDate());
  // Assign the progress on this device to the signed-in account. But if the progress belongs to a named
  // account, never assign it to an anonymous one. Otherwise, when the player signs in to the named account
  // again, its older save in the cloud could replace their newer progress.
  if (isOfThisTown && (accounts.HasOwner() || FirebaseSystem::LastCache_FirebaseID().empty())) {
    accounts.SaveFirebaseID(true);
    saves.Save();
  }
  if (isOfThisTown || content != Content::SavedGame) return Compare(document, false);
  *isTryGetPlayerBaseData = true;
  AfterTutorial([this, document, asked] {
    if (asked == Asked::Yes || StartWaits()) return BeginRestore(document, asked);
    EndAccountCheck();
    AskToRestore(document);
  });
  return Copy::Clouds;
}

void CloudSystem::RecoveryFirestorePlayerData() {
  if (!HasPlayer()) return;
  declinedDate_.clear();
  Read(
      [this](const Document& document) {
        if (document->GetContent() != Content::SavedGame) return TellFailure();
        AfterTutorial([this, document] { AskToRestore(document); });
      },
      TellFailure);
}

// --- Restoring ---------------------------------------------------------------------------------

void CloudSystem::TryChangeLocalDataFromFirestore(Document info) {
  BeginRestore(std::move(info), Asked::Yes);
}
void CloudSystem::TryChangeLocalDataFromFirestore_WithoutLoading(Document info) {
  BeginRestore(std::move(info), Asked::No);
}

void CloudSystem::BeginRestore(Document info, Asked asked) {
  if (info && !std::exchange(*isStartResetData, true)) Start(Restore(std::move(info), asked));
}

Routine CloudSystem::Restore(Document info, Asked asked) {
  UISystem& panels = UISystem::Instance();
  // While the game is starting, a loading panel is already open. Don't open another one.
  const bool showsLoading = asked == Asked::Yes && !IsStarting();
  if (showsLoading) {
    panels.HideAllUI();
    co_await UIPanel_Loading::ShowAndWait();
    GameLoader::SetLoadingProgress(0.5f, 0.3f);
    co_await NextFrame();
  }

  enum class Result { Waiting, Restored, PutBack, Untouched };
  const auto result = std::make_shared<Result>(Result::Waiting);
  ActivitySystem::Instance().DownloadCloudDataToLocalAsync(
      [this, info, result] {
        // Don't restore the document if the player has left its account since they agreed to the restore.
        const FirebaseSystem& accounts = FirebaseSystem::Instance();
        if (!accounts.IsFirebaseLinked() || accounts.HasLeft(info->firebaseID())) {
          ActivitySystem::Instance().DropDownload();
          ActivitySystem::Instance().InitSystemAsync(ActivitySystemOpenConfig(), nullptr, nullptr);
          *result = Result::Untouched;
        } else {
          *result = WriteBack(*info) ? Result::Restored : Result::PutBack;
        }
      },
      [result] { *result = Result::Untouched; });
  const std::function<bool()> isOver = [result] { return *result != Result::Waiting; };
  co_await Until(isOver);

  if (showsLoading) GameLoader::SetLoadingProgress(1, 0.1f);
  co_await NextFrame();
  if (*result != Result::Untouched)
    RunGuarded("The restored game", [this] { ShowRestored(); });
  else
    LookAgainLater();
  if (showsLoading) panels.HideUI(Consts::UIPanel_Loading);
  GameManager::Instance()->HoldSaves(false);
  *isStartResetData = false;
  EndAccountCheck();
  UI_TutorManager::OpenTutor();
  if (*result != Result::Restored && asked == Asked::Yes) TellFailure();
}

bool CloudSystem::WriteBack(const PlayerFirestoreData& info) {
  const Ref<GameManager> game = GameManager::Instance();
  FirebaseSystem& accounts = FirebaseSystem::Instance();
  OwnSaves saves = OwnSaves::Load();
  // Save the current progress first. If the restore fails, the game loads this save again.
  game->SavePlayerDataAndUploadCloud(false);
  // Disable saving. Otherwise, systems that haven't loaded the restored data yet could overwrite it with
  // their old state.
  game->HoldSaves(true);
  bool isRestored = true;
  try {
    info.FirestoreDataToLocalData();
    lastSave_ = LastSave::Done;
    // What the old town still had to celebrate doesn't belong to the restored one.
    UISystem::Instance().DropWaiting();
    SaveUtils::DeleteKey(PlayerData::MissedLevelKey);
    SaveUtils::DeleteKey(UIPanel_AreaFinished::WaitingKey);
    info.OnSetFirestoreSuccess();
    accounts.SetCheckCloudDataFinish(true);
    accounts.SetDownloadCloudDataFinish(true);
    accounts.SaveFirebaseID(true);
    // If the restored document is an earlier state of the progress on this device, keep the dates of the
    // other uploads, since one of them may still arrive in the cloud. Otherwise, delete them.
    if (!saves.Has(info.dataDate())) saves = {};
    saves.Add(info.dataDate());
    saves.settled = info.dataDate();
    saves.Save();
    SaveUtils::DeleteKey(OwnSaves::GuestsKey);
    // Customer support sets `needDownload` in the cloud document to force a restore. The restore is done, so
    // clear `needDownload`. Also clear `settled`, the date of the restored document. Otherwise, the game
    // would ignore `needDownload` if customer support sets it again.
    accounts.UpdateFirestoreAsync(Collection, "needDownload", R"({"needDownload":false})",
                                  [](const std::string&) {
                                    OwnSaves saves = OwnSaves::Load();
                                    saves.settled.clear();
                                    saves.Save();
                                  });
  } catch (const std::exception& error) {
    DebugSetting::LogError(std::string("[DownloadFirestoreData error]") + error.what());
    accounts.SetForbidUploadCloudData(true);
    ActivitySystem::Instance().DropDownload();
    isRestored = false;
  }
  game->Start(game->LoadGameData());
  return isRestored;
}

void CloudSystem::ShowRestored() {
  GameManager::Instance()->User->RefreshByLocalData();
  if (const Ref<UIPanel_LevelSelect> screen = GameManager::Instance()->uIPanel_LevelSelect)
    screen->RefreshAfterLoadFirestoreData();
  if (const Ref<MapManager> map = MapManager::Current()) {
    map->UpdateMapArea();
    map->UpdateViews();
  }
  ActivitySystem::Instance().InitSystemAsync(ActivitySystemOpenConfig(), nullptr, nullptr);
  // Switch the music on or off, depending on the restored settings.
  AudioManager::Instance()->ChangeActivePlayBGM();
  for (const char* const event : {"RefreshCurrency_All", "RefreshEvent_LanguageChanged"})
    OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", event);
  ShopSystem::Instance().ReloadDataByFirestore();
  InAppMessageSystem::Instance().ShowAgain();
}

}  // namespace tansy
