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

/// The top bar of the older interface, with energy, coins and stars. The map sets the counters that are
/// usually shown; popups and cut scenes can request others while they are open. A counter is always shown
/// while coins, stars or energy are flying to it. Only a test scene for developers contains this bar.
/// Unused by this game.
class UserInfo : public UICacheInfo {
 public:
  /// A request for counters. Requests are compared by pointer, so each caller withdraws only its own.
  using Params = std::shared_ptr<const UserInfoParams>;

  /// Returns the bar of the current scene; null if the scene has none.
  static Ref<UserInfo> Current();
  bool IsActive() const;
  Ref<EnergyPropertyBaseView> energyPropertyView() const;

  /// Sets the counters that the bar shows while no popup or cut scene requests others. nullptr shows none.
  void SetBase(const Params& params);
  /// Requests counters. The request overrides all earlier ones until it is withdrawn by `Hide`.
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
  /// The energy counter that is shown in place of `_defaultEnergyPropertyView`; null if there is none.
  Ref<EnergyPropertyBaseView> _currEnergyPropertyView;

  /// The counters that are shown in any case, because an amount is still on its way to them.
  UserInfoParams _propertyParams;
  Params _baseParams;
  /// The requests for counters that haven't been withdrawn. The last one applies.
  std::vector<Params> _paramses;
  bool _currShowHeart = false;
  bool _currShowGold = false;
  bool _currShowStar = false;
};

}  // namespace tansy
