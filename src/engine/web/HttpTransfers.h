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

/// The requests that are on the network. Owned by Web for the length of a run;
/// moves only while Poll runs.
class HttpTransfers {
 public:
  HttpTransfers();
  ~HttpTransfers();

  void Begin(uint64_t id, const WebCall& call);
  void Cancel(uint64_t id);
  /// What ended since the last call, in order of arrival.
  std::vector<std::pair<uint64_t, WebAnswer>> Poll();

  /// The address as it is sent, blanks and foreign letters escaped; none when it is
  /// no HTTP or HTTPS address.
  static std::optional<std::string> CleanAddress(std::string_view text);

 private:
  struct Transfer;
  struct Network;
  std::unique_ptr<Network> network_;
};

}  // namespace tansy
