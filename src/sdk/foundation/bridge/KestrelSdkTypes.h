#pragma once

namespace tansy::Osprey {

// The service SDK uses the numeric values of these enums, so they must not be changed.

/// The service SDK's names for the occasions of a full-screen ad. Only `back` is used: an ad that is shown
/// when the player returns to the game after a pause.
enum class FullAdType { once, back, flash, settle, none };

/// How often a local notification repeats, as flags.
enum class LocalPushType {
  NoCycle = 0,
  YearCycle = 4,
  MonthCycle = 8,
  DayCycle = 16,
  HourCycle = 32,
  MinuteCycle = 64,
  SecondCycle = 128,
  WeekDayCycle = 512,
  WeekDayOrDinalCycle = 1024,
};

enum class AdEventType {
  FullAdLoadCompleted = 1,
  FullAdLoadFailed,
  RewardAdLoadFailed,
  RewardAdLoadCompleted,
  RewardAdShown,
  RewardAdShowFinished,
  RewardAdShowFailed,
  RewardAdClosed,
  RewardAdClicked,
  FullAdClosed,
  FullAdShown,
  FullAdClicked,
  BannerAdClicked,
  CrossAdClicked,
  AdLoadCompleted,
  AdLoadFailed,
  AdShown,
  AdClosed,
  AdClicked,
  IconAdClicked,
  NativeAdClicked,
};

enum class NetworkStatus {
  StatusUnknown = -1,
  StatusNotReachable,
  StatusReachableViaWWAN,
  StatusReachableViaWiFi,
  StatusReachable
};

enum class GoogleEventType {
  SilentLoginSuccess,
  SilentLoginFailed,
  LoginSuccess,
  LoginFailed,
  LogoutSuccess,
  LogoutFailed,
  UpdateLeaderBoardSuccess,
  UpdateLeaderBoardFailed,
  UpdateAchievementSuccess,
  UpdateAchievementFailed,
};

enum class SnsEventType {
  LoginSuccess = 1,
  LoginFailed,
  InviteSuccess,
  InviteFailed,
  ChallengeSuccess,
  ChallengeFailed,
  LikeSuccess,
  LikeFailed,
  ShareSuccess,
  ShareFailed,
  ShareCancel,
};

}  // namespace tansy::Osprey
