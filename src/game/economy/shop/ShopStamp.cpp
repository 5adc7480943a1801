/*
 * Keeps times as text in the save data; text that can't be parsed counts as no event, so
 * `IsOfToday` returns false.
 */
#include "game/economy/shop/ShopStamp.h"

#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

std::optional<DateTime> ShopStamp::Read(const char* key) {
  DateTime stamp;
  if (!DateTime::TryParse(SaveUtils::GetString(key), ZoneIfNone::Utc, stamp)) return {};
  const DateTime now = TimerSystem::ServerUtcNow();
  if (stamp <= now) return stamp;
  // A saved time of tomorrow thus becomes today's: `IsOfToday` returns true, and a wait of some
  // hours starts again from now.
  Write(key);
  return now;
}

bool ShopStamp::IsOfToday(const char* key) {
  const auto stamp = Read(key);
  return stamp && ExtensionTool::IsDateToday(*stamp, TimerSystem::ServerUtcNow());
}

void ShopStamp::Write(const char* key) {
  SaveUtils::SetString(key, TimerSystem::ServerUtcNow().GeneralText());
}

}  // namespace tansy
