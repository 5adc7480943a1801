#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "base/Ref.h"

namespace tansy {

class UserModel;

/// The three looks of a group among which the player can choose in this game session, selected at random.
/// Unused by this game.
class SkinGroupStatus {
 public:
  SkinGroupStatus(Ref<UserModel> user, std::string id);

  const std::string& Id() const { return _id; }
  const std::set<int32_t>& UnlockSkins() const { return _unlockSkins; }
  /// Selects the three looks, unless this has already been done.
  void CheckUnlockSkins();

 private:
  Ref<UserModel> _user;
  std::string _id;
  std::set<int32_t> _unlockSkins;
};

}  // namespace tansy
