#pragma once

#include "base/Ref.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class UserModel;

/// The player's stars, a currency that this game neither gives nor saves. They have nothing to do with the
/// stars that mark tasks on the map.
class StarInfo {
 public:
  explicit StarInfo(Ref<UserModel> user) : _user(user) {}

  int Star() const { return _base; }
  int Base() const { return _base; }
  /// Sets the number of stars and updates the counters on the screen. Negative values count as 0.
  void SetBase(int value);
  /// Unused by this game.
  void AddStar(int num);
  int StarSpent() const { return _starSpent; }
  int GiftIndex() const { return _giftIndex; }
  void SetGiftIndex(int value);
  int ReduceCount() const { return _reduceCount; }
  void SetReduceCount(int value);
  /// Sets the number of stars and all related numbers to 0, without updating the counters on the screen.
  void Reset() { _base = _starSpent = _giftIndex = _reduceCount = 0; }

  CustomJSONObject SerializeToJson() const;
  /// Reads the saved values, but never lowers the number of spent stars.
  void DeserializeFromJson(const CustomJSONObject& json);

 private:
  void NotifyChange() const;

  Ref<UserModel> _user;
  int _base = 0;
  int _starSpent = 0;
  int _giftIndex = 0;
  int _reduceCount = 0;
};

}  // namespace tansy
