/*
 * Answers HTTP requests on the loopback interface with the replies that a test has prepared, and
 * records what it received. One thread accepts connections and starts another thread for each,
 * which reads one request, looks up the reply by path, waits if the reply is delayed, and sends
 * it. The test and these threads share the replies, the records and the list of sockets, guarded
 * by `mutex_`. No thread holds that lock while it waits for the network.
 */
#include "support/HttpServer.h"

#include <algorithm>
#include <arpa/inet.h>
#include <chrono>
#include <cstdlib>
#include <netinet/in.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf.h"

namespace tansy {

namespace {

constexpr size_t LongestRequest = size_t{16} << 20;

// `send` may take just a part of the bytes, so the rest is offered again. With `MSG_NOSIGNAL`, a
// client that has gone away causes an error instead of a signal that would end the test process.
bool Send(int connection, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t sent = send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent <= 0) return false;
    bytes.remove_prefix(static_cast<size_t>(sent));
  }
  return true;
}

/// Appends received data to `bytes` until it has `count` bytes. Returns false if the connection is closed
/// before that.
bool ReceiveUpTo(int connection, std::string& bytes, size_t count) {
  char part[16384];
  while (bytes.size() < count) {
    const ssize_t arrived = recv(connection, part, sizeof part, 0);
    // The limit is checked before the new part is appended, so `bytes` can exceed it by at most
    // one part.
    if (arrived <= 0 || bytes.size() > LongestRequest) return false;
    bytes.append(part, static_cast<size_t>(arrived));
  }
  return true;
}

bool Receive(int connection, HttpReceived& request) {
  std::string bytes;
  size_t end;
  // Asks for one byte more than there is, so each round waits for at least one new byte but takes
  // whatever has arrived.
  while ((end = bytes.find("\r\n\r\n")) == std::string::npos)
    if (!ReceiveUpTo(connection, bytes, bytes.size() + 1)) return false;

  const std::vector<std::string> lines = Split(std::string_view(bytes).substr(0, end), "\r\n");
  // Cuts off the protocol version: "GET /config?t=12 HTTP/1.1" becomes "GET /config?t=12".
  request.line = lines[0].substr(0, lines[0].rfind(' '));
  for (size_t i = 1; i < lines.size(); ++i) {
    const size_t colon = lines[i].find(':');
    if (colon != std::string::npos)
      request.headers[ToLower(lines[i].substr(0, colon))] =
          Trim(std::string_view(lines[i]).substr(colon + 1));
  }
  int64_t length = 0;
  TryParseInt64(request.headers["content-length"], length);
  // The beginning of the body may have arrived together with the headers. It is kept, and counts
  // towards `length`.
  request.body = bytes.substr(end + 4);
  return ReceiveUpTo(connection, request.body, static_cast<size_t>(length));
}

}  // namespace

HttpServer::HttpServer() {
  // Requests to this server must not go through the machine's proxy.
  setenv("no_proxy", "127.0.0.1", 1);
  listenSocket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  // The port in `address` is still 0, so the system chooses a free one. `getsockname` then writes
  // the chosen port into `address`.
  if (bind(listenSocket_, reinterpret_cast<sockaddr*>(&address), size) || listen(listenSocket_, 64) ||
      getsockname(listenSocket_, reinterpret_cast<sockaddr*>(&address), &size))
    throw std::runtime_error("The test server could not open a port.");
  port_ = ntohs(address.sin_port);
  accepting_ = std::thread(&HttpServer::Accept, this);
}

HttpServer::~HttpServer() {
  {
    // Shutting the sockets down wakes the threads that wait in `accept4`, `recv` or `send`. The
    // lock must be released before the joins, because those threads need it to finish.
    const std::lock_guard lock(mutex_);
    closing_ = true;
    shutdown(listenSocket_, SHUT_RDWR);
    for (const int connection : connections_) shutdown(connection, SHUT_RDWR);
  }
  // The accepting thread must end first. It is the one that adds to `serving_` and `connections_`,
  // so afterwards both lists stay as they are.
  accepting_.join();
  for (std::thread& thread : serving_) thread.join();
  for (const int connection : connections_) close(connection);
  close(listenSocket_);
}

std::string HttpServer::Address(std::string_view path) const {
  return Format("http://127.0.0.1:{0}{1}", port_, path);
}

void HttpServer::Reply(const std::string& path, HttpReply reply) {
  const std::lock_guard lock(mutex_);
  replies_[path] = std::move(reply);
}

// Returns a copy, so the test can read it while further requests arrive.
std::vector<HttpReceived> HttpServer::Received() {
  const std::lock_guard lock(mutex_);
  return received_;
}

std::vector<std::string> HttpServer::ReceivedLines() {
  std::vector<std::string> lines;
  for (HttpReceived& request : Received()) lines.push_back(std::move(request.line));
  return lines;
}

void HttpServer::Accept() {
  for (;;) {
    const int connection = accept4(listenSocket_, nullptr, nullptr, SOCK_CLOEXEC);
    // A connection that arrives during the shutdown is either in `connections_` before the
    // destructor takes the lock, or finds `closing_` set and is closed here. Neither is forgotten.
    const std::lock_guard lock(mutex_);
    if (closing_ || connection < 0) {
      if (connection >= 0) close(connection);
      return;
    }
    connections_.push_back(connection);
    serving_.emplace_back(&HttpServer::Serve, this, connection);
  }
}

/// Waits in real time. Returns false if the server is closed in the meantime.
bool HttpServer::Pause(double seconds) {
  using Time = std::chrono::steady_clock;
  // Sleeps in short steps, so that a reply with a delay of 30 s doesn't hold up the destructor,
  // which joins this thread.
  const auto end = Time::now() + std::chrono::duration<double>(seconds);
  while (Time::now() < end) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    const std::lock_guard lock(mutex_);
    if (closing_) return false;
  }
  return true;
}

/// Handles one request, and then ends the connection. The socket stays open until the destructor closes all
/// sockets in `connections_`. If it were closed here, another file or socket could get its number, and the
/// destructor would close that one.
void HttpServer::Serve(int connection) {
  HttpReceived request;
  if (!Receive(connection, request)) return;
  const std::string line = request.line;
  // In "GET /config?t=12" the space is at 3 and the question mark at 11, which gives the 7
  // characters "/config". Without a query, `find` returns `npos`, and the path reaches to the end
  // of the line.
  const std::string path = line.substr(line.find(' ') + 1, line.find('?') - line.find(' ') - 1);
  HttpReply reply;
  {
    // The request is recorded before the reply is sent, so a client that has its response is
    // already in `Received()`.
    const std::lock_guard lock(mutex_);
    received_.push_back(std::move(request));
    const auto found = replies_.find(path);
    if (found != replies_.end())
      reply = found->second;
    else
      reply.status = 404;
  }
  if (!Pause(reply.delay)) return;

  std::string head = Format("HTTP/1.1 {0} Reply\r\nConnection: close\r\n", reply.status);
  for (const auto& [name, value] : reply.headers) head += name + ": " + value + "\r\n";
  if (!reply.endless) head += Format("Content-Length: {0}\r\n", reply.body.size());
  bool open = Send(connection, head + "\r\n");
  if (!line.starts_with("HEAD ")) {
    // With a body of 10 bytes and `cutAfter` 4, the headers announce 10 bytes but 4 arrive. By
    // default, `cutAfter` is `npos` and the whole body is sent.
    open = open && Send(connection, std::string_view(reply.body).substr(0, reply.cutAfter));
    while (open && reply.endless) open = Send(connection, reply.body);
  }
  shutdown(connection, SHUT_RDWR);
}

}  // namespace tansy
