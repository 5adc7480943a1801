#pragma once

#include <string>

namespace tansy {

/// URLs and ids that differ between the releases of the app. If the URL of a page is empty, the button that
/// opens the page is hidden. The URL of the customer support form is `KestrelSdk_Android::SupportAddress`.
struct AppPages {
  static inline std::string Terms;
  static inline std::string Privacy;
  /// URL of the form with which players request the deletion of their account.
  static inline std::string DeleteAccount;
  /// URL of the server that knows whether customer support has answered the player. Only used if `SupportKey`
  /// is set as well.
  static inline std::string SupportAnswers;
  /// The key with which the game identifies itself to the server `SupportAnswers`: 24 hexadecimal characters.
  static inline std::string SupportKey;
  /// Id of the app in the app store, where players rate it. If it is empty, a good rating doesn't open the
  /// app store.
  static inline std::string RatedApp;
  /// URL of the server function "date", which returns the dates of events. Unused by this game.
  static inline std::string DateFunction;
};

}  // namespace tansy
