#pragma once

#include <any>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>

#include "base/Delegate.h"
#include "base/Errors.h"
#include "base/Guard.h"
#include "base/RunState.h"

namespace tansy::Osprey::EventManager {

/// The type in which an argument of an event is passed to the event's handlers: std::string for all kinds of
/// text, otherwise the argument's own type.
template <class T>
using EventArgument =
    std::conditional_t<std::is_convertible_v<T, std::string_view> && !std::is_same_v<T, std::nullptr_t>,
                       std::string, std::decay_t<T>>;

/// Raises events by name. All handlers of an event must take the same types of arguments. If an event is
/// raised with other types, no handler is called, and the log contains a warning once. A handler that is
/// added twice is only called once.
class EventManager {
 public:
  template <class... Arguments>
  using Handler = Delegate<const Arguments&...>;

  /// Adds a handler. Throws an ArgumentError if the event has handlers with other types of arguments.
  template <class... Arguments>
  static void RegisterEvent(const std::string& eventName, const Handler<Arguments...>& handler) {
    Chain<Arguments...>& chain = HandlersOf<Arguments...>(eventName);
    if (!chain.Has(handler)) chain.Add(handler);
  }
  template <class... Arguments>
  static void UnregisterEvent(const std::string& eventName, const Handler<Arguments...>& handler) {
    if (s_GlobalEventTable->contains(eventName)) HandlersOf<Arguments...>(eventName).Remove(handler);
  }

  /// Adds a member function of `owner` as a handler. Its parameters determine the types of the event's
  /// arguments.
  template <class Owner, class Class, class... Arguments>
  static void RegisterEvent(const std::string& eventName, Owner* owner, void (Class::*method)(Arguments...)) {
    RegisterEvent<std::remove_cvref_t<Arguments>...>(eventName, Bind(owner, method));
  }
  template <class Owner, class Class, class... Arguments>
  static void UnregisterEvent(const std::string& eventName, Owner* owner,
                              void (Class::*method)(Arguments...)) {
    UnregisterEvent<std::remove_cvref_t<Arguments>...>(eventName, Bind(owner, method));
  }

  /// Raises an event. Never throws: if a handler throws, the error is logged, and the remaining handlers are
  /// not called.
  template <class... Values>
  static void ExecuteEvent(const std::string& eventName, const Values&... values) {
    const auto found = s_GlobalEventTable->find(eventName);
    if (found == s_GlobalEventTable->end()) return;
    const auto* const chain = std::any_cast<Chain<EventArgument<Values>...>>(&found->second.handlers);
    if (!chain) return WarnOfOtherTypes(eventName, found->second, typeid(Chain<EventArgument<Values>...>));
    try {
      chain->Raise(AsArgument(values)...);
    } catch (...) {
      ReportError("[EventManager.ExecuteEvent] " + eventName);
    }
  }

 private:
  template <class... Arguments>
  using Chain = Multicast<const Arguments&...>;
  struct Entry {
    std::any handlers;
    bool (*isEmpty)(const std::any& handlers) = nullptr;
  };

  /// Returns the list of an event's handlers. Throws an ArgumentError if the event already has handlers that
  /// take other types of arguments.
  template <class... Arguments>
  static Chain<Arguments...>& HandlersOf(const std::string& eventName) {
    Entry& entry = (*s_GlobalEventTable)[eventName];
    if (auto* const chain = std::any_cast<Chain<Arguments...>>(&entry.handlers)) return *chain;
    if (entry.isEmpty && !entry.isEmpty(entry.handlers))
      throw ArgumentError("The handlers of " + eventName + " take other arguments.");
    entry.isEmpty = [](const std::any& handlers) {
      return std::any_cast<const Chain<Arguments...>&>(handlers).Empty();
    };
    return entry.handlers.emplace<Chain<Arguments...>>();
  }
  template <class Owner, class Class, class... Arguments>
  static Handler<std::remove_cvref_t<Arguments>...> Bind(Owner* owner, void (Class::*method)(Arguments...)) {
    return Handler<std::remove_cvref_t<Arguments>...>::OfMember(owner, method);
  }
  template <class Value>
  static decltype(auto) AsArgument(const Value& value) {
    if constexpr (std::is_same_v<Value, EventArgument<Value>>)
      return (value);
    else
      return EventArgument<Value>(value);
  }
  static void WarnOfOtherTypes(const std::string& eventName, const Entry& entry,
                               const std::type_info& raised);

  static inline RunState<std::unordered_map<std::string, Entry>> s_GlobalEventTable;
};

}  // namespace tansy::Osprey::EventManager
