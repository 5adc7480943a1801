#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Receives the messages that the server writes to the player's document "messages". Each message has a key
/// and is passed to the listener of that key, and then removed from the document. Started after each
/// connection to an account.
class SnapMessageSystem {
 public:
  static SnapMessageSystem& Instance() { return *instance_; }

  using Listener = std::function<void(const Json& value)>;
  bool HasListener(const std::string& key) const { return SnapMessageListenerDict.Has(key); }
  /// Adds a listener for a key. Does nothing if the key already has one.
  void AddListener(const std::string& key, Listener listener) {
    if (!HasListener(key)) SnapMessageListenerDict.Add(key, std::move(listener));
  }
  void InitSystem();

 private:
  void InitSDKListener();
  void OnSnapshotFirestoreSuccess(const std::string& json);
  /// Passes the messages to their listeners, and removes those that had a listener.
  void ParseMessage(Json& messages) const;

  OrderedMap<std::string, Listener> SnapMessageListenerDict;
  bool hasRegister = false;
  int lastSnapshot_ = 0;
  /// The last document that was written to the cloud, without the member that contains the time of writing.
  /// When the cloud sends the same document back, it is ignored.
  std::optional<Json> lastWritten_;

  static inline RunState<SnapMessageSystem> instance_;
};

}  // namespace tansy
