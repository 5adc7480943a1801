#pragma once

#include <cstdint>
#include <functional>

#include "base/DateTime.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The battle pass of the month. It is closed, so points for it are lost; but whoever was
/// granted one of its paid tracks keeps it.
class BattlePassSystem : public Singleton<BattlePassSystem> {
 public:
  bool IsOpen() const { return false; }
  // As they are saved: the wallet asks before this system is up.
  bool IsVIP() const;
  bool IsGoldVIP() const;
  bool IsPay() const { return IsVIP() || IsGoldVIP(); }

  void InitSystem(const std::function<void()>& callback = nullptr);
  /// False while there is no pass.
  bool TryGetCurrentMonthFinishDate(DateTime& /*finish*/) const { return false; }
  /// The offer of the paid tracks; a closed pass has none.
  void OpenBPVipBuyPanel() {}
  void AddBattlePassScore(int32_t /*points*/) {}
  void BuyVipCB();
  void BuyGoldVipCB();
};

}  // namespace tansy
