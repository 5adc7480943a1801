/*
 * Joins an event's fields except `persist` into one key, in which a missing value looks like an
 * empty one.
 */
#include "toolkit/components/TrackItem.h"

#include "base/Format.h"

namespace tansy {

std::string TrackItem::GetUniqueKey() const {
  std::string key = Format("{0}_{1}_{2}_{3}_{4}", time, action, level, confVersion, appVersion);
  for (const std::optional<std::string>& value : v) key += "_" + value.value_or("");
  return key;
}

}  // namespace tansy
