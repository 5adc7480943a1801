/*
 * Converts rewards between objects, a compact text and JSON. A container hands its source and
 * target to its packs, which use them only while they have none of their own. Both output forms
 * write the values in effect, so a pack that is read back holds the container's values as its own.
 * Packs without a name or a positive count never enter a container.
 */
#include "sdk/foundation/core/RewardPack.h"

#include <algorithm>

#include "base/Numbers.h"
#include "base/Utf.h"

namespace tansy::Osprey::RewardPacks {

namespace {

/// Replaces "," ";" and ":" in a name, because they separate the names in the text of a reward.
std::string Escape(std::string name) {
  // The replacement isn't undone on reading: "a:b" is written as "a-b" and stays so.
  std::replace_if(
      name.begin(), name.end(), [](char c) { return c == ',' || c == ';' || c == ':'; }, '-');
  return name;
}

}  // namespace

void RewardPack::SetSourceAndTarget(std::string source, std::string target, bool belongToContainer) {
  (belongToContainer ? sourceInContainer_ : source_) = std::move(source);
  (belongToContainer ? targetInContainer_ : target_) = std::move(target);
}

std::string RewardPack::ToString() const {
  std::string text = Escape(Name) + "," + std::to_string(Num);
  // An empty source still gets its comma if there is a target, because ToReward finds the target
  // by position: "gem,10,,shop".
  if (!Source().empty() || !Target().empty()) text += "," + Escape(Source());
  if (!Target().empty()) text += "," + Escape(Target());
  return text;
}

RewardPack RewardPack::ToReward(std::string_view rewardStr) {
  std::vector<std::string> pieces = Split(rewardStr, ",");
  if (pieces.size() < 2) return {};
  // Pads the list with empty texts, so that the source and target can be read below even if the
  // text ends after the count. Pieces after the fourth are ignored.
  pieces.resize(std::max<size_t>(pieces.size(), 4));
  int32_t num = 0;
  TryParseInt32(pieces[1], num);
  const RewardPack pack(pieces[0], num, pieces[2], pieces[3]);
  return pack.IsValid() ? pack : RewardPack();
}

// The pack isn't checked here, so its count can be 0 or negative; AddReward drops such packs.
std::optional<RewardPack> RewardPack::JObjectToPack(const Json& jo) {
  const Json* const name = jo.Find("name");
  if (!name) return std::nullopt;
  const Json* const num = jo.Find("num");
  return RewardPack(name->ToText(), num ? num->ToInt() : 1, jo["source"].ToText(), jo["target"].ToText());
}

Json RewardPack::PackToJObject(const RewardPack& rewardPack) {
  Json json = Json::Object{{"name", rewardPack.Name}, {"num", rewardPack.Num}};
  if (!rewardPack.Source().empty()) json.Set("source", rewardPack.Source());
  if (!rewardPack.Target().empty()) json.Set("target", rewardPack.Target());
  return json;
}

void RewardPackContainer::SetSourceAndTarget(std::string source, std::string target) {
  source_ = std::move(source);
  target_ = std::move(target);
  // Packs hold copies of these texts, not a link to the container, so each one has to be updated.
  for (RewardPack& reward : rewards_) reward.SetSourceAndTarget(source_, target_, true);
}

void RewardPackContainer::AddReward(RewardPack reward) {
  if (!reward.IsValid()) return;
  reward.SetSourceAndTarget(source_, target_, true);
  rewards_.push_back(std::move(reward));
}

std::string RewardPackContainer::ToString() const {
  std::vector<std::string> packs;
  for (const RewardPack& reward : rewards_) packs.push_back(reward.ToString());
  return Escape(source_) + "," + Escape(target_) + ":" + Join(packs, ";");
}

// Reads the text that ToString writes. "shop,player:gem,10;coin,5" splits at the colon into the
// ends "shop" and "player" and the packs "gem,10" and "coin,5". A pack that can't be read comes
// back empty from ToReward and is dropped by AddReward. Without exactly one colon, or with nothing
// after it, the result is an empty container without source and target.
RewardPackContainer RewardPackContainer::ToContainer(std::string_view rewardStr) {
  const std::vector<std::string> halves = Split(rewardStr, ":");
  if (halves.size() != 2 || halves[1].empty()) return {};
  const std::vector<std::string> ends = Split(halves[0], ",");
  RewardPackContainer container(ends[0], ends.size() > 1 ? ends[1] : "");
  for (const std::string& pack : Split(halves[1], ";")) container.AddReward(RewardPack::ToReward(pack));
  return container;
}

std::optional<RewardPackContainer> RewardPackContainer::JArrayToContainer(
    const Json& jArray, const std::string& containerSource, const std::string& containerTarget) {
  if (jArray.IsNull()) return std::nullopt;
  RewardPackContainer container(containerSource, containerTarget);
  for (const Json& element : jArray.Elements()) {
    // An element that isn't an object fails the whole list, while an object without a name is only
    // skipped.
    if (!element.IsObject()) throw JsonError("\"" + element.ToText() + "\" is no reward");
    if (std::optional<RewardPack> pack = RewardPack::JObjectToPack(element))
      container.AddReward(std::move(*pack));
  }
  return container;
}

// The list has no place for the container's own source and target; they survive only inside the
// packs.
Json RewardPackContainer::ContainerToJArray(const RewardPackContainer& container) {
  Json::List packs;
  for (const RewardPack& reward : container.rewards_) packs.push_back(RewardPack::PackToJObject(reward));
  return packs;
}

}  // namespace tansy::Osprey::RewardPacks
