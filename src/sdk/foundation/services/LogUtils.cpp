/*
 * Local logging and remote reporting are two separate paths: the `ErrorMessage` overloads write to
 * the log only while `print` is set, whereas the `LogErrorToSDK` overloads ignore it. Reports
 * without a message are dropped before the account id is even looked up. The exception overload
 * adds a shortened stack.
 */
#include "sdk/foundation/services/LogUtils.h"

#include <algorithm>

#include "base/Errors.h"
#include "base/Log.h"
#include "base/Utf.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy::Osprey {

namespace {

constexpr size_t ReportedFrames = 3;

std::string KnownAccount() {
  const std::function<std::string()>& accountId = *LogUtils::AccountId;
  const std::string id = accountId ? accountId() : "";
  // Trimming serves only the test for a blank id; any other id is sent with its spaces.
  return Trim(id).empty() ? "unknow" : id;
}

std::string StackOf(const std::exception& e) {
  const auto* const error = dynamic_cast<const Error*>(&e);
  return error ? error->StackText() : "";
}

}  // namespace

void LogUtils::ErrorMessage(const std::string& message) {
  if (print) Log::Error(message);
}
void LogUtils::ErrorMessage(const std::exception& e, const std::string& message) {
  if (print) Log::Error("message:" + message + " e:" + e.what() + " stack:" + StackOf(e));
}

void LogUtils::LogErrorToSDK(const std::string& message) {
  if (!message.empty()) KestrelSdk::Instance().LogError("msg:" + message + ", uid:" + KnownAccount());
}

void LogUtils::LogErrorToSDK(const std::string& message, const std::exception* e) {
  if (message.empty() || !e) return;
  std::vector<std::string> frames = Split(StackOf(*e), "\n");
  // The minimum keeps `resize` from padding a short stack with empty frames: 10 frames become 3,
  // but 2 stay 2.
  frames.resize(std::min(frames.size(), ReportedFrames));
  KestrelSdk::Instance().LogError("msg:" + message + ", uid:" + KnownAccount() + ", e:" + e->what() +
                                  " ,stack:" + Join(frames, "\n"));
}

}  // namespace tansy::Osprey
