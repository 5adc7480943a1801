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

/// An in-app message: an offer, a gift, a promotion of another game, or an event for the game's handlers.
struct InAppMessagePackData {
  /// Identifies the message. If the same message arrives again, it has the same id.
  std::string id;
  std::string catalog;
  InAppMessagePackType packType = InAppMessagePackType::None;
  int32_t costNum = 0;
  float discount = 2;
  std::string payID;
  std::string titleStr, bodyStr;
  /// The URL of the picture that belongs to the message.
  std::string imageStr;
  /// How many seconds the message remains available after it was shown. If 0 or less, the message is no
  /// longer available once it has been shown.
  int32_t lifeTime = -1;
  std::string itemid, uiType, remoteConfigKey;
  RewardPacks::RewardPackContainer RewardsContainer;
  std::string packArea, flagType;
  int32_t sort = 0;
  DateTime ShowEndDate;
  /// The values of additional parameters, which each game can define for itself.
  std::string ExtraParameter1, ExtraParameter2;
  std::string actionStr;
  std::string crossPromotion_packageID;
  std::string cycleGift_RemoteConfig, cycleGift_RemoteConfigKey, cycleGift_displayName;
  bool _hasShow = false;

  /// Whether the message's panel was opened automatically. This field and all fields below are not saved.
  bool _hasAutoShowExecute = false;
  /// Whether the download of the pictures has started, and whether it has ended, with or without success.
  bool _hasCheckDownloadAsset = false, _hasTryDownloadAsset = false;
  std::string eventTypeStr;
  OrderedMap<std::string, std::string> eventKeyValueDict;

  bool IsValid() const { return !id.empty() && packType != InAppMessagePackType::None; }
  bool HasShow() const { return _hasShow; }
  /// Returns whether the message was shown and is still available.
  bool IsLasting(const DateTime& now) const;

  HAS_MEMBERS(InAppMessagePackData)
};

using PackRef = std::shared_ptr<InAppMessagePackData>;

/// Converts messages to the JSON in which they are saved. Most empty fields are left out.
struct InAppMessagePackDataJsonConverter {
  static Json WriteJson(const InAppMessagePackData& pack);
  /// Reads a message. Returns nullptr if the JSON has no version or no id.
  static PackRef ReadJson(const Json& json);
};

}  // namespace tansy::Osprey::InAppMessage
