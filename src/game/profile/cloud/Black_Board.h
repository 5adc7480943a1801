#pragma once

#include <string>

#include "engine/routines/Routine.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Finds out whether the operators of the game have blocked the player's account. A full block covers the
/// game with a notice. A cloud block only stops uploads to the cloud. The state is read from the account's
/// cloud document at each start of the game and after each sign-in. Until then, the last known state applies,
/// so that the player can't avoid a block by going offline.
class Black_Board : public Singleton<Black_Board> {
 public:
  static constexpr const char* CollectionName = "black_board";
  static constexpr const char* Blocked_account_All = "core_block_account_all";
  static constexpr const char* Blocked_account_Cloud = "core_block_account_cloud";

  // Whether the account is fully blocked, and whether only its uploads to the cloud are blocked. Both are
  // initialized with the saved state, because uploads can start before the cloud document is read.
  bool IsBlockAccount_All = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_All);
  bool IsBlockAccount_CanPlayLocal = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_Cloud);

  /// Loads the saved state of the block. Shows the notice if the account is fully blocked, and hides it
  /// otherwise.
  void CheckBlockAccountData();
  /// Reads from the cloud whether the signed-in account is blocked, and saves the result.
  void ReadBlockedState();
  void OnReadFirestoreSuccess(const std::string& json);
  /// Blocks the account fully, or only its uploads if `onlyLocal` is true. Unused by this game.
  void BlockAccount(bool onlyLocal) { Save(!onlyLocal, onlyLocal); }
  /// Unblocks the account. Unused by this game.
  void UnBlockAccount() { Save(false, false); }

 private:
  void Save(bool all, bool cloudOnly);
  /// Keeps the notice about the block on top of all other panels, and opens it again if it was closed. Runs
  /// until the account is no longer blocked.
  Routine CheckBlockUI();

  RoutineHandle checkRoutine_;
};

}  // namespace tansy
