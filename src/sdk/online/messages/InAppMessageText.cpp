/*
 * Turns the JSON text of a message into an `InAppMessagePackData`. `ParseJsonToPackData` has the
 * text checked by `ReadMessage`, copies the plain members and passes the action to
 * `ParseActionStr`. There, `ScanAction` splits the action into a target and parameters; the target
 * sets the type, and the type decides how `ReadParameter` treats the parameters, which are applied
 * in the order of the text. Errors in the action don't discard the message but leave it with the
 * type `None`, so callers have to look at `packType` as well as at the pointer.
 */
#include "sdk/online/messages/InAppMessageText.h"

#include "base/Guard.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/text/RichText.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"

namespace tansy::Osprey::InAppMessage {

using RemoteConfig::RemoteConfigGroupReward;
using RemoteConfig::RemoteConfigSystem;
using RewardPacks::RewardPack;
using RewardPacks::RewardPackContainer;

namespace {

using Pack = InAppMessagePackData;
using Type = InAppMessagePackType;

// The result of `TryParseInt32` is ignored, so text that isn't a number doesn't make the whole
// message fail. `number` starts at 0 to have a defined value in that case.
int32_t Number(const std::string& text) {
  int32_t number = 0;
  TryParseInt32(text, number);
  return number;
}

// Several names may stand for one type: "coin", "coins" and "gold" give `Coins`. An unknown name
// gives `None`, the same type that an invalid action has.
Type TypeOf(const std::string& name) {
  static const OrderedMap<std::string, Type> types{
      {"gem", Type::Gems},   {"gems", Type::Gems},
      {"coin", Type::Coins}, {"coins", Type::Coins},
      {"gold", Type::Coins}, {"iap", Type::Pay},
      {"ad", Type::AD},      {"free", Type::Free},
      {"ui", Type::UI},      {"remote_config", Type::remote_config}};
  const Type* type = types.Find(name);
  return type ? *type : Type::None;
}

/// Reads rewards such as "gems:5,coins:50".
void ReadRewards(Pack& pack, const std::string& text) {
  // The container is replaced, not extended. If an action has two `rewards` parameters, the second
  // one wins, and an empty value leaves no rewards. Entries without exactly one colon are skipped:
  // "gems:5" adds 5 gems, but "gems" or "gems:5:1" adds nothing.
  pack.RewardsContainer = RewardPackContainer("inappmessage", "");
  for (const std::string& entry : Split(text, ","))
    if (const std::vector<std::string> parts = Split(entry, ":"); parts.size() == 2)
      pack.RewardsContainer.AddReward(RewardPack(parts[0], Number(parts[1])));
  // Groups are drawn on arrival, so that the message has definite rewards from then on. Those that
  // can't be read yet keep their group name.
  DrawGroupRewards(pack);
}

// Accepts values above 1, such as "1.5". For "1", "0.8" or text that isn't a number, the field
// keeps its value.
void ReadDiscount(Pack& pack, const std::string& value) {
  float discount = 0;
  if (TryParseFloat(value, discount) && discount > 1) pack.discount = discount;
}

// Stores the configuration's text along with its key, as it is at the time of parsing.
void ReadCycleGift(Pack& pack, const std::string& key) {
  pack.cycleGift_RemoteConfigKey = key;
  pack.cycleGift_RemoteConfig = RemoteConfigSystem::GetRemoteConfig_String(key);
}

// Connects a parameter's name with the function that stores its value. If `takesEmpty` is false,
// an empty value isn't passed to `read`, so the field stays unchanged.
struct Parameter {
  const char* name;
  void (*read)(Pack& pack, const std::string& value);
  bool takesEmpty = false;
};
// An empty value has a meaning for the entries marked `true`: "type=" sets the type to `None`, and
// "payid=" clears the id.
constexpr Parameter Ordinary[] = {
    {"type", [](Pack& p, const std::string& v) { p.packType = TypeOf(v); }, true},
    {"num", [](Pack& p, const std::string& v) { p.costNum = Number(v); }},
    {"discount", ReadDiscount},
    {"lt", [](Pack& p, const std::string& v) { p.lifeTime = Number(v); }, true},
    {"rewards", ReadRewards, true},
    {"area", [](Pack& p, const std::string& v) { p.packArea = v; }},
    {"payid", [](Pack& p, const std::string& v) { p.payID = v; }, true},
    {"flag", [](Pack& p, const std::string& v) { p.flagType = v; }},
    {"sort", [](Pack& p, const std::string& v) { p.sort = Number(v); }},
    {"uiname", [](Pack& p, const std::string& v) { p.uiType = v; }},
    {"config_key", [](Pack& p, const std::string& v) { p.remoteConfigKey = v; }},
    {"itemid", [](Pack& p, const std::string& v) { p.itemid = v; }},
};
constexpr Parameter Promotion[] = {
    {"package", [](Pack& p, const std::string& v) { p.crossPromotion_packageID = v; }},
    {"pkg", [](Pack& p, const std::string& v) { p.crossPromotion_packageID = v; }},
};
// Three names fill the same two fields; if an action contains several of them, the last one wins.
// `config_key` is also in `Ordinary`, where it sets `remoteConfigKey` instead.
constexpr Parameter CycleGift[] = {
    {"remote_key", ReadCycleGift},
    {"remote_config_key", ReadCycleGift},
    {"config_key", ReadCycleGift},
    {"display_name", [](Pack& p, const std::string& v) { p.cycleGift_displayName = v; }},
};

/// Sets the message's field for the parameter `name`. Returns false if `known` has no parameter with this
/// name.
bool Apply(std::span<const Parameter> known, Pack& pack, const std::string& name, const std::string& value) {
  for (const Parameter& parameter : known) {
    if (parameter.name != name) continue;
    // A known name counts as handled even if its empty value is ignored. "num=" therefore changes
    // nothing and isn't passed on to `extra` either.
    if (!value.empty() || parameter.takesEmpty) parameter.read(pack, value);
    return true;
  }
  return false;
}

// Splits at the first "=", so "a=b=c" gives the name "a" and the value "b=c".
void ReadParameter(Pack& pack, const std::string& text, const ExtraParameter& extra) {
  const size_t middle = text.find('=');
  const std::string name = text.substr(0, middle);
  const std::string value = middle == std::string::npos ? "" : text.substr(middle + 1);
  // `TypeOf` returns none of the three types tested here, so a `type` parameter can't switch an
  // ordinary message to another table halfway through. Unknown parameters of promotions and cycle
  // gifts are dropped; `extra` is offered those of the remaining messages, including text without
  // "=".
  if (pack.packType == Type::Event) {
    AddEventValue(text, pack.eventTypeStr, pack.eventKeyValueDict);
  } else if (pack.packType == Type::CrossPromotion) {
    Apply(Promotion, pack, name, value);
  } else if (pack.packType == Type::CycleGift) {
    Apply(CycleGift, pack, name, value);
  } else if ((middle == std::string::npos || !Apply(Ordinary, pack, name, value)) && extra) {
    extra(text, pack);
  }
}

// Other targets, such as "inappmessage", give `None` at first. Their type comes from the `type`
// parameter.
Type TypeOfTarget(const std::string& target) {
  if (target == "crosspromotion" || target == "cross_promotion") return Type::CrossPromotion;
  if (target == "cyclegift" || target == "cycle_gift") return Type::CycleGift;
  return target == "event" ? Type::Event : Type::None;
}

}  // namespace

std::optional<ActionText> ScanAction(const std::string& action) {
  const size_t scheme = action.find("://"), question = action.find('?');
  const size_t start = scheme == std::string::npos ? 0 : scheme + 3;
  if (question < start) return std::nullopt;
  ActionText text{action.substr(start, question - start)};
  if (question != std::string::npos) text.parameters = Split(action.substr(question + 1), "&");
  return text;
}

void AddEventValue(const std::string& parameter, std::string& type,
                   OrderedMap<std::string, std::string>& values) {
  const size_t middle = parameter.find('=');
  if (middle == std::string::npos || middle == 0 || middle + 1 == parameter.size()) return;
  const std::string name = parameter.substr(0, middle), value = parameter.substr(middle + 1);
  // Adding comes first, because it throws if the name exists. A second `type` therefore doesn't
  // overwrite the first one.
  values.Add(name, value);
  if (name == "type") type = value;
}

void ParseActionStr(Pack& pack, const std::string& action, const ExtraParameter& extra) {
  // The type is reset before the early returns, so that an empty or malformed action can't leave
  // an earlier type behind.
  pack.packType = Type::None;
  if (action.empty()) return;
  pack.actionStr = action;
  const std::optional<ActionText> parts = ScanAction(action);
  if (!parts) return;
  // Must be set before the parameters are read, because `ReadParameter` chooses its table by the
  // type.
  pack.packType = TypeOfTarget(parts->target);
  const bool isRead = RunGuarded("The action of a message", [&] {
    for (const std::string& parameter : parts->parameters)
      if (!parameter.empty()) ReadParameter(pack, parameter, extra);
  });
  // Fields that were set before the error keep their values. Resetting the type is what marks the
  // message as invalid.
  if (!isRead) pack.packType = Type::None;
}

// Builds a new container with the same source and target. Drawing changes the name of a reward but
// not its amount, and the order stays the same. An undrawn reward keeps its prefix, by which a
// later call recognizes it.
void DrawGroupRewards(Pack& pack) {
  RewardPackContainer rewards(pack.RewardsContainer.Source(), pack.RewardsContainer.Target());
  for (RewardPack reward : pack.RewardsContainer.Rewards()) {
    if (reward.Name.starts_with(RemoteConfigGroupReward::GROUP_REWARD_LIST))
      if (const std::string drawn = RemoteConfigGroupReward::TryGetOneInGroupReward_ByRandom(reward.Name);
          !drawn.empty())
        reward.Name = drawn;
    rewards.AddReward(std::move(reward));
  }
  pack.RewardsContainer = std::move(rewards);
}

Json ReadMessage(const std::string& text) {
  Json json;
  if (!RunGuarded("A message", [&] { json = Json::Parse(text); }) || !json.IsObject()) return {};
  // A missing member passes this check; an explicit null rejects the message.
  for (const char* const name : {"id", "catalog", "title", "body", "image", "action"})
    if (const Json* const member = json.Find(name); member && member->IsNull()) return {};
  return json;
}

PackRef ParseJsonToPackData(const std::string& text, const ExtraParameter& extra) {
  const Json json = ReadMessage(text);
  if (json.IsNull()) return nullptr;
  auto pack = std::make_shared<Pack>();
  pack->id = json["id"].ToText();
  pack->catalog = json["catalog"].ToText();
  pack->titleStr = ShortText(json["title"].ToText());
  pack->bodyStr = ShortText(json["body"].ToText());
  // An image with another scheme is left out, but the message itself is kept.
  if (const std::string image = json["image"].ToText(); image.starts_with("https://")) pack->imageStr = image;
  ParseActionStr(*pack, json["action"].ToText(), extra);
  return pack;
}

}  // namespace tansy::Osprey::InAppMessage
