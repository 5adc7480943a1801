/*
 * Splits a time into days, hours, minutes and seconds and builds countdown texts from these four
 * counts. The clock texts put numbers into fixed patterns. The worded texts join each count with a
 * translated term, for which the index in Units must match the index in UnitTerms. Only the text
 * with two units uses the cached terms; the others look them up on each call.
 */
#include "game/shell/time/MyTimer.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

constexpr std::array UnitTerms = {"Obj/Time/Show1", "Obj/Time/Show2", "Obj/Time/Show3", "Obj/Time/Show4"};
using Units = std::array<int, 4>;

Units Split(TimeSpan span) { return {span.Days(), span.Hours(), span.Minutes(), span.Seconds()}; }
Units Split(int second) { return Split(TimeSpan(second * TimeSpan::TicksPerSecond)); }

/// Returns the index of the largest unit of time that isn't 0. If all units are 0, returns the index of the
/// seconds.
size_t Largest(const Units& units) {
  // The search leaves out the seconds, so finding nothing yields their index, 3.
  return static_cast<size_t>(
      std::find_if(units.begin(), units.end() - 1, [](int count) { return count > 0; }) - units.begin());
}

}  // namespace

std::string MyTimer::ReturnNumUntilSecond(int second) {
  if (second <= 0) return "00";
  const Units units = Split(second);
  // The hours come from the total because units[1] starts again at 0 after each day: 90060 seconds
  // give "25:01:00", although units[1] is 1.
  if (second >= 3600) return Format("{0:00}:{1:00}:{2:00}", second / 3600, units[2], units[3]);
  return second >= 60 ? Format("{0:00}:{1:00}", units[2], units[3]) : Format("{0:00}", units[3]);
}

std::string MyTimer::ReturnNumUntilMin(int second) {
  return Format("{0:00}:{1:00}", second / 3600, second % 3600 / 60);
}

Wording MyTimer::ReturnText(int second, size_t count) {
  const Units units = Split(std::max(second, 0));
  const size_t largest = Largest(units);
  // Nothing can be shown if the time is 0 or shorter than the smallest unit wanted. With a count
  // of 3, 45 seconds have the largest index 3 and give "0".
  if (largest >= count || units[largest] == 0) return "0";
  Wording text;
  // Units of 0 after the largest one are kept, so 3605 seconds with a count of 4 show 1 hour, 0
  // minutes and 5 seconds.
  for (size_t i = largest; i < count; ++i) text += Format(Texts::Get(UnitTerms[i]), units[i]);
  return text;
}

Wording MyTimer::ReturnTextUntilMins(int second) {
  return second < 0 ? "0" : Format(Texts::Get(UnitTerms[2]), second / 60);
}

Wording MyTimer::ReturnTextUntilSecond_MaxShowTwo(TimeSpan timespan) {
  // An empty first term means that the cache hasn't been filled yet.
  if (countDownTexts_->front().empty()) RefreshCountDownTextCache();
  const std::array<Wording, 4>& texts = *countDownTexts_;
  // A time that has already passed counts as zero and shows 0 seconds.
  const Units units = Split(std::max(timespan, TimeSpan()));
  const size_t largest = Largest(units);
  const Wording text = Format(texts[largest], units[largest]);
  // Seconds have no smaller unit to follow them. For other units the second one is shown even if
  // it is 0, so exactly one day gives 1 day and 0 hours.
  return largest == 3 ? text : text + " " + Format(texts[largest + 1], units[largest + 1]);
}

Wording MyTimer::TextUntil(const DateTime& end) {
  return ReturnTextUntilSecond_MaxShowTwo(end - Osprey::Timer::TimerSystem::ServerUtcNow());
}

Wording MyTimer::ReturnLargestUnit(TimeSpan timespan) {
  const Units units = Split(std::max(timespan, TimeSpan()));
  const size_t largest = Largest(units);
  return Format(Texts::Get(UnitTerms[largest]), units[largest]);
}

void MyTimer::RefreshCountDownTextCache() {
  std::transform(UnitTerms.begin(), UnitTerms.end(), countDownTexts_->begin(),
                 [](const char* term) { return Texts::Get(term); });
}

}  // namespace tansy
