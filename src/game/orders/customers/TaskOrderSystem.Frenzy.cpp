// The part of `TaskOrderSystem` that controls the order rush. Once a day, for a limited time, either a
// special order pays more or every order pays an extra box.

#include "game/orders/customers/TaskOrderSystem.h"

#include <algorithm>

#include "base/Json.h"
#include "base/Log.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/orders/customers/TimedOrderDefinition.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"

namespace tansy {

using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerBase;
using Osprey::Timer::TimerSystem;

namespace {

// How long a rush with a box on every order lasts. A special order takes its duration from its
// table row instead.
constexpr int32_t SecondsOfBoxes = 3600;
/// Key of the saved flag that is set until the player has seen the announcement of the order rush. They may
/// close the game before it opens.
constexpr const char* UnannouncedKey = "rushIsNew";

/// The remote configuration of the order rush.
struct RemoteRush {
  bool isOpen = false;
  int32_t openLv = 10;
  MEMBERS(RemoteRush, isOpen, openLv)
};

/// Cancels `timer` and replaces it with a new one, which calls `callback` at `time`.
void Set(std::shared_ptr<TimerBase>& timer, const DateTime& time, std::function<void()> callback) {
  // Otherwise, the old timer would still fire in addition to the new one.
  TimerSystem::Instance()->RemoveTimer(timer);
  timer = TimerSystem::Instance()->AddTimer(time, std::move(callback));
}

}  // namespace

void TaskOrderSystem::LoadRemoteConfig() {
  const std::string key = "OrderFrenzy";
  const std::string text = RemoteConfigSystem::GetRemoteConfig_String(key);
  if (text.empty()) return;
  // Starts from the current settings, so that a text that can't be parsed leaves both of them as
  // they are.
  RemoteRush remote{frenzyOpen_Remote, frenzyOpenLv_Remote};
  try {
    ReadContext context;
    context.report = [&](const std::string& field, const std::string& problem) {
      Log::Warning("The remote value " + key + ", " + field + ": " + problem);
    };
    ReadMembers(&remote, MembersOf<RemoteRush>(), Json::Parse(text), context);
  } catch (const JsonError& error) {
    Log::Warning("The remote value " + key + " can't be read: " + error.Message());
  }
  frenzyOpen_Remote = remote.isOpen;
  frenzyOpenLv_Remote = remote.openLv;
}

// The state isn't stored but derived from the start time, by UTC days. A rush of 3600 seconds that
// starts at 10:00 is `InProgress` until just before 11:00 and `InCD` for the rest of the day. From
// midnight on, the dates differ and the state is `CanStart`.
TaskOrderSystem::FrenzyOrderState TaskOrderSystem::GetFrenzyOrderState() const {
  const DateTime now = TimerSystem::ServerUtcNow(), start = frenzyDataStruct.startTime;
  if (start.UtcDate() != now.UtcDate()) return FrenzyOrderState::CanStart;
  return now >= start && now < FreanzyOrderLeftTime() ? FrenzyOrderState::InProgress : FrenzyOrderState::InCD;
}

DateTime TaskOrderSystem::FreanzyOrderLeftTime() const {
  const DateTime start = frenzyDataStruct.startTime;
  // No rush has been recorded yet. The result lies in the past, so `AddTimerToRefresh` sets no end
  // timer.
  if (start == DateTime::Min) return start;
  // A rush never runs past midnight, when the next one may start: 3600 seconds from 23:30 end at
  // 00:00, not at 00:30.
  return std::min(start.AddSeconds(frenzyDataStruct.duration), start.UtcDate().AddDays(1));
}

// Removes the special order of an ended rush before a new rush can start. The caller still has to
// call `RefreshOrder`, which turns a drawn `frenzyOrderDef` into an open order.
void TaskOrderSystem::RefreshOrderFrenzy() {
  CloseEndedFrenzy();
  if (GetFrenzyOrderState() == FrenzyOrderState::CanStart && CurrentLevel() >= frenzyOpenLv_Remote) {
    TryStartOrderFrenzy();
    SaveUtils::SetBool(UnannouncedKey, true);
  }
  // The flag is saved, so the announcement is still due after a restart, but only while the rush
  // is running.
  NeedShowPanel = GetFrenzyOrderState() == FrenzyOrderState::InProgress && SaveUtils::GetBool(UnannouncedKey);
}

void TaskOrderSystem::OnFrenzyAnnounced() { SaveUtils::DeleteKey(UnannouncedKey); }

// Has to run after a rush has started, since the end timer depends on the start time and duration.
// The timer for midnight is set in any case, and `OnNextDay` calls this method again to set the
// one for the following day.
void TaskOrderSystem::AddTimerToRefresh() {
  const DateTime now = TimerSystem::ServerUtcNow();
  if (const DateTime end = FreanzyOrderLeftTime(); end > now)
    Set(frenzyEndTimer_, end, [] {
      Instance().CloseEndedFrenzy();
      Instance().RefreshOrder();
      ShowOrders();
    });
  Set(nextDayTimer_, now.UtcDate().AddDays(1), [] { Instance().OnNextDay(); });
}

void TaskOrderSystem::CloseEndedFrenzy() {
  if (GetFrenzyOrderState() != FrenzyOrderState::InProgress) TryCloseOrderFrenzy();
}

// The order of steps matters: the old special order goes first, then a new rush may start, then
// the timers are set for its end, and `RefreshOrder` adds its order before the cards are shown.
void TaskOrderSystem::OnNextDay() {
  CloseEndedFrenzy();
  // At midnight, a rush begins whatever the player's level.
  if (frenzyOpen_Remote && GetFrenzyOrderState() == FrenzyOrderState::CanStart) TryStartOrderFrenzy();
  AddTimerToRefresh();
  RefreshOrder();
  ShowOrders();
}

void TaskOrderSystem::TryStartOrderFrenzy() {
  constexpr int32_t SpecialOrder = FrenzyDataStruct::SpecialOrder,
                    BoxOnEveryOrder = FrenzyDataStruct::BoxOnEveryOrder;
  const auto begin = [this](int32_t kind, int32_t seconds, const std::string& row) {
    frenzyDataStruct = {TimerSystem::ServerUtcNow(), seconds, kind};
    SaveData();
    AnalyticsUtil::trackActivityStart("OrderFrenzy_" + std::to_string(kind), row);
  };
  if (Random::Int(SpecialOrder, BoxOnEveryOrder) == BoxOnEveryOrder)
    return begin(BoxOnEveryOrder, SecondsOfBoxes, "");
  // Only rows for exactly this level count; there is no fallback to lower levels.
  if (const auto* const rows = TimedOrderDefinition::TimedOrderListByLevelDic->Find(CurrentLevel()))
    frenzyOrderDef = RandomFrenzyOrder(*rows);
  // If there is no order to offer, `frenzyDataStruct` stays unchanged. The state is then still
  // `CanStart`, so a later call can try again.
  if (frenzyOrderDef) begin(SpecialOrder, frenzyOrderDef->duration, frenzyOrderDef->id);
}

void TaskOrderSystem::TryCloseOrderFrenzy() {
  if (std::erase_if(currentList,
                    [](const TaskOrderRef& order) { return order->orderType == TaskOrderType::frenzy; }) > 0)
    ShowOrders();
}

// Draws a special order that the player hasn't had yet, and remembers its id. With three rows,
// each comes once before any can repeat.
TaskOrderSystem::TimedOrderRef TaskOrderSystem::RandomFrenzyOrder(
    const std::vector<TimedOrderRef>& orderList) {
  std::vector<std::string>& had = eliminateFrenzyOrderList;
  // Forgets ids that aren't in this list, such as those of another level. Otherwise, they would
  // count towards the size check below and end the round too early.
  std::erase_if(had, [&](const std::string& id) {
    return std::ranges::find(orderList, id, &TimedOrderDefinition::id) == orderList.end();
  });
  if (had.size() >= orderList.size()) had.clear();
  std::vector<TimedOrderRef> left = orderList;
  std::erase_if(left, [&](const TimedOrderRef& row) { return std::ranges::find(had, row->id) != had.end(); });
  const TimedOrderRef drawn = DrawByWeight(left);
  if (drawn) had.push_back(drawn->id);
  return drawn;
}

// Difficulty 0 gives "SpecialOrders_Box1" and 2 gives "SpecialOrders_Box3". Other values give an
// empty name.
std::string TaskOrderSystem::GetFrenzyExtraRewardName(int32_t difficulty) {
  return difficulty < 0 || difficulty > 2 ? "" : "SpecialOrders_Box" + std::to_string(difficulty + 1);
}

// Draws what the box contains. Without a known box that has a pond, the reward is empty, and
// `PayOf` drops it.
MergeRewardItem TaskOrderSystem::GetExtraRewardByBoxName(const std::string& boxName) {
  const ItemRef box = MergeItemDefinition::Find(boxName);
  return box && !box->PondId.empty() ? MergeRewardItem::GetRandomItem(box->PondId) : MergeRewardItem();
}

}  // namespace tansy
