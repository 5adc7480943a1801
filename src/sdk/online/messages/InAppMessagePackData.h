#pragma once

#include <memory>
#include <string>

#include "base/DateTime.h"
#include "base/EnumNames.h"
#include "base/Members.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy::Osprey::InAppMessage {

enum class InAppMessagePackType {
  None,
  Gems,
  Coins,
  Pay,
  AD,
  Free,
  UI,
  remote_config,
  CrossPromotion,
  CycleGift,
  Event
};
ENUM_NAMES(InAppMessagePackType, None, Gems, Coins, Pay, AD, Free, UI, remote_config, CrossPromotion,
           CycleGift, Event)

/// A message of the makers: an offer, a gift, the promotion of another game, or an event for
/// whoever listens.
struct InAppMessagePackData {
  /// Two messages with one id are the same.
  std::string id;
  std::string catalog;
  InAppMessagePackType packType = InAppMessagePackType::None;
  int32_t costNum = 0;
  float discount = 2;
  std::string payID;
  std::string titleStr, bodyStr;
  /// An address on the web.
  std::string imageStr;
  /// For how many seconds it is there after it was shown. 0 or less: it goes with that.
  int32_t lifeTime = -1;
  std::string itemid, uiType, remoteConfigKey;
  RewardPacks::RewardPackContainer RewardsContainer;
  std::string packArea, flagType;
  int32_t sort = 0;
  DateTime ShowEndDate;
  /// For what a game adds.
  std::string ExtraParameter1, ExtraParameter2;
  std::string actionStr;
  std::string crossPromotion_packageID;
  std::string cycleGift_RemoteConfig, cycleGift_RemoteConfigKey, cycleGift_displayName;
  bool _hasShow = false;

  // These are not saved.
  bool _hasAutoShowExecute = false;
  /// Pictures are on their way, and have come or failed.
  bool _hasCheckDownloadAsset = false, _hasTryDownloadAsset = false;
  std::string eventTypeStr;
  OrderedMap<std::string, std::string> eventKeyValueDict;

  bool IsValid() const { return !id.empty() && packType != InAppMessagePackType::None; }
  bool HasShow() const { return _hasShow; }
  /// Whether it was shown and is still there.
  bool IsLasting(const DateTime& now) const;

  HAS_MEMBERS(InAppMessagePackData)
};

using PackRef = std::shared_ptr<InAppMessagePackData>;

/// The form in which messages are saved. What is empty is left out.
struct InAppMessagePackDataJsonConverter {
  static Json WriteJson(const InAppMessagePackData& pack);
  /// None for what has no version or no id.
  static PackRef ReadJson(const Json& json);
};

}  // namespace tansy::Osprey::InAppMessage
