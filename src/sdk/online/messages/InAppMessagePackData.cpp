/*
 * Defines how a message is stored as JSON between runs of the game, and when a shown message still
 * counts as available. One table of members drives both writing and reading, and small converters
 * handle the types that JSON lacks. The reader is lenient about single fields, so callers have to
 * check `IsValid` on the result.
 */
#include "sdk/online/messages/InAppMessagePackData.h"

#include "base/Converter.h"
#include "base/Numbers.h"
#include "engine/text/RichText.h"
#include "sdk/foundation/util/JsonConverters.h"

namespace tansy::Osprey::InAppMessage {

using Common::JsonConverter::FloatStringJsonConverter;
using RewardPacks::RewardPackContainer;

namespace {

// Written to each saved message. `ReadJson` requires a number there but doesn't compare it, so
// messages saved with another number are read as well.
constexpr int32_t Version = 2;

// Stores a time as a whole number of UTC ticks, so it comes back exactly and doesn't depend on the
// time zone.
struct AsTicks : Converter<AsTicks, DateTime> {
  static DateTime From(const Json& json) { return DateTime::FromUtcTicks(json.ToLong()); }
  static Json To(const DateTime& moment) { return moment.UtcTicks(); }
};
struct AsText : Converter<AsText, RewardPackContainer> {
  static RewardPackContainer From(const Json& json) {
    return RewardPackContainer::ToContainer(json.ToText());
  }
  static Json To(const RewardPackContainer& rewards) { return rewards.ToString(); }
};

}  // namespace

// Members without `As` are saved under their own names, so renaming one here would lose its value
// in existing saves. Omitted members get their default when read: a `lifeTime` of 0 that was left
// out comes back as -1, which means the same to `IsLasting`.
MEMBERS_OF(InAppMessagePackData, id, (catalog, OmitEmpty), packType, (costNum, OmitEmpty),
           (discount, OmitEmpty, Using<FloatStringJsonConverter>), (payID, OmitEmpty), (titleStr, OmitEmpty),
           (bodyStr, OmitEmpty), (imageStr, OmitEmpty), (lifeTime, OmitEmpty), (itemid, OmitEmpty),
           (uiType, OmitEmpty), (remoteConfigKey, OmitEmpty),
           (RewardsContainer, As("rewards"), OmitEmpty, Using<AsText>), (packArea, OmitEmpty),
           (flagType, OmitEmpty), (sort, OmitEmpty), (_hasShow, As("hasShow"), OmitEmpty),
           (ShowEndDate, OmitEmpty, Using<AsTicks>), (ExtraParameter1, OmitEmpty),
           (ExtraParameter2, OmitEmpty), (actionStr, OmitEmpty),
           (crossPromotion_packageID, As("CR_PackageID"), OmitEmpty),
           (cycleGift_RemoteConfig, As("CG_RemoteConfig"), OmitEmpty),
           (cycleGift_RemoteConfigKey, As("CG_RemoteConfigKey"), OmitEmpty))

bool InAppMessagePackData::IsLasting(const DateTime& now) const {
  // If `ShowEndDate` is more than `lifeTime` seconds away, the device's clock was ahead when the message was
  // shown. Such a message counts as ended; otherwise it would block all other messages.
  return _hasShow && lifeTime > 0 && ShowEndDate > now && ShowEndDate <= now.AddSeconds(lifeTime);
}

Json InAppMessagePackDataJsonConverter::WriteJson(const InAppMessagePackData& pack) {
  // Without an id the message couldn't be read back, so the result is null.
  if (pack.id.empty()) return {};
  Json json = Json::Object{{"version", Version}};
  for (JsonMember& member : WriteRecord(pack).Members()) json.Set(member.name, std::move(member.value));
  return json;
}

PackRef InAppMessagePackDataJsonConverter::ReadJson(const Json& json) {
  int32_t version = 0;
  // Both keys are required. The version goes through text, so 2 and "2" are both accepted.
  if (!json.Find("id") || !TryParseInt32(json["version"].ToText(), version)) return nullptr;
  auto pack = std::make_shared<InAppMessagePackData>();
  // Fields that can't be read keep their default values. No errors are reported.
  ReadContext context{.report = [](const std::string&, const std::string&) {}};
  // If `packType` can't be read, it stays `None`. Then `IsValid` is false, and the caller drops
  // the message.
  ReadMembers(pack.get(), MembersOf<InAppMessagePackData>(), json, context);
  pack->titleStr = ShortText(pack->titleStr);
  pack->bodyStr = ShortText(pack->bodyStr);
  // Other addresses are discarded. The message itself is kept, without a picture.
  if (!pack->imageStr.starts_with("https://")) pack->imageStr.clear();
  return pack;
}

}  // namespace tansy::Osprey::InAppMessage
