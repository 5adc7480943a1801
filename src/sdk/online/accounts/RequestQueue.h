#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"

namespace tansy {

/// Requests to the cloud that wait for a response. `place` is the collection or the cloud function that a
/// request uses. `name` distinguishes requests with the same place. A response completes all requests that it
/// belongs to, newest first. A request without a response fails after `LongestWait` seconds.
class RequestQueue {
 public:
  using Callback = std::function<void(const std::string& answer)>;
  /// A function that returns whether a response belongs to the requests with this name.
  using Meant = std::function<bool(const std::string& name)>;

  /// Adds a request. `ok` is called with the text that is passed to `Succeed`, and `err` with the text that
  /// is passed to `Fail`. If no response arrives in time, `err` is called with an empty string.
  void Add(const std::string& place, const std::string& name, Callback ok, Callback err);
  bool IsWaiting(const std::string& place, const std::string& name) const;
  void Succeed(const std::string& place, const Meant& isMeant, const std::string& answer);
  void Fail(const std::string& place, const Meant& isMeant, const std::string& answer);
  /// Removes all requests, and calls their `err` callbacks with an empty string.
  void FailAll();

  static constexpr double LongestWait = 15;

 private:
  struct Request {
    uint64_t number;
    std::string name;
    Callback ok;
    Callback err;
  };
  /// Removes the matching requests and returns them, newest first. The caller then calls their callbacks,
  /// which may add new requests.
  std::vector<Request> RemoveMatching(const std::string& place,
                                      const std::function<bool(const Request&)>& isMeant);

  OrderedMap<std::string, std::vector<Request>> requests_;
  uint64_t last_ = 0;
};

}  // namespace tansy
