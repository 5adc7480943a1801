#pragma once

#include "base/Ref.h"

namespace tansy {

class UserModel;

/// The player's stars. Nothing gives any yet, and none are saved.
class StarInfo {
 public:
  explicit StarInfo(Ref<UserModel> user) : _user(user) {}

  int Star() const { return _base; }
  int Base() const { return _base; }
  /// Never below 0. Tells the counters.
  void SetBase(int value);
  void AddStar(int num);
  void Reset() { _base = 0; }

 private:
  Ref<UserModel> _user;
  int _base = 0;
};

}  // namespace tansy
