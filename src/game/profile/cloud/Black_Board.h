#pragma once

#include <string>

#include "engine/routines/Routine.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Accounts that the operators have blocked: wholly, which covers the game with a notice, or from
/// the cloud, which stops nothing but the uploads. The account's document says so. It is read at each
/// start and after each sign-in; until then the saved state holds, so going offline lifts no block.
class Black_Board : public Singleton<Black_Board> {
 public:
  static constexpr const char* CollectionName = "black_board";
  static constexpr const char* Blocked_account_All = "core_block_account_all";
  static constexpr const char* Blocked_account_Cloud = "core_block_account_cloud";

  // As saved, since the first upload may come before the first look at the document.
  bool IsBlockAccount_All = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_All);
  bool IsBlockAccount_CanPlayLocal = Osprey::SaveData::SaveUtils::GetBool(Blocked_account_Cloud);

  /// Takes up what is saved of it.
  void CheckBlockAccountData();
  /// Reads the document of the signed-in account.
  void Read();
  void OnReadFirestoreSuccess(const std::string& json);
  void BlockAccount(bool onlyLocal) { Save(!onlyLocal, onlyLocal); }
  void UnBlockAccount() { Save(false, false); }

 private:
  void Save(bool all, bool cloudOnly);
  /// Brings the notice back, whoever has taken it away, for as long as the block holds.
  Routine CheckBlockUI();

  RoutineHandle checking_;
};

}  // namespace tansy
