#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Members.h"

namespace tansy::Osprey::RewardPacks {

/// One reward as the service SDK describes it: an item's name and a count, with
/// texts that say where it comes from and whom it is for.
class RewardPack {
 public:
  RewardPack() = default;
  RewardPack(std::string name, int num, std::string source = "", std::string target = "")
      : Name(std::move(name)), Num(num), source_(std::move(source)), target_(std::move(target)) {}

  std::string Name;
  int Num = 0;

  /// Its own when there is one, else that of the container.
  const std::string& Source() const { return source_.empty() ? sourceInContainer_ : source_; }
  const std::string& Target() const { return target_.empty() ? targetInContainer_ : target_; }
  /// Its own; the container's stays.
  void SetSource(std::string source) { source_ = std::move(source); }
  void SetTarget(std::string target) { target_ = std::move(target); }
  void SetSourceAndTarget(std::string source, std::string target, bool belongToContainer = false);
  bool IsValid() const { return !Name.empty() && Num > 0; }

  /// "gem,10", with source and target behind when there are any.
  std::string ToString() const;
  /// An empty pack for a text that is none.
  static RewardPack ToReward(std::string_view rewardStr);

  /// None for what is no object with a name. Without a number it counts 1.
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
  /// Concerns the packs that are in it already, too.
  void SetSourceAndTarget(std::string source, std::string target);
  /// An invalid pack is left out.
  void AddReward(RewardPack reward);

  /// "mail,player:gem,10;coin,5".
  std::string ToString() const;
  static RewardPackContainer ToContainer(std::string_view rewardStr);
  /// None for null; raises a JsonError for any other value that is no list of objects.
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

/// In records, a container is the array of its packs.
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
