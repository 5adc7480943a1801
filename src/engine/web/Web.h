#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>

#include "engine/web/WebCall.h"

namespace tansy {

class WebRequest;

/// Moves all running requests. Everything happens on the frame's thread.
class Web {
 public:
  /// The engine's web pass: ends the requests whose answer arrived.
  static void Poll();

  /// Stands in for the network until the run ends: asked once a frame about each
  /// running request, until it has an answer. It has to keep the time-outs itself.
  using Responder = std::function<std::optional<WebAnswer>(const WebCall&)>;
  static void AnswerWith(Responder responder);

 private:
  friend class WebRequest;
  static uint64_t Begin(WebRequest& request, WebCall call);
  static void Forget(uint64_t id);
  static bool IsAddress(std::string_view text);
};

}  // namespace tansy
