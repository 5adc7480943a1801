#pragma once

#include <string>

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Accounts that the operators have blocked, either wholly or from the cloud.
class Black_Board : public Singleton<Black_Board> {
 public:
  static constexpr const char* CollectionName = "black_board";

  bool IsBlockAccount_All = false;
  bool IsBlockAccount_CanPlayLocal = false;

  /// What is saved of it holds until the document has been read.
  void CheckBlockAccountData();
  void OnReadFirestoreSuccess(const std::string& json);

 private:
  void Block(bool all, bool cloudOnly);
};

}  // namespace tansy
