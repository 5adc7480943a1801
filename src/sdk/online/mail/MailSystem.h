#pragma once

#include <functional>
#include <memory>

#include "base/RunState.h"
#include "sdk/online/mail/MailData.h"

namespace tansy {

/// The player's mail.
class MailSystem {
 public:
  static MailSystem& Instance() { return *instance_; }

  /// Calls back when there is a mail to show.
  void InitSystem(std::function<void()> newMailTip) { newMailTip_ = std::move(newMailTip); }
  /// Fails for a mail that was received before. Nobody is signed in, so every mail fails.
  void SetMailReceived(const std::shared_ptr<Osprey::Mail::MailData>& mail,
                       const std::function<void()>& success, const std::function<void()>& failure = nullptr);

 private:
  std::function<void()> newMailTip_;

  static inline RunState<MailSystem> instance_;
};

}  // namespace tansy
