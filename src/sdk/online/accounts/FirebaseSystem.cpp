#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {

void FirebaseSystem::SignInAuto(const TextCallback& /*success*/, const FailCallback& failure) {
  if (failure) failure("", "There are no accounts.");
}

void FirebaseSystem::ReadFirestoreAsync(const std::string& /*collection*/, const TextCallback& /*success*/,
                                        const TextCallback& failure) {
  if (failure) failure("");
}

}  // namespace tansy
