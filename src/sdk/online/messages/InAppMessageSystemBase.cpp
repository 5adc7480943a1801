/*
 * Offers and gifts that arrive as messages are queued and shown one at a time, while events go
 * straight to their handlers. A message moves from `waiting_` to `currentPack_`, where a check
 * each second tries to open its panel. It leaves when it is collected with `cleanPack`, when its
 * time is over, or when its activity can't take it. Both places are saved after changes, so the
 * queue survives a restart. Loading has to come before receiving, because it replaces both.
 */
#include "sdk/online/messages/InAppMessageSystemBase.h"

#include <algorithm>

#include "base/Guard.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/AnalyticsUtils.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/online/activities/ActivitySystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"
#include "sdk/online/messages/InAppMessageText.h"

namespace tansy::Osprey::InAppMessage {

using Analytics::AnalyticsUtils;
using RemoteConfig::RemoteConfigSystem;
using SaveData::SavedRecord;
using SaveData::SaveUtils;
using Timer::TimerSystem;
using Type = InAppMessagePackType;

namespace {

// If five messages wait and a sixth arrives, the one that has waited longest is dropped.
constexpr size_t MostWaiting = 5;

}  // namespace

void InAppMessageSystemCore::InitSystem() {
  // Loading goes through `TimerSystem`, because `LoadAllData` compares end times with the server's
  // time.
  TimerSystem::TryExcuteWithServerUtc([this] { LoadAndListen(); });
}

void InAppMessageSystemCore::LoadAndListen() {
  LoadAllData();
  DrawMissingRewards();
  // Loading can run more than once, but a second set of listeners would handle each message twice.
  if (!std::exchange(hasAddListener_, true)) {
    KestrelSdkListener::OnRemoteConfigPrepared->Add(this, [this] { DrawMissingRewards(); });
    KestrelSdkListener::OnInAppMessageDisplayed->Add(
        this, [this](const std::string& json) { ParsePackData(json); });
    TimerSystem::Instance()->OnLateUpdatePerSecond.Add(this, [this] { TryRefreshCurrentPackData(); });
  }
  isInitSuccess_ = true;
  // Messages that arrived before loading are handled now. `std::exchange` empties the shared list
  // first, so they aren't handled again by a later call.
  for (const std::string& json : std::exchange(*KestrelSdkListener::inAppMessageDisplayed_DelayDisplay, {}))
    ParsePackData(json);
}

// --- Receiving ----------------------------------------------------------------------------

void InAppMessageSystemCore::ParsePackData(const std::string& json) {
  const auto extra = [this](const std::string& text, InAppMessagePackData& pack) {
    SetParseExtraParameter(text, pack);
  };
  const PackRef pack = ParseJsonToPackData(json, extra);
  if (!pack) return;
  // Events are neither queued nor saved. If no handler is registered for the type, the event is
  // lost.
  if (pack->packType == Type::Event) {
    Raise(EventDict, pack->eventTypeStr, pack->eventKeyValueDict);
    return;
  }
  // The actual action text is in the remote config under this key. It has to give the message
  // another type, because `TryAddToPackDataList` rejects `remote_config`.
  if (pack->packType == Type::remote_config && !pack->remoteConfigKey.empty())
    ParseActionStr(*pack, RemoteConfigSystem::GetRemoteConfig_String(pack->remoteConfigKey), extra);
  TryAddToPackDataList(pack);
  SaveAllData();
}

void InAppMessageSystemCore::DrawMissingRewards() {
  if (currentPack_) DrawGroupRewards(*currentPack_);
  for (const PackRef& pack : waiting_) DrawGroupRewards(*pack);
}

bool InAppMessageSystemCore::Raise(const EventHandlers& handlers, const std::string& type,
                                   const EventValues& values) {
  const std::vector<EventHandler>* const found = handlers.Find(type);
  if (!found) return false;
  // Handlers are called on a copy, because one of them may add a handler and so move the vector's
  // elements. The order is reversed: if A was added before B, B is called first.
  const std::vector<EventHandler> asItWas = *found;
  for (auto handler = asItWas.rbegin(); handler != asItWas.rend(); ++handler)
    RunGuarded("The event " + type, [&] { (*handler)(values); });
  return true;
}

bool InAppMessageSystemCore::CanBegin(const InAppMessagePackData& pack) {
  // Some messages start an activity. If the game doesn't have that activity, the message could never be
  // shown, and would block all later messages.
  const auto isRun = [](ActivityType type) { return ActivitySystem::Instance().ConfigKey_ByType.Has(type); };
  if (pack.packType == Type::CrossPromotion)
    return isRun(ActivityType::CrossPromotion) && !pack.crossPromotion_packageID.empty();
  // The config is built here just to test whether its text can be loaded.
  if (pack.packType == Type::CycleGift)
    return isRun(ActivityType::CycleGift) &&
           ActivityConfig_CycleGift(pack.cycleGift_RemoteConfig).LoadState == ActivityModuleState::Success;
  return true;
}

void InAppMessageSystemCore::TryAddToPackDataList(const PackRef& pack) {
  // `currentPack_` may be null, hence the check of `other`.
  const auto isSame = [&pack](const PackRef& other) { return other && other->id == pack->id; };
  // This relies on the order of the enum. `Gems` is 1 and `CycleGift` is 9, so `None` (0) and
  // `Event` (10) are outside. `remote_config` (7) lies within the range and is excluded
  // separately.
  const bool isKnown = pack->packType >= Type::Gems && pack->packType <= Type::CycleGift &&
                       pack->packType != Type::remote_config;
  if (!pack->IsValid() || !isKnown || !CanBegin(*pack) || isSame(currentPack_) ||
      std::ranges::any_of(waiting_, isSame))
    return;
  if (waiting_.size() >= MostWaiting) waiting_.erase(waiting_.begin());
  waiting_.push_back(pack);
}

// --- Showing ------------------------------------------------------------------------------

void InAppMessageSystemCore::TryRefreshCurrentPackData() {
  if (!isInitSuccess_) return;
  // A shown message keeps its place while it lasts, and those behind it wait. With a `lifeTime` of
  // 0 or less it is removed here at once.
  if (currentPack_ && currentPack_->HasShow()) {
    if (currentPack_->IsLasting(TimerSystem::ServerUtcNow())) return;
    CleanCurrentPackData();
  }
  if (!currentPack_ && !waiting_.empty()) {
    // The message is taken out of the queue before saving, so that it isn't stored in both places.
    currentPack_ = waiting_.front();
    waiting_.erase(waiting_.begin());
    SaveAllData();
  }
  if (!currentPack_ || currentPack_->_hasAutoShowExecute || IsActivityHeldBack()) return;
  // If the panel can't open now, the flag stays false and the next second tries again. Opening may
  // lead to `SetPackShow`, which can remove the current message, so the pointer is checked again.
  if (TryShowPackUIAuto() && currentPack_) currentPack_->_hasAutoShowExecute = true;
}

void InAppMessageSystemCore::ShowAgain() {
  // Lets the next check open the panel once more. A message that has already been shown is left as
  // it is.
  if (currentPack_ && !currentPack_->HasShow()) currentPack_->_hasAutoShowExecute = false;
}

bool InAppMessageSystemCore::IsActivityHeldBack() {
  // The caller must have made sure that there is a current message.
  const InAppMessagePackData& pack = *currentPack_;
  const ActivityBase* activity = nullptr;
  bool isFree = false;
  if (pack.packType == Type::CrossPromotion) {
    const auto& promotion = Activity_CrossPromotion::Instance();
    activity = &promotion;
    isFree = !promotion.HasPromotion() && promotion.IsPromotionAppID(pack.crossPromotion_packageID);
  } else if (pack.packType == Type::CycleGift) {
    activity = &Activity_CycleGift::Instance();
    isFree = !Activity_CycleGift::Instance().HasCycleGift();
  }
  if (!activity) return false;
  // Three outcomes follow: if the activity is ready and free, the message may be shown. If it is
  // ready but occupied, closed or failed, the message is dropped. In other states it stays and is
  // tried again later.
  const ActivityModuleState state = activity->InitState();
  const bool isUp = state == ActivityModuleState::Success;
  if (isUp && isFree) return false;
  // This may destroy the message that `pack` refers to, so `pack` isn't used below. The caller
  // stops on true and doesn't touch the pointer that is now null.
  if (isUp || state == ActivityModuleState::Closed || state == ActivityModuleState::Error)
    CleanCurrentPackData();
  return true;
}

void InAppMessageSystemCore::SetPackShow(const std::string& packID) {
  if (!IsCurrent(packID)) return;
  // A reference of its own keeps the message alive to the end, even if `currentPack_` is cleared
  // on the way.
  const PackRef pack = currentPack_;
  AnalyticsUtils::InAppMessage_Displayed(pack->id, pack->catalog);
  // Each display is reported, but the end time is set and the activity started just the first
  // time. Otherwise, reopening the panel would extend the offer.
  if (std::exchange(pack->_hasShow, true)) return;
  // With a `lifeTime` of 60, a message shown at 12:00:00 ends at 12:01:00. At 12:00:30 it lasts;
  // at 12:01:00 it doesn't, because the end must be later than now. At 11:59:00 it doesn't either,
  // because the end is 120 seconds away.
  if (pack->lifeTime > 0) pack->ShowEndDate = TimerSystem::ServerUtcNow().AddSeconds(pack->lifeTime);
  SaveAllData();
  if (pack->packType == Type::CrossPromotion) Activity_CrossPromotion::Instance().SaveNewPromotion(*pack);
  if (pack->packType == Type::CycleGift) Activity_CycleGift::Instance().SaveNewCycleGiftPack(*pack);
  // Removes a message without a lifetime immediately and moves the next one up, without waiting
  // for the timer.
  TryRefreshCurrentPackData();
}

void InAppMessageSystemCore::SetPackHide(const std::string& packID) {
  // Closing the panel is just reported. The message stays current and can be opened again while it
  // is available.
  if (isInitSuccess_ && !packID.empty()) AnalyticsUtils::InAppMessage_Dismissed(packID);
}

void InAppMessageSystemCore::SetPackCollect(const std::string& packID, int32_t cost, bool cleanPack) {
  if (!IsCurrent(packID)) return;
  const InAppMessagePackData& pack = *currentPack_;
  if (pack.packType == Type::Pay)
    AnalyticsUtils::InAppMessage_Clicked(pack.id, pack.catalog, pack.payID, std::to_string(cost));
  else
    AnalyticsUtils::InAppMessage_Clicked(pack.id, pack.catalog);
  // Comes last, because `pack` refers to the message that is removed here. If `cleanPack` is
  // false, the message remains.
  if (cleanPack) CleanCurrentPack();
}

void InAppMessageSystemCore::CleanCurrentPack() {
  if (!isInitSuccess_) return;
  CleanCurrentPackData();
  TryRefreshCurrentPackData();
}

void InAppMessageSystemCore::CleanCurrentPackData() {
  // Doesn't move the next message up, so `TryRefreshCurrentPackData` can call this without calling
  // itself. The saved copy goes too, or the message would return at the next start.
  currentPack_ = nullptr;
  DeleteData_CurrentPack();
}

// --- Saving -------------------------------------------------------------------------------

void InAppMessageSystemCore::SaveData_CurrentPack(const std::string& dataStr) {
  SaveUtils::SetString(SaveKey_CurrentPack(), dataStr);
}
std::string InAppMessageSystemCore::LoadData_CurrentPack() {
  return SaveUtils::GetString(SaveKey_CurrentPack());
}
void InAppMessageSystemCore::DeleteData_CurrentPack() { SaveUtils::DeleteKey(SaveKey_CurrentPack()); }
void InAppMessageSystemCore::SaveData_PackWaitList(const std::string& dataStr) {
  SaveUtils::SetString(SaveKey_PackWaitList(), dataStr);
}
std::string InAppMessageSystemCore::LoadData_PackWaitList() {
  return SaveUtils::GetString(SaveKey_PackWaitList());
}
void InAppMessageSystemCore::DeleteData_PackWaitList() { SaveUtils::DeleteKey(SaveKey_PackWaitList()); }

void InAppMessageSystemCore::LoadAllData() {
  currentPack_ = nullptr;
  waiting_.clear();
  const auto read = [](const std::string& text, const std::string& key) {
    try {
      return text.empty() ? Json() : Json::Parse(text);
    } catch (const JsonError& error) {
      // Unreadable text is set aside under its key and then treated as if nothing had been saved,
      // so loading continues.
      SavedRecord::SetAside(key, " " + error.Message());
      return Json();
    }
  };
  if (const Json current = read(LoadData_CurrentPack(), SaveKey_CurrentPack()); !current.IsNull()) {
    currentPack_ = InAppMessagePackDataJsonConverter::ReadJson(current);
    // `IsLasting` is also false for a message that hasn't been shown yet. Such a message is kept.
    if (!currentPack_ || !currentPack_->IsValid() ||
        (currentPack_->HasShow() && !currentPack_->IsLasting(TimerSystem::ServerUtcNow())))
      CleanCurrentPackData();
  }
  const Json list = read(LoadData_PackWaitList(), SaveKey_PackWaitList());
  // Nothing saved gives null, which isn't a list either, so the queue stays empty.
  if (!list.IsList()) return;
  for (const Json& json : list.Elements())
    if (const PackRef pack = InAppMessagePackDataJsonConverter::ReadJson(json); pack && pack->IsValid())
      waiting_.push_back(pack);
}

void InAppMessageSystemCore::SaveAllData() {
  // Keys without content are deleted, so that an earlier message isn't loaded again.
  if (currentPack_)
    SaveData_CurrentPack(InAppMessagePackDataJsonConverter::WriteJson(*currentPack_).Text());
  else
    DeleteData_CurrentPack();
  Json::List list;
  for (const PackRef& pack : waiting_) list.push_back(InAppMessagePackDataJsonConverter::WriteJson(*pack));
  if (list.empty())
    DeleteData_PackWaitList();
  else
    SaveData_PackWaitList(Json(std::move(list)).Text());
}

void InAppMessageSystemCore::Debug_SendInAppMessage(const std::string& message) {
  // Takes the same way as a message from the native side, so parsing and queueing are tested, too.
  // Without a listener, nothing happens.
  if (const Ref<KestrelSdkListener> listener = KestrelSdkListener::Instance())
    listener->OnNativeMessage("onInAppMessageDisplayed", message);
}

}  // namespace tansy::Osprey::InAppMessage
