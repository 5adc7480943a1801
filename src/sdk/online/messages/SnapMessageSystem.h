#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Passes the messages that the server writes into the player's document "messages" to the listeners of their
/// keys, and removes them from the document. Started after every connection of the account.
class SnapMessageSystem {
 public:
  static SnapMessageSystem& Instance() { return *instance_; }

  using Listener = std::function<void(const Json& value)>;
  bool HasListener(const std::string& key) const { return SnapMessageListenerDict.Has(key); }
  /// Does nothing if the key has a listener already.
  void AddListener(const std::string& key, Listener listener) {
    if (!HasListener(key)) SnapMessageListenerDict.Add(key, std::move(listener));
  }
  void InitSystem();

 private:
  void InitSDKListener();
  void OnSnapshotFirestoreSuccess(const std::string& json);
  /// Calls the listeners, and removes the messages that they got.
  void ParseMessage(Json& messages) const;

  OrderedMap<std::string, Listener> SnapMessageListenerDict;
  bool hasRegister = false;
  int lastSnapshot_ = 0;
  /// The document that was written last, without its time. Needed to ignore it when the cloud sends it back.
  std::optional<Json> written_;

  static inline RunState<SnapMessageSystem> instance_;
};

}  // namespace tansy
