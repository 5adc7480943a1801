#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/web/WebCall.h"

namespace tansy {

/// Sends requests over the network and receives the responses, but only while `Poll` runs. `Web` owns the
/// only instance and keeps it until the engine quits.
class HttpTransfers {
 public:
  HttpTransfers();
  ~HttpTransfers();

  void Begin(uint64_t id, const WebCall& call);
  void Cancel(uint64_t id);
  /// Returns the requests that have ended since the last call, in order of arrival.
  std::vector<std::pair<uint64_t, WebAnswer>> Poll();

  /// Returns the URL as it is sent, with spaces and non-ASCII letters escaped. Empty if the text is not an
  /// HTTP or HTTPS URL.
  static std::optional<std::string> CleanAddress(std::string_view text);

 private:
  struct Transfer;
  struct Network;
  std::unique_ptr<Network> network_;
};

}  // namespace tansy
