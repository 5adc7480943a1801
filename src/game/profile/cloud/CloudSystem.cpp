#include "game/profile/cloud/CloudSystem.h"

#include "base/Guard.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/messages/InAppMessageSystem.h"
#include "game/economy/online/ActivitySystemOpenConfig.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/cloud/Black_Board.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/profile/cloud/UI_NewFiling.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "game/shell/popups/UIPanel_LoginTip.h"
#include "game/shell/tools/DebugSetting.h"
#include "game/story/tutorials/taps/UI_TutorManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(CloudSystem)

using Content = PlayerFirestoreData::Content;

namespace {

constexpr const char* Collection = PlayerFirestoreData::CollectionName;

bool HasPlayer() { return GameManager::Instance() && GameManager::Instance()->playerData; }

/// The start waits for the account no longer.
void EndAccountCheck() {
  if (const Ref<GameLoader> start = *GameLoader::Instance) start->IsCheckingAccount = false;
}
/// A lost answer. The next save asks again.
void LookAgainLater() {
  *CloudSystem::isTryGetPlayerBaseData = false;
  EndAccountCheck();
}
/// The start waits only for a player without progress, and not for long.
bool StartWaits() {
  const Ref<GameLoader> start = *GameLoader::Instance;
  return start && start->IsCheckingAccount && GameManager::Instance()->playerData->Experience <= 0;
}
bool IsStarting() {
  const Ref<GameLoader> start = *GameLoader::Instance;
  return start && !start->IsLoadingFinish;
}

/// Panels and restores would tear a lesson apart, and the one that may follow it.
void AfterTutorial(std::function<void()> action) {
  if (UI_TutorManager::IsTutoring())
    return UI_TutorManager::AddTutorEndAction(
        [action = std::move(action)]() mutable { AfterTutorial(std::move(action)); });
  UI_TutorManager::CloseTutor();
  action();
}

void TellFailure() {
  UIPanel_LoginTip::Ask(Texts::Get("Obj/AccountError/Tips1"), Texts::Get("Cloud/RestoreFailed"),
                        Texts::Get("Obj/Chain/CunDangButton"), nullptr);
}

}  // namespace

std::vector<int32_t> CloudSystem::GetAppVersion(const std::string& content) {
  std::vector<int32_t> parts;
  if (content.empty()) return parts;
  for (const std::string& part : Split(content, "."))
    if (int32_t& number = parts.emplace_back(0); !TryParseInt32(part, number)) number = 0;
  return parts;
}

void CloudSystem::Read(std::function<void(Document document)> done, Callback failed) {
  FirebaseSystem::Instance().ReadFirestoreAsync(
      Collection,
      [done = std::move(done)](const std::string& text) {
        done(std::make_shared<const PlayerFirestoreData>(text));
      },
      [failed = std::move(failed)](const std::string&) { failed(); });
}

// --- Uploading ---------------------------------------------------------------------------------

bool CloudSystem::JustifyCanUploadNow() {
  const Black_Board& blocked = Black_Board::Instance();
  if (!FirebaseSystem::Instance().IsFirebaseLinked() || blocked.IsBlockAccount_All ||
      blocked.IsBlockAccount_CanPlayLocal || *isStartResetData)
    return false;
  if (*isTryGetPlayerBaseData) return FirebaseSystem::Instance().CanUploadCloudData();
  JustifyFirestorePlayerData(false);
  return false;
}

void CloudSystem::TryUploadToFirestoreData(Callback done) {
  if (!done) done = [] {};
  if (!JustifyCanUploadNow()) return done();
  // Another phone of the player may have been here since.
  Read(
      [this, done](const Document& document) {
        if (!JustifyCanUploadNow()) return done();
        const Content content = document->GetContent();
        const bool isKnown =
            content == Content::None || (document->dataDate() == known_ && !document->needDownload());
        // It may be this phone's own, when the answer to the last upload was lost.
        if (!isKnown) Compare(document, false);
        const bool mayGo = content == Content::None || content == Content::SavedGame;
        if (mayGo && JustifyCanUploadNow()) return Upload(done);
        done();
      },
      done);
}

void CloudSystem::Upload(Callback done) {
  // The document takes the story from the store: a new player has none there yet, and others have gone on.
  GameManager::Instance()->SavePlayerDataAndUploadCloud(false);
  PlayerFirestoreData& own = PlayerFirestoreData::Instance();
  const std::string text = own.LocalToFirestoreJson();
  const std::string date = own.dataDate();
  FirebaseSystem::Instance().SetFirestoreAsync(
      Collection, text,
      [this, done, date] {
        known_ = date;
        PlayerFirestoreData::Instance().OnSetFirestoreSuccess();
        ActivitySystem::Instance().UploadLocalDataToCloudAsync(done, done);
      },
      done);
}

// --- Which copy holds --------------------------------------------------------------------------

void CloudSystem::JustifyFirestorePlayerData(bool autoSignCheck) {
  if (!HasPlayer()) return;
  if (isOfOtherAccount_) return ForceDownloadCloudData(Asked::No);
  *isTryGetPlayerBaseData = true;
  Read([this, autoSignCheck](const Document& document) { Compare(document, autoSignCheck); }, LookAgainLater);
}

void CloudSystem::Compare(const Document& document, bool autoSignCheck) {
  FirebaseSystem& accounts = FirebaseSystem::Instance();
  const Content content = document->GetContent();
  if (content == Content::Damaged) return EndAccountCheck();
  if (content == Content::Newer) {
    accounts.SetForbidUploadCloudData(true);
    return EndAccountCheck();
  }
  if (content == Content::None) {
    accounts.SetCheckCloudDataFinish(true);
    accounts.SaveFirebaseID(false);
    if (JustifyCanUploadNow()) Upload([] {});
    return EndAccountCheck();
  }
  document->OnSetFirestoreSuccess();
  known_ = document->dataDate();
  accounts.SetCheckCloudDataFinish(true);
  const int32_t own = GameManager::Instance()->playerData->Experience;
  if (!document->needDownload() && own >= document->Experience()) return EndAccountCheck();

  accounts.SetDownloadCloudDataFinish(false);
  AfterTutorial([this, document, isNew = autoSignCheck && own <= 0 && own < document->Experience()] {
    const Ref<GameLoader> start = *GameLoader::Instance;
    if (start) start->IsOldPlayerFirstEnter = isNew && start->IsCheckingAccount;
    if (start && start->IsOldPlayerFirstEnter)
      return TryChangeLocalDataFromFirestore_WithoutLoading(document);
    EndAccountCheck();
    Ask(document);
  });
}

void CloudSystem::Ask(const Document& document) {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_NewFiling>(
      UIShowLayer::Top, [this, document] { TryChangeLocalDataFromFirestore(document); }));
}

void CloudSystem::ForceDownloadCloudData(Asked asked) {
  if (!HasPlayer()) return;
  isOfOtherAccount_ = *isTryGetPlayerBaseData = true;
  Read(
      [this, asked](const Document& document) {
        FirebaseSystem& accounts = FirebaseSystem::Instance();
        if (document->GetContent() == Content::None) {
          isOfOtherAccount_ = false;
          accounts.SetDownloadCloudDataFinish(true);
          accounts.SaveFirebaseID(true);
          return Compare(document, false);
        }
        if (document->GetContent() != Content::SavedGame) {
          if (asked == Asked::Yes) TellFailure();
          return Compare(document, false);
        }
        document->OnSetFirestoreSuccess();
        AfterTutorial([this, document, asked] {
          if (asked == Asked::Yes || StartWaits()) return Begin(document, asked);
          EndAccountCheck();
          Ask(document);
        });
      },
      [asked] {
        if (asked == Asked::Yes) TellFailure();
        LookAgainLater();
      });
}

void CloudSystem::RecoveryFirestorePlayerData() {
  if (!HasPlayer()) return;
  Read(
      [this](const Document& document) {
        if (document->GetContent() != Content::SavedGame) return TellFailure();
        document->OnSetFirestoreSuccess();
        AfterTutorial([this, document] { Ask(document); });
      },
      TellFailure);
}

// --- Restoring ---------------------------------------------------------------------------------

void CloudSystem::TryChangeLocalDataFromFirestore(Document info) { Begin(std::move(info), Asked::Yes); }
void CloudSystem::TryChangeLocalDataFromFirestore_WithoutLoading(Document info) {
  Begin(std::move(info), Asked::No);
}

void CloudSystem::Begin(Document info, Asked asked) {
  if (info && !std::exchange(*isStartResetData, true)) Start(Restore(std::move(info), asked));
}

Routine CloudSystem::Restore(Document info, Asked asked) {
  UISystem& panels = UISystem::Instance();
  // The start has its loading panel up, and waits for this.
  const bool showsLoading = asked == Asked::Yes && !IsStarting();
  if (showsLoading) {
    panels.HideAllUI();
    co_await UIPanel_Loading::Come();
    GameLoader::SetLoadingProgress(0.5f, 0.3f);
    co_await NextFrame();
  }

  enum class Result { Waiting, Restored, PutBack, Untouched };
  const auto result = std::make_shared<Result>(Result::Waiting);
  ActivitySystem::Instance().DownloadCloudDataToLocalAsync(
      [this, info, result] { *result = WriteBack(*info) ? Result::Restored : Result::PutBack; },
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
  // What is put back after a failure comes from the store.
  game->SavePlayerDataAndUploadCloud(false);
  // Nothing in memory is saved over it until everybody has read it.
  game->HoldSaves(true);
  bool isRestored = true;
  try {
    info.FirestoreDataToLocalData();
    UISystem::Instance().DropWaiting();
    known_ = info.dataDate();
    isOfOtherAccount_ = false;
    accounts.SetCheckCloudDataFinish(true);
    accounts.SetDownloadCloudDataFinish(true);
    accounts.SaveFirebaseID(true);
    accounts.UpdateFirestoreAsync(Collection, "needDownload", R"({"needDownload":false})");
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
  // The other town may have its music off.
  AudioManager::Instance()->ChangeActivePlayBGM();
  for (const char* const event : {"RefreshCurrency_All", "RefreshEvent_LanguageChanged"})
    OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", event);
  ShopSystem::Instance().ReloadDataByFirestore();
  InAppMessageSystem::Instance().ShowAgain();
}

}  // namespace tansy
