#pragma once

#include <algorithm>
#include <concepts>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "base/Guard.h"
#include "base/Ref.h"

namespace tansy {

/// Identifies the function that a handler calls and the object that it is called on.
class DelegateIdentity {
 public:
  DelegateIdentity() = default;
  /// Returns a new identity that equals only its own copies.
  static DelegateIdentity New();
  template <class Function>
  static DelegateIdentity Of(const void* owner, Function function) {
    static_assert(sizeof(function) <= sizeof(DelegateIdentity::function_));
    DelegateIdentity identity;
    identity.owner_ = owner;
    std::memcpy(identity.function_, &function, sizeof(function));
    return identity;
  }
  friend bool operator==(const DelegateIdentity&, const DelegateIdentity&) = default;

 private:
  const void* owner_ = nullptr;
  uint64_t function_[2] = {0, 0};
};

template <class Function, class Other, class... Arguments>
concept HandlerOtherThan =
    !std::is_same_v<std::remove_cvref_t<Function>, Other> && std::is_invocable_v<Function, Arguments...>;

template <class... Arguments>
class Multicast;

/// A handler of an event. Handlers are equal if they have the same owner and function; a lambda with an owner
/// equals only its own copies. If the owner is a `Referable`, such as a component, the handler is skipped
/// after the owner is destroyed, and never equals a handler of a later object at the same memory address. Any
/// other owner must outlive the handler, so it should be an object that lives until the game quits. A handler
/// may replace or clear the delegate that is calling it.
template <class... Arguments>
class Delegate {
 public:
  Delegate() = default;
  Delegate(std::nullptr_t) {}

  /// Creates a handler that calls a member function of `owner`.
  template <class Class, std::derived_from<Class> Owner>
  Delegate(Owner* owner, void (Class::*method)(Arguments...)) : Delegate(OfMember(owner, method)) {}
  /// Creates a handler that calls a member function of `owner`. The parameter types of the function may
  /// differ from the handler's, if they accept its arguments.
  template <class Owner, class Class, class... Parameters>
  static Delegate OfMember(Owner* owner, void (Class::*method)(Parameters...)) {
    Delegate handler(owner, [owner, method](Arguments... arguments) {
      (owner->*method)(std::forward<Arguments>(arguments)...);
    });
    handler.identity_ = DelegateIdentity::Of(static_cast<const Class*>(owner), method);
    return handler;
  }
  /// Creates a handler that calls a lambda, until `owner` is destroyed. The lambda may have captures.
  template <class Owner, std::invocable<Arguments...> Function>
  Delegate(Owner* owner, Function function)
      : identity_(DelegateIdentity::New()), call_(std::make_shared<const Call>(std::move(function))) {
    if constexpr (std::is_convertible_v<Owner*, const Referable*>) {
      owner_ = Ref<const Referable>(owner);
      owned_ = true;
    }
  }
  /// Creates a handler without an owner, which calls a free function or a lambda without captures.
  template <HandlerOtherThan<Delegate, Arguments...> Function>
  Delegate(Function function) {
    static_assert(std::is_pointer_v<Function> || std::is_empty_v<Function>,
                  "A handler that captures something needs an owner, whose end silences it: "
                  "Add(this, [this] { ... })");
    if constexpr (std::is_pointer_v<Function>) {
      if (!function) return;
    }
    if constexpr (std::is_convertible_v<Function, void (*)(Arguments...)>)
      identity_ = DelegateIdentity::Of(nullptr, static_cast<void (*)(Arguments...)>(function));
    else
      identity_ = DelegateIdentity::New();
    call_ = std::make_shared<const Call>(std::move(function));
  }

  explicit operator bool() const { return call_ != nullptr; }
  /// Whether a call would run the handler: it has a function, and its owner, if any, is not destroyed.
  bool IsLive() const { return call_ && (!owned_ || owner_.Exists()); }
  /// Calls the handler. Does nothing if it is empty or its owner is destroyed.
  void operator()(Arguments... arguments) const {
    if (!IsLive()) return;
    const std::shared_ptr<const Call> held = call_;
    (*held)(std::forward<Arguments>(arguments)...);
  }
  friend bool operator==(const Delegate& a, const Delegate& b) {
    return a.identity_ == b.identity_ && a.owner_.Id() == b.owner_.Id();
  }

  /// Identifies the argument types of the handler. Event buses compare them at run time.
  static const std::type_info& Signature() { return typeid(void (*)(Arguments...)); }

 private:
  friend class Multicast<Arguments...>;
  using Call = std::function<void(Arguments...)>;

  DelegateIdentity identity_;
  Ref<const Referable> owner_;
  bool owned_ = false;
  /// The function to call. Shared, so that a call in progress keeps it if the handler is replaced.
  std::shared_ptr<const Call> call_;
};

/// A list of handlers. A handler that is added twice is called twice. Handlers may change the list or call
/// `Raise` again while they are being called; the running call still uses the list as it was at its start. An
/// error in a handler ends the call and reaches the caller of `Raise`. Handlers whose owner is destroyed are
/// neither called nor counted.
template <class... Arguments>
class Multicast {
 public:
  using Handler = Delegate<Arguments...>;

  void Add(Handler handler) {
    if (!handler.IsLive()) return;
    std::vector<Handler>& list = Writable();
    std::erase_if(list, [](const Handler& one) { return !one.IsLive(); });
    list.push_back(std::move(handler));
  }
  template <class Owner, class Function>
  void Add(Owner* owner, Function function) {
    Add(Handler(owner, function));
  }

  /// Removes the last handler that equals `handler`. Returns false if there is none.
  bool Remove(const Handler& handler) {
    if (!handlers_) return false;
    for (size_t i = handlers_->size(); i-- > 0;) {
      if (!((*handlers_)[i] == handler)) continue;
      auto& list = Writable();
      list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
      return true;
    }
    return false;
  }
  template <class Owner, class Function>
  bool Remove(Owner* owner, Function function) {
    return Remove(Handler(owner, function));
  }

  bool Has(const Handler& handler) const {
    return handlers_ && std::find(handlers_->begin(), handlers_->end(), handler) != handlers_->end();
  }
  void Clear() { handlers_.reset(); }
  bool Empty() const { return Count() == 0; }
  size_t Count() const {
    if (!handlers_) return 0;
    return static_cast<size_t>(
        std::count_if(handlers_->begin(), handlers_->end(), [](const Handler& one) { return one.IsLive(); }));
  }

  void Raise(Arguments... arguments) const {
    ForEach([&](const Handler& handler) { (*handler.call_)(arguments...); });
  }
  void operator()(Arguments... arguments) const { Raise(arguments...); }
  /// Like `Raise`, but logs an error in a handler under `name` and still calls the remaining handlers.
  void RaiseGuarded(std::string_view name, Arguments... arguments) const {
    ForEach([&](const Handler& handler) { RunGuarded(name, [&] { (*handler.call_)(arguments...); }); });
  }

  static const std::type_info& Signature() { return Handler::Signature(); }

 private:
  /// Runs `action` for each live handler. If a handler adds or removes others, this has no effect on the
  /// running call.
  template <class Action>
  void ForEach(Action action) const {
    if (!handlers_) return;
    const std::shared_ptr<const std::vector<Handler>> asItWas = handlers_;
    for (const Handler& handler : *asItWas)
      if (handler.IsLive()) action(handler);
  }
  /// Returns the list so that it can be changed. If a `Raise` in progress still reads the list, copies it
  /// first.
  std::vector<Handler>& Writable() {
    if (!handlers_)
      handlers_ = std::make_shared<std::vector<Handler>>();
    else if (handlers_.use_count() > 1)
      handlers_ = std::make_shared<std::vector<Handler>>(*handlers_);
    return *handlers_;
  }

  std::shared_ptr<std::vector<Handler>> handlers_;
};

}  // namespace tansy
