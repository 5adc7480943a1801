#pragma once

#include "base/DateTime.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"

namespace tansy {

enum class CurrencyID;

/// A cell of the top bar that shows how much of a currency the player has. When the amount changes, the
/// displayed number counts up or down to it. The cell for energy also shows the time until the next point of
/// energy.
class UI_Currency_Item : public Component {
 public:
  CurrencyID currentCurrencyID{};
  Ref<Text> lbl_Count;
  Ref<Text> lbl_EnergyRefreshCountDown;
  Ref<SceneObject> imgCountDown;

  void SetCurrencyInfo(int value);
  void UpdateCountDown();

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UI_Currency_Item)

 private:
  void ShowCount(int count);

  /// The number that was displayed when the current animation began.
  int sValue = 0;
  /// The number that is displayed at the moment.
  int shownAmount_ = 0;
  bool is_fir = false;
  TimeSpan timeSpan;
  Tween roll_;
};

}  // namespace tansy
