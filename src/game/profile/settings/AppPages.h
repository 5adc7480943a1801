#pragma once

#include <string>

namespace tansy {

/// URLs that differ between releases of the app. If a URL is empty, its button is hidden. The URL of the
/// customer support form is `KestrelSdk_Android::SupportAddress`.
struct AppPages {
  static inline std::string Terms;
  static inline std::string Privacy;
  /// URL of the form with which players request the deletion of their account.
  static inline std::string DeleteAccount;
  /// URL at which the game asks whether customer support has answered. Only used if `SupportKey` is set, too.
  static inline std::string SupportAnswers;
  /// The game's key for `SupportAnswers`, which has 24 hexadecimal characters.
  static inline std::string SupportKey;
  /// Id of the app in the app store, where players rate it. If it is empty, a good rating doesn't open the
  /// store.
  static inline std::string RatedApp;
  /// URL of the cloud function "date", which returns when events are open. Unused by this game.
  static inline std::string DateFunction;
};

}  // namespace tansy
