#pragma once

#include <string>

#include "engine/routines/Routine.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The block that the operators can put on the player's account. A full block covers the game with a notice.
/// A block from the cloud only stops the uploads. The state is in the account's document, which is read at
/// each start and after each sign-in. Until it is read, the saved state counts, so the player can't lift a
/// block by going offline.
class Black_Board : public Singleton<Black_Board> {
 public:
  static constexpr const char* CollectionName = "black_board";
  static constexpr const char* Blocked_account_All = "core_block_account_all";
  static constexpr const char* Blocked_account_Cloud = "core_block_account_cloud";

  // Initialised with the saved state, because the first upload may come before the document is read.
  bool IsBlockAccount_All = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_All);
  bool IsBlockAccount_CanPlayLocal = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_Cloud);

  /// Loads the saved state, and shows or hides the notice.
  void CheckBlockAccountData();
  /// Reads the document of the signed-in account, and saves its state.
  void Read();
  void OnReadFirestoreSuccess(const std::string& json);
  /// Unused by this game.
  void BlockAccount(bool onlyLocal) { Save(!onlyLocal, onlyLocal); }
  /// Unused by this game.
  void UnBlockAccount() { Save(false, false); }

 private:
  void Save(bool all, bool cloudOnly);
  /// Keeps the notice above all other panels, and opens it again if it was closed. Runs until the block ends.
  Routine CheckBlockUI();

  RoutineHandle checking_;
};

}  // namespace tansy
