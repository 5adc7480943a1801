#pragma once

#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "base/Errors.h"
#include "base/Guard.h"

namespace tansy::Osprey::Promises {

enum class Statuses { Pending, Resolved, Rejected };

/// The state of a promise, without its result. Base class of all promises.
class IPromiseStatus {
 public:
  virtual ~IPromiseStatus() = default;
  virtual Statuses State() const = 0;
  bool IsPending() const { return State() == Statuses::Pending; }
};

/// Marks promises that can be rejected, which means that the work has failed.
struct IRejectable {};

/// The result of work that ends later: a value of type T, or only its success for `Promise<>`. The code that
/// does the work resolves or rejects the promise once; later attempts change nothing. Callers attach
/// callbacks, or check the state once a frame. If one callback throws, the others are still called.
template <class T = void>
class Promise : public IPromiseStatus, public IRejectable {
 public:
  using Stored = std::conditional_t<std::is_void_v<T>, std::monostate, T>;
  using DoneCallback =
      std::conditional_t<std::is_void_v<T>, std::function<void()>, std::function<void(const Stored&)>>;
  using FailCallback = std::function<void(const Error&)>;

  Statuses State() const override { return state_; }
  /// Returns the result of the promise; a default value until the promise is resolved.
  const Stored& Result() const { return result_; }
  /// Returns the reason why the promise was rejected.
  const tansy::Error& Error() const { return error_; }

  /// Attaches callbacks for success and failure. If the promise is already resolved or rejected, calls one of
  /// them immediately.
  Promise& Then(DoneCallback successCallback, FailCallback failCallback = nullptr) {
    if (successCallback) {
      if (state_ == Statuses::Resolved)
        Call(successCallback);
      else if (state_ == Statuses::Pending)
        doneCallbacks_.push_back(std::move(successCallback));
    }
    if (failCallback) {
      if (state_ == Statuses::Rejected)
        failCallback(error_);
      else if (state_ == Statuses::Pending)
        failCallbacks_.push_back(std::move(failCallback));
    }
    return *this;
  }

  void Resolve(Stored result = {}) {
    if (state_ != Statuses::Pending) return;
    result_ = std::move(result);
    state_ = Statuses::Resolved;
    const std::vector<DoneCallback> callbacks = std::move(doneCallbacks_);
    Clear();
    for (const DoneCallback& callback : callbacks)
      RunGuarded("[Promise] A callback", [&] { Call(callback); });
  }
  void Reject(const tansy::Error& error = tansy::Error("")) {
    if (state_ != Statuses::Pending) return;
    error_ = error;
    state_ = Statuses::Rejected;
    const std::vector<FailCallback> callbacks = std::move(failCallbacks_);
    Clear();
    for (const FailCallback& callback : callbacks)
      RunGuarded("[Promise] A callback", [&] { callback(error_); });
  }
  void Clear() {
    failCallbacks_.clear();
    doneCallbacks_.clear();
  }

 private:
  void Call(const DoneCallback& callback) const {
    if constexpr (std::is_void_v<T>)
      callback();
    else
      callback(result_);
  }

  Statuses state_ = Statuses::Pending;
  Stored result_{};
  tansy::Error error_{""};
  std::vector<DoneCallback> doneCallbacks_;
  std::vector<FailCallback> failCallbacks_;
};

/// Another name for `Promise`. Unused by this game.
template <class T = void>
using IPromise = Promise<T>;
template <class T = void>
using PromiseRef = std::shared_ptr<Promise<T>>;

}  // namespace tansy::Osprey::Promises
