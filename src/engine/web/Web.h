#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>

#include "engine/web/WebCall.h"

namespace tansy {

class WebRequest;

/// Runs all web requests, on the thread of the frame loop.
class Web {
 public:
  /// Completes the requests whose response has arrived. Called by the engine once per frame.
  static void Poll();

  /// Answers requests in place of the network, for tests. Called once per frame for each running request,
  /// until it returns an answer. Time-outs are not applied: the responder has to do that itself.
  using Responder = std::function<std::optional<WebAnswer>(const WebCall&)>;
  /// Sets the responder for all new requests, until the engine quits.
  static void AnswerWith(Responder responder);

 private:
  friend class WebRequest;
  static uint64_t Begin(WebRequest& request, WebCall call);
  static void DropRequest(uint64_t id);
  static bool IsAddress(std::string_view text);
};

}  // namespace tansy
