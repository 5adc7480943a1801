#include "game/economy/shop/TakenPacks.h"

#include <algorithm>

#include "base/UtcText.h"
#include "sdk/foundation/core/ReadFromCloud.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

MEMBERS_OF(TakenPacks, (taken_, As("taken"), Using<UtcText>))

using Osprey::SaveData::SavedRecord;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* SaveKey = "Shop_TakenPacks";
/// How many purchases of each pack are stored. Usually only the latest one matters. The earlier ones are
/// needed if the clock was wrong when the latest was saved.
constexpr size_t MostTimes = 4;

}  // namespace

void TakenPacks::Load() { SavedRecord::Load(SaveKey, *this); }

DateTime TakenPacks::BackAt(const PayPackDefinition& pack) const {
  const std::vector<DateTime>* const times = taken_.Find(pack.SaveID);
  if (!times) return DateTime::Min;
  const DateTime now = TimerSystem::ServerUtcNow();
  DateTime back = DateTime::Min;
  for (const DateTime& taken : *times) {
    // Ignore a time more than a day in the future: the clock was wrong when it was saved. A time up to a day
    // in the future counts, because the clock may have been set back by some hours since then.
    const bool counts = taken < now.AddDays(1) && now < taken.AddDays(pack.Days);
    if (counts) back = std::max(back, taken.AddDays(pack.Days));
  }
  return back;
}

bool TakenPacks::Take(const PayPackDefinition& pack) {
  if (BackAt(pack) != DateTime::Min) return false;
  std::vector<DateTime>& times = taken_[pack.SaveID];
  times.push_back(TimerSystem::ServerUtcNow());
  if (times.size() > MostTimes) times.erase(times.begin());
  SavedRecord::Save(SaveKey, *this);
  return true;
}

void TakenPacks::SetSaveDataFromFirestore(const Json& record) {
  taken_.Clear();
  if (record.IsObject()) Osprey::SaveData::ReadFromCloud(*this, record, "the packs that were taken");
  SavedRecord::Save(SaveKey, *this);
}

}  // namespace tansy
