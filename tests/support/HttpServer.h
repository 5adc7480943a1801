#pragma once

#include <cstddef>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

namespace tansy {

struct HttpReply {
  int status = 200;
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;

  /// Seconds in real time until the response begins.
  double delay = 0;
  /// The number of bytes of the body after which the connection is closed, although the headers announce the
  /// whole body.
  size_t cutAfter = std::string::npos;
  /// Whether the body is repeated until the client closes the connection.
  bool endless = false;
};

struct HttpReceived {
  /// Method and target, such as "GET /config?t=12".
  std::string line;
  std::map<std::string, std::string> headers;  // names in lower case
  std::string body;
};

/// A small HTTP server on this machine, for tests of network code. Runs in its own threads. The test sets the
/// reply for each path; other paths get the status 404. A HEAD request gets the headers without the body.
class HttpServer {
 public:
  HttpServer();
  ~HttpServer();

  std::string Address(std::string_view path) const;
  /// Sets the reply to all requests for `path`, whatever their query is. `path` itself contains no query.
  /// Replaces the previous reply for this path.
  void Reply(const std::string& path, HttpReply reply);

  /// All requests so far, in order.
  std::vector<HttpReceived> Received();
  std::vector<std::string> ReceivedLines();

 private:
  void Accept();
  void Serve(int connection);
  bool Pause(double seconds);

  int listenSocket_ = -1;
  int port_ = 0;
  std::thread accepting_;

  std::mutex mutex_;
  bool closing_ = false;
  std::map<std::string, HttpReply> replies_;
  std::vector<HttpReceived> received_;
  std::vector<int> connections_;
  std::vector<std::thread> serving_;
};

}  // namespace tansy
