#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace tansy {

using WebHeaders = std::vector<std::pair<std::string, std::string>>;

/// How a request is sent, as in `WebRequest::Get(address, {.timeout = 20})`.
struct WebOptions {
  /// Seconds for the whole request, of real time also in a simulated run; 0 waits
  /// as long as something comes.
  float timeout = 0;
  /// Whole seconds without any progress that end the request.
  int patience = 60;
  WebHeaders headers;
  /// Asks for a body that is compressed on the way, and unpacks it. Without this
  /// the bytes are handed over as they come.
  bool unpack = false;
  /// A longer body ends the request as a DataError.
  size_t sizeLimit = size_t{64} << 20;
};

/// What is asked of whoever answers.
struct WebCall {
  std::string method;
  std::string address;
  std::string body;
  WebOptions options;
};

enum class WebResult {
  Running,
  Success,
  /// No whole answer came: no network, a time-out, a wrong certificate, a body that broke off.
  ConnectionError,
  /// The answer's status is 400 or more.
  HttpError,
  /// The body was too long, or could not be unpacked.
  DataError,
};

struct WebAnswer {
  /// 0 when no whole answer came.
  int status = 200;
  WebHeaders headers;
  std::string body;
  /// Anything but Running; HttpError follows from the status by itself.
  WebResult result = WebResult::Success;
  std::string error;
};

}  // namespace tansy
