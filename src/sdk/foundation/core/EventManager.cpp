/*
 * Builds the warning for an event that is raised with argument types its handlers don't take.
 * ExecuteEvent comes here when the stored list of handlers has another type, and the types in the
 * message are cut out of the readable names of both list types.
 */
#include "sdk/foundation/core/EventManager.h"

#include <unordered_set>

#include "base/Log.h"
#include "base/TypeName.h"
#include "base/Utf.h"

namespace tansy::Osprey::EventManager {

namespace {

RunState<std::unordered_set<std::string>> Warned;

/// Returns the types of an event's arguments in readable form, such as "(std::string, int)".
std::string ArgumentsOf(const std::type_info& chain) {
  const std::string name = ReadableTypeName(chain.name());
  // If the name has no angle bracket, npos + 1 wraps to 0 and the whole name is kept.
  const size_t begin = name.find('<') + 1;
  std::string types = name.substr(begin, name.rfind('>') - begin);
  types = ReplaceAll(types, ReadableTypeName(typeid(std::string).name()), "std::string");
  return "(" + ReplaceAll(types, " const&", "") + ")";
}

}  // namespace

void EventManager::WarnOfOtherTypes(const std::string& eventName, const Entry& entry,
                                    const std::type_info& raised) {
  // The order matters: an event without handlers returns before the insert, so it doesn't use up
  // its one warning for these types.
  if (entry.isEmpty(entry.handlers) || !Warned->insert(eventName + raised.name()).second) return;
  Log::Warning("[EventManager.ExecuteEvent] " + eventName + " was raised with " + ArgumentsOf(raised) +
               ", but its handlers take " + ArgumentsOf(entry.handlers.type()) + ": none of them hears it.");
}

}  // namespace tansy::Osprey::EventManager
