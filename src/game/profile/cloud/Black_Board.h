#pragma once

#include <string>

#include "engine/routines/Routine.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Whether the operators of the game have blocked the player's account. A full block covers the game with a
/// notice. A cloud block only stops uploads. The state is stored in the account's cloud document, which is
/// read at each start and after each sign-in. Until then, the last known state applies, so that the player
/// can't avoid a block by going offline.
class Black_Board : public Singleton<Black_Board> {
 public:
  static constexpr const char* CollectionName = "black_board";
  static constexpr const char* Blocked_account_All = "core_block_account_all";
  static constexpr const char* Blocked_account_Cloud = "core_block_account_cloud";

  // Initialized with the saved state, because uploads can start before the cloud document is read.
  bool IsBlockAccount_All = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_All);
  bool IsBlockAccount_CanPlayLocal = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_Cloud);

  /// Loads the saved state, then shows or hides the notice.
  void CheckBlockAccountData();
  /// Reads the cloud document of the signed-in account and saves the state.
  void Read();
  void OnReadFirestoreSuccess(const std::string& json);
  /// Blocks the account. Unused by this game.
  void BlockAccount(bool onlyLocal) { Save(!onlyLocal, onlyLocal); }
  /// Unblocks the account. Unused by this game.
  void UnBlockAccount() { Save(false, false); }

 private:
  void Save(bool all, bool cloudOnly);
  /// Keeps the notice above all other panels, and opens it again if it was closed. Runs until the block is
  /// lifted.
  Routine CheckBlockUI();

  RoutineHandle checking_;
};

}  // namespace tansy
