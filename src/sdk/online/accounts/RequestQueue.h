#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"

namespace tansy {

/// Requests to the cloud that wait for a response. A response names the place (a collection or a function)
/// and what was requested there, but not the request itself. So it completes all requests that match, newest
/// first. A request without a response fails after `LongestWait` seconds.
class RequestQueue {
 public:
  using Callback = std::function<void(const std::string& answer)>;
  /// Returns whether a response belongs to requests with this name.
  using Meant = std::function<bool(const std::string& name)>;

  /// `ok` and `err` get the text that is passed to `Succeed` or `Fail`. If no response arrives in time, `err`
  /// gets `name`.
  void Add(const std::string& place, const std::string& name, Callback ok, Callback err);
  bool IsWaiting(const std::string& place, const std::string& name) const;
  void Succeed(const std::string& place, const Meant& isMeant, const std::string& answer);
  void Fail(const std::string& place, const Meant& isMeant, const std::string& answer);
  /// Lets all requests fail, with an empty text.
  void FailAll();

  static constexpr double LongestWait = 15;

 private:
  struct Request {
    uint64_t number;
    std::string name;
    Callback ok;
    Callback err;
  };
  /// Removes the matching requests and returns them, newest first. They are removed before their callbacks
  /// run, because a callback may send a new request.
  std::vector<Request> Take(const std::string& place, const std::function<bool(const Request&)>& isMeant);

  OrderedMap<std::string, std::vector<Request>> requests_;
  uint64_t last_ = 0;
};

}  // namespace tansy
