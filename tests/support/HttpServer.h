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

  /// Real seconds before the answer begins.
  double delay = 0;
  /// The connection closes after this many bytes of the body, though all were promised.
  size_t cutAfter = std::string::npos;
  /// Sends the body again and again until the other side has enough.
  bool endless = false;
};

struct HttpReceived {
  /// As in "GET /config?t=12".
  std::string line;
  std::map<std::string, std::string> headers;  // names in lower case
  std::string body;
};

/// A small HTTP server on this machine for tests of what talks to one. Answers
/// from a table by path, in threads of its own; a HEAD request gets the same
/// headers without the body. Paths without a reply get status 404.
class HttpServer {
 public:
  HttpServer();
  ~HttpServer();

  std::string Address(std::string_view path) const;
  /// The path counts without its query. Replaces an earlier reply.
  void Reply(const std::string& path, HttpReply reply);

  /// What was asked so far, in order.
  std::vector<HttpReceived> Received();
  std::vector<std::string> ReceivedLines();

 private:
  void Accept();
  void Serve(int connection);
  bool Pause(double seconds);

  int listening_ = -1;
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
