#include "game/board/record/ItemCharges.h"

#include "base/Log.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

bool ItemCharges::AddRestoredCharges(MergeItemData& item) const {
  const int32_t seconds = (*item.Definition).*period;
  const DateTime now = TimerSystem::UtcNow();
  DateTime& next = item.*deadline;
  if (seconds < 1 || IsFull(item) || next == DateTime::Max || next > now) return false;
  while (next != DateTime::Max && next <= now) {
    item.*stored += 1;
    next = IsFull(item) ? DateTime::Max : next.AddSeconds(seconds);
  }
  // If the generator has all its charges again, discards what is left of the charge from which it was giving
  // items. Otherwise, it would have more than its maximum.
  if (IsFull(item)) item.*remaining = 0;
  return true;
}

bool ItemCharges::TakeItemAndStartTimer(MergeItemData& item) const {
  if (item.*remaining < 1) {
    if (item.*stored < 1) return false;
    const bool wasFull = item.*stored == (*item.Definition).*capacity;
    // Start the timer that restores charges, since it doesn't run while the generator has all its charges.
    // It also has to be started if the generator had all its charges until an update of the table raised
    // their maximum number.
    if ((wasFull || item.*deadline == DateTime::Max) && (*item.Definition).*period >= 1) StartTimer(item);
    OpenStoredCharge(item);
    return false;
  }
  item.*remaining -= 1;
  if (item.*deadline == DateTime::Max && !IsFull(item)) {
    Log::Error("充能倒计时，未正常开始 (the timer of " + item.PrefabName + " wasn't running; it starts now)");
    StartTimer(item);
  }
  return true;
}

void ItemCharges::ShortenCooldown(MergeItemData& item, double seconds) const {
  const DateTime now = TimerSystem::UtcNow();
  DateTime& next = item.*deadline;
  next = next.AddSeconds(-seconds);
  if (next >= now) return;
  const int64_t length = (*item.Definition).*period;
  const int64_t most = (*item.Definition).*capacity;
  if (most < 2 || length < 1) {
    next = now;
    return;
  }
  const auto overdue = static_cast<int64_t>((now - next).TotalSeconds());
  const int64_t gained = overdue / length + 1;
  const int64_t charges = item.*stored + gained;
  if (charges < most) next = now.AddSeconds(static_cast<double>(length * gained - overdue));
  item.*stored = static_cast<int32_t>(std::min(charges, most));
}

bool IsImpossible(const DateTime& end, int32_t seconds, const DateTime& now) {
  constexpr int32_t secondsOfADay = 86'400;
  return end > now.AddSeconds(std::max(secondsOfADay, seconds));
}

}  // namespace tansy
