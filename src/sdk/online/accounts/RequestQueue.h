#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"

namespace tansy {

/// What was asked of the cloud, until its answer comes. An answer tells the place that was asked
/// (a collection, a function) and what was asked for there, but not who asked: it serves all who
/// wait for the same, the newest first. Whoever has waited for long is told that it failed.
class RequestQueue {
 public:
  using Callback = std::function<void(const std::string& answer)>;
  /// Whether an answer to this name is meant.
  using Meant = std::function<bool(const std::string& name)>;

  /// What the two callbacks get is up to who answers; after a wait without an answer, it is `name`.
  void Add(const std::string& place, const std::string& name, Callback ok, Callback err);
  bool IsWaiting(const std::string& place, const std::string& name) const;
  void Succeed(const std::string& place, const Meant& isMeant, const std::string& answer);
  void Fail(const std::string& place, const Meant& isMeant, const std::string& answer);
  /// Everybody is told that it failed.
  void FailAll();

  static constexpr double LongestWait = 15;

 private:
  struct Request {
    uint64_t number;
    std::string name;
    Callback ok;
    Callback err;
  };
  /// Takes them out first, since whoever is served may ask again.
  std::vector<Request> Take(const std::string& place, const std::function<bool(const Request&)>& isMeant);

  OrderedMap<std::string, std::vector<Request>> requests_;
  uint64_t last_ = 0;
};

}  // namespace tansy
