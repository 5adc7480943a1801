#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace tansy {

using WebHeaders = std::vector<std::pair<std::string, std::string>>;

/// The options of a request, as in `WebRequest::Get(address, {.timeout = 20})`.
struct WebOptions {
  /// The most seconds that the whole request may take. Counts real time, even in a simulated run. 0 sets no
  /// limit.
  float timeout = 0;
  /// Whole seconds without any progress after which the request fails.
  int patience = 60;
  WebHeaders headers;
  /// If true, the server may compress the body for the transfer, and the body is unpacked on arrival. If
  /// false, the bytes are delivered as they arrive.
  bool unpack = false;
  /// Maximum size of the response's body in bytes. A larger body ends the request with `DataError`.
  size_t sizeLimit = size_t{64} << 20;
};

/// A request, as it is passed to the network or to a `Web::Responder`.
struct WebCall {
  std::string method;
  std::string address;
  std::string body;
  WebOptions options;
};

enum class WebResult {
  Running,
  Success,
  /// No complete response arrived: no network, a time-out, an invalid certificate, or a connection that broke
  /// off.
  ConnectionError,
  /// The response has a status of 400 or more.
  HttpError,
  /// The body was too long or could not be unpacked.
  DataError,
};

struct WebAnswer {
  /// HTTP status; 0 if no complete response arrived.
  int status = 200;
  WebHeaders headers;
  std::string body;
  /// `Running` only while a request waits for its response. A `Web::Responder` can leave this at `Success`
  /// even if `status` is 400 or more: the request then changes it to `HttpError`.
  WebResult result = WebResult::Success;
  std::string error;
};

}  // namespace tansy
