#include "sdk/online/mail/MailSystem.h"

namespace tansy {

void MailSystem::SetMailReceived(const std::shared_ptr<Osprey::Mail::MailData>& /*mail*/,
                                 const std::function<void()>& /*success*/,
                                 const std::function<void()>& failure) {
  if (failure) failure();
}

}  // namespace tansy
