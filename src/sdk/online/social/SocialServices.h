/*
 * Gives each service a namespace with a singleton as its entry point, beside the structs for its
 * data and parameters. Control flows only through the league part: `LeagueSystem` owns a
 * `ChatSystem`, which needs `InitSystem` with a URL before `StartListenChat` with an id alone can
 * reach a room. The other singletons hold at most constants, flags and result enums. Shared bases
 * tie related structs together, and the namespace `Sample` shows how a game extends them by
 * deriving its own.
 */
#pragma once

#include <string>

#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivityBase.h"
#include "sdk/online/social/chat/ChatModule.h"
#include "toolkit/utils/Singleton.h"

// The types of the service SDK for leagues, leaderboards, invitations, friends, ranks and reward codes. Only
// the chat of leagues works; most other types are empty. The template parameter T is the type of the data
// that a game stores about a player. Unused by this game.

namespace tansy::Osprey::League {

// `NoLeague` has the value 0, so a value-initialized state means a player without a league.
enum class LeaguePlayerState { NoLeague, WaitForJoin, InLeague };
enum class AcceptResultState { None, Wait, Accept, Reject };

struct LeagueData {};
// Base of `LeagueMemberData`, `LeaguePlayerData` and `InvitePlayerInfo`, so a field added here
// appears in all three.
struct LeagueMemberCore {};
struct LeagueMemberData : LeagueMemberCore {};
struct LeaguePlayerData : LeagueMemberCore {};
struct JoinLeagueInfo {};
struct InvitePlayerInfo : LeagueMemberCore {};

// The parameters of functions in the cloud.
struct InitCloudFuncParams {};
// Even without fields, these structs are distinct types: a `SearchCloudFuncParams` object can't be
// passed by mistake where a `CreateCloudFuncParams` is expected.
struct SearchCloudFuncParams {};
struct RecommendCloudFuncParams {};
struct CreateCloudFuncParams {};
struct UpdateCloudFuncParams {};
struct ChangeLeagueInfoCloudFuncParams {};
struct ChangeLeaderCloudFuncParams {};
struct RemoveMemberCloudFuncParams {};
struct JoinCloudFuncParams {};
struct CancelJoinCloudFuncParams {};
struct ProcessJoinCloudFuncParams {};
struct ProcessJoinCallBackCFP {};
struct PostCloudFuncParams {};
struct InviteJoinCloudFuncParams {};
struct CancelInviteJoinCFP {};
struct ProcessInviteJoinCFP {};
struct ProcessInviteJoinCallBackCFP {};
struct AddHelpsParams {};
struct ClaimHelpsParams {};
struct RequestOtherParams {};

class LeagueSystem : public tansy::Singleton<LeagueSystem> {
 public:
  // Held by value, so the league chat lives exactly as long as this system.
  Chat::ChatSystem _ChatSystem;
};

}  // namespace tansy::Osprey::League

namespace tansy::Osprey::Leaderboard {

// Each `T` makes a separate type, so the data for one player type can't be assigned to the data
// for another.
template <class T>
struct LeaderboardData {};
struct LeaderboardMemberCore {};
struct LeaderboardMemberDataBase : LeaderboardMemberCore {};
struct LeaderboardPlayerDataBase : LeaderboardMemberCore {};

// A field added here reaches the parameters of all five leaderboard functions, and through
// `CloudFuncParams_Init` also those of the sample.
struct CloudFuncParamsCore {};
struct CloudFuncParams_Init : CloudFuncParamsCore {};
struct CloudFuncParams_Refresh : CloudFuncParamsCore {};
struct CloudFuncParams_Update : CloudFuncParamsCore {};
struct CloudFuncParams_Global : CloudFuncParamsCore {};
struct CloudFuncParams_Region : CloudFuncParamsCore {};

class LeaderboardSystem : public tansy::Singleton<LeaderboardSystem> {
 public:
  // `HasClaimed` is separate from `Error`, so a caller can tell a repeated claim from a failed
  // one.
  enum class ClaimResult { Success, HasClaimed, Error };

  /// The names of all functions in the cloud for leaderboards begin with this text.
  static constexpr const char* cloudFuncPrefix = "leaderboard";
  // A compile-time constant, so a change takes effect only in code that is compiled again.
  static constexpr bool isDebug = true;
  bool AddSnapMessageListener = false;
};

namespace Sample {

struct LeaderboardCustomPlayerData : LeaderboardPlayerDataBase {};
struct LeaderboardCustomMemberData : LeaderboardMemberDataBase {};
// Converts to a reference to `CloudFuncParams_Init`. Passing it by value as that base would cut
// off any fields added here.
struct CloudFuncParams_CustomInit : CloudFuncParams_Init {};

/// A sample activity that starts with any configuration.
class SampleActivity_WeekendActivity : public ActivityBase {
 public:
  // Ignores the configuration and reports success before it returns, so the activity waits for no
  // data.
  void InitActivity(const std::string& /*config*/) override { SetInitState(ActivityModuleState::Success); }
};
// Inherits `InitActivity`, so it also succeeds at once with any configuration.
class SampleActivity_WeekendActivityWithCustomData : public SampleActivity_WeekendActivity {};

}  // namespace Sample

}  // namespace tansy::Osprey::Leaderboard

namespace tansy::Osprey::InvitePlayer {

struct LevelProgressReward {
  int32_t level = 0;
  RewardPacks::RewardPackContainer rewards;
};
struct ClaimLevelState {
  bool HasClaimed = false;
  bool ShowTip = false;
};
struct InvitePlayerTreeDonate {
  struct ItemPack {
    std::string name;
    // A float allows fractions, but whole numbers are exact only up to 16777216: adding 1 to that
    // value leaves it unchanged.
    float num = 0;
  };
};

template <class T>
struct InvitePlayerData {};
struct InvitePlayerProfile {};
struct InvitePlayerFruit {};
template <class T>
struct InvitePlayerFriends {};

struct InvitePlayerParams_Init {};
struct InvitePlayerParams_BindInviter {};
struct InvitePlayerParams_ShowNewInvitee {};
struct InvitePlayerParams_Update {};
struct InvitePlayerParams_Donate {};
struct InvitePlayerParams_AssignPos {};
struct InvitePlayerParams_ClaimDonate {};
struct InvitePlayerParams_ShowProgress {};
struct InvitePlayerParams_ClaimProgress {};

class InvitePlayerSystem : public tansy::Singleton<InvitePlayerSystem> {
 public:
  bool AddSnapMessageListener = false;
};

}  // namespace tansy::Osprey::InvitePlayer

namespace tansy::Osprey::InvitePlayerWithLink {

class InvitePlayerWithLinkSystem : public tansy::Singleton<InvitePlayerWithLinkSystem> {};

}  // namespace tansy::Osprey::InvitePlayerWithLink

namespace tansy::Osprey::Friends {

// `Success` is 1 here but 0 in the `ClaimResult` of leaderboards, so the two enums must not be
// converted into each other by number.
enum class ClaimGiftState { NoGift, Success, Error };

template <class T>
struct FriendsData {};
template <class T>
struct FriendDataCore {};
// The base depends on `T`, so code in this template must write `this->` before a field that it
// inherits from `FriendDataCore`.
template <class T>
struct FriendsSubData : FriendDataCore<T> {};
struct FriendsProfile {};
template <class T>
struct ClaimGiftResult {};

struct FriendsParams_Init {};
struct FriendsParams_Update {};
struct FriendsParams_Add {};
struct FriendsParams_Remove {};
struct FriendsParams_Cancel {};
struct FriendsParams_Accept {};
struct FriendsParams_Refuse {};
struct FriendsParams_SendGift {};
struct FriendsParams_ClaimGift {};
struct Params_RequestOrder {};
struct Params_CancelRequest {};
struct Params_HelpOrder {};
struct Params_HandleHelp {};

class FriendsSystem : public tansy::Singleton<FriendsSystem> {
 public:
  bool AddSnapMessageListener = false;
};

namespace Help {

struct HelpOrder {};
// A singleton of its own, so its state is separate from that of `FriendsSystem`.
class FriendsHelpSystem : public tansy::Singleton<FriendsHelpSystem> {};

}  // namespace Help

}  // namespace tansy::Osprey::Friends

namespace tansy::Osprey::Rank {

template <class T>
struct RankData {};
struct RankMemberData {};
struct FuncParams_SetScore {};
struct FuncParams_GetRank {};

class RankSystem : public tansy::Singleton<RankSystem> {};

}  // namespace tansy::Osprey::Rank

namespace tansy::Osprey::RewardCode {

class RewardCodeSystem : public tansy::Singleton<RewardCodeSystem> {
 public:
  // `Success` is 0 and the failures are 1 to 7, so a cast to bool gives true for a failure.
  // Compare with `Success` instead.
  enum class RewardCodeResult {
    Success,
    Fail_Claimed,
    Fail_MaxLimit,
    Fail_Expired,
    Fail_Not_Started,
    Fail_Not_Exists,
    Fail_Others,
    Error
  };
};

}  // namespace tansy::Osprey::RewardCode
