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

/// The phone's service SDK, played by this machine: the store, accounts and cloud
/// documents in files, ads that are watched at once, notices on the desktop, remote
/// values from the content folder. It keeps the SDK's forms to the letter, so that
/// the game's own bridge runs everywhere. One exists for a run, from the first use on.
class NativeSdk : public NativeClass {
 public:
  static std::shared_ptr<NativeSdk> Get();

  NativeValue CallStatic(std::string_view method, std::span<const NativeValue> arguments) override;

  /// A message on its way to the game.
  struct Message {
    std::string method;
    std::string text;
    float delay = 0;
    bool isDropped = false;
  };
  /// Sends a message as the SDK would, in a later frame.
  void Send(std::string method, std::string text = "");
  /// Sees every message before it leaves and may delay it, drop it, or turn it into
  /// another one, such as the failure that the SDK would report.
  std::function<void(Message&)> Staging;

  /// Every call that only asks for something to be noted, such as analytics, as in
  /// "trackMainLine level,3"; the newest last, a few hundred at most.
  const std::vector<std::string>& Noted() const { return noted_; }
  /// Stands in for a device without the SDK.
  static void SetMissing(bool missing);
  NativeGames& Games() { return games_; }
  NativeMessages& Messages() { return messages_; }
  /// Whether the player's progress reaches the disk. False from the first failed attempt to write it until
  /// one succeeds.
  bool CanSave() const { return !store_.IsFailing(); }
  /// Whether the player has to wait for the cloud or an account.
  bool IsProgressShown() const { return isProgressShown_; }
  /// The makers set a value from afar.
  void SetRemoteValue(std::string_view key, Json value);

  bool HasRewardAd = true;
  /// Whether a watched ad is rewarded.
  bool GrantsRewards = true;
  /// Which players this one is counted among.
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
  void LinkAnd(const std::string& provider, const std::string& email);

  NativeValue ReadDocument(const Arguments& a);
  NativeValue SetDocument(const Arguments& a);
  NativeValue UpdateDocument(const Arguments& a);
  NativeValue WatchDocument(const Arguments& a);
  NativeValue RunFunction(const Arguments& a);
  /// The file of the player's document or, with a name, of one that all players share
  /// and that is written by hand: "documents/shared/mails/welcome.json". None for a name
  /// that can't be one, and for a player who is not signed in.
  std::optional<std::string> DocumentPath(const std::string& collection,
                                          const std::string& document = "") const;
  /// A file, and when it was last written.
  struct FileState {
    std::string path;
    int64_t written = 0;
  };
  static FileState StateOf(const std::string& path);
  /// Tells of watched documents that somebody else has changed.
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
  /// The file that stands for an app that is installed: "apps/com.example.game".
  std::optional<std::string> AppFile(const std::string& package) const;
  NativeValue IsAppInstalled(const Arguments& a);

  void Note(const Arguments& a);

  std::string folder_;
  NativeStore store_;
  NativeAccounts accounts_;
  NativeGames games_;
  NativeMessages messages_;
  NativeNotices notices_;
  Json remoteConfig_;
  /// By collection, as the game knows them.
  std::unordered_map<std::string, FileState> watched_;
  double nextLook_ = 0;
  bool isProgressShown_ = false;
  std::vector<std::string> noted_;
};

}  // namespace tansy
