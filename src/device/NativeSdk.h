#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>

#include "base/Json.h"
#include "device/NativeAccounts.h"
#include "device/NativeClass.h"
#include "device/NativeGames.h"
#include "device/NativeMessages.h"
#include "device/NativeNotices.h"
#include "device/NativeStore.h"

namespace tansy {

/// The phone's service SDK, simulated on this machine. The player's saved data, accounts and cloud documents
/// are files, every ad counts as watched as soon as it is requested, notifications appear on the desktop, and
/// the remote configuration is read from the content folder. Methods and messages have exactly the form of
/// those in the real SDK, so that the game uses the same bridge on all devices. Each game session has one
/// instance, created on first use.
class NativeSdk : public NativeClass {
 public:
  static std::shared_ptr<NativeSdk> Get();

  NativeValue CallStatic(std::string_view method, std::span<const NativeValue> arguments) override;

  /// A message to the game, before it is sent. `delay` is in seconds.
  struct Message {
    std::string method;
    std::string text;
    float delay = 0;
    bool isDropped = false;
  };
  /// Sends a message to the game, in the same way as the SDK of a phone. It arrives in a later frame.
  void Send(std::string method, std::string text = "");
  /// Called with each message before it is sent. May delay, drop or replace it,
  /// for example with a failure that the SDK could report. Used by tests.
  std::function<void(Message&)> Staging;

  /// The calls that were logged, such as analytics, notifications and opened pages, in the
  /// form "trackMainLine level,3". The newest is last; only the last few hundred are kept.
  const std::vector<std::string>& LoggedCalls() const { return loggedCalls_; }
  /// Simulates a device without the SDK.
  static void SetMissing(bool missing);
  NativeGames& Games() { return games_; }
  NativeMessages& Messages() { return messages_; }
  /// Whether the player's progress is being saved. False from the first failed
  /// write until the next one that succeeds.
  bool CanSave() const;
  /// Whether the progress indicator is shown, because the player has to wait for the cloud or an account.
  bool IsProgressShown() const { return isProgressShown_; }
  /// Changes a value of the remote configuration while the game is running, as the developers can do on
  /// phones.
  void SetRemoteValue(std::string_view key, Json value);

  bool HasRewardAd = true;
  /// Whether the player gets the reward for an ad. If false, the SDK reports each ad as not rewarded.
  bool GrantsRewards = true;
  /// The segment (group of players) that this player belongs to. The game's configuration can have different
  /// values for each segment.
  std::string Segment = "default";

 private:
  class Arguments;
  using Handler = NativeValue (NativeSdk::*)(const Arguments&);
  static const std::unordered_map<std::string_view, Handler>& Handlers();
  NativeSdk();

  NativeValue Start(const Arguments& a);
  NativeValue Kill(const Arguments& a);
  NativeValue LogError(const Arguments& a);

  NativeValue RemoveKey(const Arguments& a);
  NativeValue ClearKeys(const Arguments& a);
  NativeValue ContainsKey(const Arguments& a);
  NativeValue SetValue(const Arguments& a);
  NativeValue GetValue(const Arguments& a);

  NativeValue GetConfig(const Arguments& a);
  NativeValue GetRemoteInt(const Arguments& a);
  NativeValue GetRemoteText(const Arguments& a);
  NativeValue GetSegment(const Arguments& a);

  NativeValue ShowProgress(const Arguments& a);
  NativeValue HideProgress(const Arguments& a);

  NativeValue AskRewardAd(const Arguments& a);
  NativeValue ShowRewardAd(const Arguments& a);
  NativeValue ShowFullAd(const Arguments& a);

  NativeValue SignIn(const Arguments& a);
  NativeValue SignInWithPlayGames(const Arguments& a);
  NativeValue SignInWithFacebook(const Arguments& a);
  NativeValue SignInWithEmail(const Arguments& a);
  NativeValue ChooseProvider(const Arguments& a);
  NativeValue Unlink(const Arguments& a);
  NativeValue SignOut(const Arguments& a);
  NativeValue GetUserId(const Arguments& a);
  NativeValue IsAnonymous(const Arguments& a);
  NativeValue IsLinked(const Arguments& a);
  NativeValue CanUnlink(const Arguments& a);
  NativeValue GetDisplayName(const Arguments& a);
  void LinkAndReply(const std::string& provider, const std::string& email);

  NativeValue ReadDocument(const Arguments& a);
  NativeValue SetDocument(const Arguments& a);
  NativeValue UpdateDocument(const Arguments& a);
  NativeValue WatchDocument(const Arguments& a);
  NativeValue RunFunction(const Arguments& a);
  /// Returns the path of a document's file. If `document` is empty, this is the player's own document in the
  /// collection. Otherwise, it is a document that all players share, such as
  /// "documents/shared/mails/welcome.json". Returns nullopt for an invalid name, and for the player's own
  /// document while no account is signed in.
  std::optional<std::string> DocumentPath(const std::string& collection,
                                          const std::string& document = "") const;
  /// The path of a file, and the time of its last change; 0 if the file does not exist.
  struct FileState {
    std::string path;
    int64_t written = 0;
  };
  static FileState StateOf(const std::string& path);
  /// Checks the files of the watched documents. If another program has changed a document, sends the new
  /// version to the game. Called once a second.
  void LookAtDocuments();
  bool WriteDocument(const std::string& collection, const std::string& path, const std::string& json);

  NativeValue PlanNotice(const Arguments& a);
  NativeValue CancelNotice(const Arguments& a);
  NativeValue UpdateAchievement(const Arguments& a);
  NativeValue UpdateBoard(const Arguments& a);
  NativeValue ShowAchievements(const Arguments& a);
  NativeValue ShowBoards(const Arguments& a);
  NativeValue GetPushToken(const Arguments& a);
  NativeValue CopyText(const Arguments& a);
  NativeValue OpenAddress(const Arguments& a);
  NativeValue OpenPromotion(const Arguments& a);
  NativeValue OpenStorePage(const Arguments& a);
  /// Returns the path of a file such as "apps/com.example.game". The app counts as installed if this file
  /// exists. Returns nullopt if the path would lead out of the simulated device's folder.
  std::optional<std::string> AppFile(const std::string& package) const;
  NativeValue IsAppInstalled(const Arguments& a);

  void LogCall(const Arguments& a);

  std::string folder_;
  NativeStore store_;
  NativeAccounts accounts_;
  NativeGames games_;
  NativeMessages messages_;
  NativeNotices notices_;
  Json remoteConfig_;
  /// The watched documents by collection, with the last known state of each file.
  std::unordered_map<std::string, FileState> watched_;
  /// When the next tasks are due that run once a second, in `Clock::RealTime`.
  double nextSecond_ = 0;
  bool isProgressShown_ = false;
  std::vector<std::string> loggedCalls_;
};

}  // namespace tansy
