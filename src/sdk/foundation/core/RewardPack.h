#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Members.h"

namespace tansy::Osprey::RewardPacks {

/// A reward as the service SDK describes it: an item's name and a count. Two optional texts say where the
/// reward comes from (its source) and who it is for (its target).
class RewardPack {
 public:
  RewardPack() = default;
  RewardPack(std::string name, int num, std::string source = "", std::string target = "")
      : Name(std::move(name)), Num(num), source_(std::move(source)), target_(std::move(target)) {}

  std::string Name;
  int Num = 0;

  /// Returns the pack's own source. If it has none, returns the source of the `RewardPackContainer` to which
  /// the pack belongs.
  const std::string& Source() const { return source_.empty() ? sourceInContainer_ : source_; }
  /// Returns the pack's own target. If it has none, returns the target of the `RewardPackContainer` to which
  /// the pack belongs.
  const std::string& Target() const { return target_.empty() ? targetInContainer_ : target_; }
  /// Sets the pack's own source. The source of the container that the pack belongs to stays as it is.
  void SetSource(std::string source) { source_ = std::move(source); }
  void SetTarget(std::string target) { target_ = std::move(target); }
  /// Sets the pack's own source and target. If `belongToContainer` is true, sets the values that apply while
  /// the pack has none of its own. The container itself isn't changed.
  void SetSourceAndTarget(std::string source, std::string target, bool belongToContainer = false);
  bool IsValid() const { return !Name.empty() && Num > 0; }

  /// Returns text like "gem,10", followed by the source and the target if there are any.
  std::string ToString() const;
  /// Reads text like "gem,10". Returns an empty pack if the text is not a valid reward.
  static RewardPack ToReward(std::string_view rewardStr);

  /// Reads a pack from a JSON object. Returns nullopt if `jo` is not an object or has no name. If it has no
  /// count, the count is 1.
  static std::optional<RewardPack> JObjectToPack(const Json& jo);
  static Json PackToJObject(const RewardPack& rewardPack);

 private:
  std::string sourceInContainer_, source_;
  std::string targetInContainer_, target_;
};

/// A group of rewards with a common source and target.
class RewardPackContainer {
 public:
  RewardPackContainer() = default;
  explicit RewardPackContainer(std::string source, std::string target = "")
      : source_(std::move(source)), target_(std::move(target)) {}

  const std::vector<RewardPack>& Rewards() const { return rewards_; }
  const std::string& Source() const { return source_; }
  const std::string& Target() const { return target_; }
  int Count() const { return static_cast<int>(rewards_.size()); }
  /// Sets the common source and target of all packs, including those that were added before.
  void SetSourceAndTarget(std::string source, std::string target);
  /// Adds a pack if it is valid.
  void AddReward(RewardPack reward);

  /// Returns "source,target:" and the packs, separated by ";". Each pack repeats its source and target.
  std::string ToString() const;
  static RewardPackContainer ToContainer(std::string_view rewardStr);
  /// Reads a container from a JSON list of objects. Returns nullopt if the JSON is null, and throws a
  /// JsonError if it is anything else.
  static std::optional<RewardPackContainer> JArrayToContainer(const Json& jArray,
                                                              const std::string& containerSource = "",
                                                              const std::string& containerTarget = "");
  static Json ContainerToJArray(const RewardPackContainer& container);

 private:
  std::vector<RewardPack> rewards_;
  std::string source_, target_;
};

}  // namespace tansy::Osprey::RewardPacks

namespace tansy {

/// Defines how a `RewardPackContainer` is read from JSON and written to JSON: as the list of its packs.
template <>
struct ValueTraits<Osprey::RewardPacks::RewardPackContainer> {
  using Container = Osprey::RewardPacks::RewardPackContainer;
  static void Read(Container& container, const Json& json, ReadContext&) {
    container = Container::JArrayToContainer(json).value_or(Container());
  }
  static Json Write(const Container& container) { return Container::ContainerToJArray(container); }
  static bool IsEmpty(const Container& container) { return container.Count() == 0; }
};

}  // namespace tansy

namespace tansy::Osprey::RewardPacks {

using RewardPackContainerJsonConverter = ValueTraits<RewardPackContainer>;

}  // namespace tansy::Osprey::RewardPacks
