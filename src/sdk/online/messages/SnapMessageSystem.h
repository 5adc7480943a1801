#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Hands the messages that the server writes into the player's document "messages" to whoever
/// listens, by their keys, and takes them out of the document. Watches from every connection of the
/// account on.
class SnapMessageSystem {
 public:
  static SnapMessageSystem& Instance() { return *instance_; }

  using Listener = std::function<void(const Json& value)>;
  bool HasListener(const std::string& key) const { return SnapMessageListenerDict.Has(key); }
  /// The first listener of a key stays.
  void AddListener(const std::string& key, Listener listener) {
    if (!HasListener(key)) SnapMessageListenerDict.Add(key, std::move(listener));
  }
  void InitSystem();

 private:
  void InitSDKListener();
  void OnSnapshotFirestoreSuccess(const std::string& json);
  /// Takes out what has been handed over.
  void ParseMessage(Json& messages) const;

  OrderedMap<std::string, Listener> SnapMessageListenerDict;
  bool hasRegister = false;
  int lastSnapshot_ = 0;
  /// What this wrote last, without its time. The cloud sends it back.
  std::optional<Json> written_;

  static inline RunState<SnapMessageSystem> instance_;
};

}  // namespace tansy
