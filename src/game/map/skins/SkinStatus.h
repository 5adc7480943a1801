#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "base/Ref.h"
#include "game/shell/assets/SystemItem.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class UserModel;

/// The player's state of a skin (see `SkinItem`): which of its looks are unlocked, which ones the player
/// owns, and which one the map shows. The skin editor also offers locked looks, except for skins in a group.
class SkinStatus {
 public:
  SkinStatus(Ref<UserModel> user, std::string id) : _user(user), _id(std::move(id)) {}

  const std::string& Id() const { return _id; }
  const std::set<int32_t>& OwnSkins() const { return _ownSkins; }
  const std::set<int32_t>& UnlockSkins() const { return _unlockSkins; }

  /// Returns the index of the look that the object shows on the map; -1 before the story has given it a look.
  int32_t CurrSkin() const { return _currSkin; }
  /// Sets the look that `CurrSkin` returns, but doesn't update the map. The look no longer counts as new.
  /// Does nothing if `index` is negative.
  void SetCurrSkin(int32_t index);

  /// Unlocks a look. Returns false if it was already unlocked. `newSkin` marks it as new in the skin editor.
  /// `gotSource` is ignored.
  bool UnlockSkin(int32_t index, TrackGotSource gotSource, bool newSkin);
  /// Unlocks a look, gives it to the player and sets it as `CurrSkin`. Doesn't update the map. Returns false
  /// if the player already owned the look.
  bool GotSkin(int32_t index, TrackGotSource gotSource, bool newSkin);
  /// Gives the player all looks that cost nothing, also those that a newer version of the game has added. If
  /// the skin is in a group, only gives looks that are offered in this game session.
  void GetFreeSkins();
  bool IsOwnSkin(int32_t index) const { return _ownSkins.contains(index); }
  bool IsNewUnlockSkin(int32_t index) const { return _newUnlockSkins.contains(index); }
  bool RemoveNewUnlockSkin(int32_t index) { return _newUnlockSkins.erase(index) > 0; }
  /// Whether the player owns none of the looks that the skin's group offers in this game session. If so,
  /// looks with `SkinItem::initFree` cost nothing. Returns false if the skin is in no group.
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
