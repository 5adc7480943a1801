#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "base/Ref.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class UserModel;

/// Which looks of an object the player has, and which one shows. A user model holds them.
class SkinStatus {
 public:
  /// Where the player got a look from, in reports.
  static constexpr int32_t FromEditor = 19, FromCutscene = 20;

  SkinStatus(Ref<UserModel> user, std::string id) : _user(user), _id(std::move(id)) {}

  const std::string& Id() const { return _id; }
  const std::set<int32_t>& OwnSkins() const { return _ownSkins; }
  const std::set<int32_t>& UnlockSkins() const { return _unlockSkins; }

  /// -1 for none.
  int32_t CurrSkin() const { return _currSkin; }
  /// A negative index changes nothing.
  void SetCurrSkin(int32_t index);

  /// Whether it was locked. `gotSource` tells where it came from.
  bool UnlockSkin(int32_t index, int32_t gotSource, bool newSkin);
  /// Unlocks it, shows it and makes it the player's. Whether it wasn't before.
  bool GotSkin(int32_t index, int32_t gotSource, bool newSkin);
  /// Those that cost nothing are the player's too, also those that came into the game later. Of a group
  /// only what this run gives him.
  void GetFreeSkins();
  bool IsOwnSkin(int32_t index) const { return _ownSkins.contains(index); }
  bool IsNewUnlockSkin(int32_t index) const { return _newUnlockSkins.contains(index); }
  bool RemoveNewUnlockSkin(int32_t index) { return _newUnlockSkins.erase(index) > 0; }
  /// The player has none of those that this run gives him, so the first may be free.
  bool IsInitFree() const;
  bool HasNewSkins() const { return !_newUnlockSkins.empty(); }

  void Reset();
  CustomJSONObject SerializeToJson() const;
  void DeserializeFromJson(const CustomJSONObject& json);
  std::string ToString() const;

 private:
  Ref<UserModel> _user;
  std::string _id;
  int32_t _currSkin = -1;
  std::set<int32_t> _ownSkins;
  std::set<int32_t> _unlockSkins;
  std::set<int32_t> _newUnlockSkins;
};

}  // namespace tansy
