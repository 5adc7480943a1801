#pragma once

#include <string>

namespace tansy {

/// Addresses that differ between releases of the app. The button for an empty address is hidden. The address
/// of the support form is `KestrelSdk_Android::SupportAddress`.
struct AppPages {
  static inline std::string Terms;
  static inline std::string Privacy;
  /// Form with which players request the deletion of their account.
  static inline std::string DeleteAccount;
  /// Address at which the game asks whether the support has answered, and the game's key there, which has 24
  /// hexadecimal characters. The game doesn't ask unless both are set.
  static inline std::string SupportAnswers;
  static inline std::string SupportKey;
  /// Id in the store of the app that players rate. If it is empty, a good rating opens nothing.
  static inline std::string RatedApp;
  /// Address of the cloud function "date", which returns when events are open. Unused by this game.
  static inline std::string DateFunction;
};

}  // namespace tansy
