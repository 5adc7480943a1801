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
  bool IsVIP() const { return _isVip; }
  bool IsGoldVIP() const { return _isGoldVip; }
  bool IsPay() const { return _isVip || _isGoldVip; }

  void InitSystem(const std::function<void()>& callback = nullptr);
  void AddBattlePassScore(int32_t /*points*/) {}
  void BuyVipCB();
  void BuyGoldVipCB();

 private:
  bool _isVip = false;
  bool _isGoldVip = false;
};

}  // namespace tansy
