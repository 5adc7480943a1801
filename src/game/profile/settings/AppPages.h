#pragma once

#include <string>

namespace tansy {

/// The addresses that differ from one release of the app to another. An empty one leads nowhere,
/// and its button doesn't show. The support's form is `KestrelSdk_Android::SupportAddress`.
struct AppPages {
  static inline std::string Terms;
  static inline std::string Privacy;
  /// The form with which players ask for their account to be deleted.
  static inline std::string DeleteAccount;
  /// Where the game asks whether the support has answered, and its own key there: 24 hexadecimal characters.
  /// Without both nobody is asked.
  static inline std::string SupportAnswers;
  static inline std::string SupportKey;
  /// The name in the store of the app that players rate. Without it a good rating leads nowhere.
  static inline std::string RatedApp;
  /// The cloud's function "date", which tells when events open.
  static inline std::string DateFunction;
};

}  // namespace tansy
