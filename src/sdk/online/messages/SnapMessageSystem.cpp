/*
 * Passes the members of a cloud document to their listeners, and writes what remains back to the
 * cloud. `InitSystem` registers the SDK callback before it requests the document, so that an early
 * answer isn't missed. Each text that arrives waits for `SnapshotDelay`; then the latest one goes
 * through `OnSnapshotFirestoreSuccess` and `ParseMessage`.
 */
#include "sdk/online/messages/SnapMessageSystem.h"

#include <vector>

#include "base/Guard.h"
#include "engine/core/Engine.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::KestrelSdkListener;

namespace {

const std::string Collection = "messages";
constexpr const char* Time = "time";
constexpr double SnapshotDelay = 3;

}  // namespace

void SnapMessageSystem::InitSystem() {
  InitSDKListener();
  KestrelSdk::Instance().SnapshotFirestore(Collection);
}

void SnapMessageSystem::InitSDKListener() {
  // `InitSystem` may run repeatedly, but a second registration would process each document twice.
  if (std::exchange(hasRegister, true)) return;
  KestrelSdkListener::OnFirestoreSnapshot->Add(this, [this](const std::string& text) {
    if (!text.starts_with(Collection + "|")) return;
    // A version of the document is skipped if a newer one arrives within `SnapshotDelay`. A handled version
    // is written back to the cloud, so an older one would delete messages that were added later.
    After(SnapshotDelay, [this, json = text.substr(Collection.size() + 1), number = ++lastSnapshot_] {
      // If documents 1 and 2 arrive shortly after each other, `lastSnapshot_` is already 2 when
      // the first delay ends, so 1 is dropped.
      if (number == lastSnapshot_)
        RunGuarded("The messages of the cloud", [&] { OnSnapshotFirestoreSuccess(json); });
    });
  });
}

void SnapMessageSystem::OnSnapshotFirestoreSuccess(const std::string& json) {
  if (json.empty()) return;
  Json messages = Json::Parse(json);
  if (!messages.IsObject()) return;
  // The time differs with each writing, so it must be gone before the comparison with
  // `lastWritten_`. Otherwise the document's echo would be written again and again.
  messages.Remove(Time);
  if (messages.Members().empty() || messages == lastWritten_) return;
  ParseMessage(messages);
  lastWritten_ = messages;
  messages.Set(Time, Osprey::Timer::TimerSystem::UtcNow().GeneralText());
  KestrelSdk::Instance().SetFirestore(Collection, messages.Text());
}

void SnapMessageSystem::ParseMessage(Json& messages) const {
  std::vector<std::string> handled;
  for (const JsonMember& message : messages.Members()) {
    const Listener* const listener = SnapMessageListenerDict.Find(message.name);
    if (!listener) continue;
    // Keys are collected first, because removing members would disturb the loop over them. A
    // message whose listener is an empty function counts as handled, too.
    handled.push_back(message.name);
    if (*listener) (*listener)(message.value);
  }
  for (const std::string& key : handled) messages.Remove(key);
}

}  // namespace tansy
