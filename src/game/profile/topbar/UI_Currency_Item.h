#pragma once

#include "base/DateTime.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"

namespace tansy {

enum class CurrencyID;

/// A cell of the top bar that shows the amount of a currency. When the amount changes, the text counts up or
/// down. The cell for energy also shows the time until the next point.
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

  /// The amount with which the current animation began.
  int sValue = 0;
  /// The amount that the text shows at the moment.
  int shown_ = 0;
  bool is_fir = false;
  TimeSpan timeSpan;
  Tween roll_;
};

}  // namespace tansy
