#include "game/map/eggs/EggHunt.h"

#include <algorithm>
#include <vector>

#include "engine/assets/Texts.h"
#include "engine/core/Screen.h"
#include "game/map/eggs/MapEggManager.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

COMPONENT(EggHunt)
MEMBERS_OF(EggHunt, TaskId)

namespace {

/// The save key of the day of the last hunt, counted from 1 January of the year 1.
constexpr const char* SaveKey = "SaveKey_EggHuntDay";
constexpr const char* DaysKey = "SaveKey_EggHuntDays";
constexpr int32_t EnergyForOne = 1, EnergyForTheLast = 5;

/// The earlier days that have had a hunt. If the clock is set back to one of them, no second hunt begins.
struct HuntedDays {
  std::vector<int32_t> days;
  MEMBERS(HuntedDays, days)
};

bool HadHunt(int32_t day) {
  HuntedDays past;
  SavedRecord::Load(DaysKey, past);
  return day == SaveUtils::GetInt(SaveKey) || std::ranges::find(past.days, day) != past.days.end();
}

void NoteHunt(int32_t day) {
  // Only the latest 60 days that had a hunt are stored.
  constexpr size_t most = 60;
  HuntedDays past;
  SavedRecord::Load(DaysKey, past);
  past.days.push_back(SaveUtils::GetInt(SaveKey));
  if (past.days.size() > most) past.days.erase(past.days.begin());
  SavedRecord::Save(DaysKey, past);
  SaveUtils::SetInt(SaveKey, day);
}

}  // namespace

void EggHunt::OnBegin() {
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &EggHunt::UpdateEggs);
  EventManager::RegisterEvent(MapEggManager::FoundAnEggInMapEvent, this, &EggHunt::OnFound);
}

void EggHunt::UpdateEggs() {
  const Ref<MapEggManager> eggs = Get<MapEggManager>();
  const Ref<MapManager> map = MapManager::Current();
  if (!eggs || !map) return;
  // The eggs may be from another saved game, in which the hen house was already built.
  if (!map->User()->IsFinished(TaskId)) return eggs->HideEggs();
  const auto today = static_cast<int32_t>(TimerSystem::ServerUtcNow().UtcTicks() / TimeSpan::TicksPerDay);
  if (!HadHunt(today)) {
    eggs->Refresh();
    NoteHunt(today);
  }
  eggs->ShowEggs();
}

void EggHunt::OnFound(const Vec3& pixel, const std::string& /*kind*/) {
  const auto& eggs = Get<MapEggManager>()->CurrentEggPoints;
  const bool isLast = std::ranges::none_of(eggs, [](const auto& egg) { return egg.second; });
  const Vec3 place = Screen::ToCanvasPlane(Vec2(pixel));
  GameManager::Instance()->Give({.rewards = {{"energy", isLast ? EnergyForTheLast : EnergyForOne}},
                                 .reason = "eggHunt",
                                 .show = RewardShow::Flight,
                                 .from = place});
  if (isLast)
    TextTipSystem::Instance().ShowTip(place, Texts::Get("Map/EggHunt/All"), TextTipColorType::White);
}

}  // namespace tansy
