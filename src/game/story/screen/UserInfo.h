#pragma once

#include <memory>
#include <vector>

#include "game/story/screen/UserInfoParams.h"
#include "game/widgets/legacy/UICacheInfo.h"

namespace tansy {

class EnergyPropertyBaseView;
class GoldPropertyView;
class StarPropertyView;
class UIElementEffect;

/// The top bar of the older interface: energy, coins and stars. The map says what it shows
/// as a rule, and whatever lies open above the map may say otherwise for as long. A counter
/// that waits for an amount on its way is seen in any case.
class UserInfo : public UICacheInfo {
 public:
  /// A wish belongs to whoever made it: two that say the same are still two.
  using Params = std::shared_ptr<const UserInfoParams>;

  /// None in a scene without one.
  static Ref<UserInfo> Current();
  bool IsActive() const;
  Ref<EnergyPropertyBaseView> energyPropertyView() const;

  /// None shows nothing.
  void SetBase(const Params& params);
  /// The latest wish holds.
  void Show(const Params& params);
  void Hide(const Params& params);
  void Reset();

  void UpdateActive();
  void UpdateView();
  void PropertyInfoChanged();
  void GoldButtonActionFinishCallback(bool interrupt);

  void OnCreate() override;

  HAS_MEMBERS(UserInfo)

 private:
  Ref<UIElementEffect> goldView;
  Ref<GoldPropertyView> goldPropertyView;
  Ref<SceneObject> goldPlusView;
  Ref<UIElementEffect> starView;
  Ref<StarPropertyView> starPropertyView;
  Ref<SceneObject> starIcon;
  Ref<SceneObject> goldIcon;
  Ref<EnergyPropertyBaseView> _defaultEnergyPropertyView;
  /// Stands in for the default one.
  Ref<EnergyPropertyBaseView> _currEnergyPropertyView;

  /// The counters that wait for an amount.
  UserInfoParams _propertyParams;
  Params _baseParams;
  /// The last one rules.
  std::vector<Params> _paramses;
  bool _currShowHeart = false;
  bool _currShowGold = false;
  bool _currShowStar = false;
};

}  // namespace tansy
