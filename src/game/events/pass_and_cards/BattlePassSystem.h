#pragma once

#include <cstdint>
#include <functional>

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
  void AddBattlePassScore(int32_t /*points*/) {}
  void BuyVipCB();
  void BuyGoldVipCB();
};

}  // namespace tansy
