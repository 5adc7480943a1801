#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "toolkit/components/DeviceID.h"
#include "toolkit/components/TrackItem.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// Records events in a queue that is stored in a file, and can combine events into a signed message. Sending
/// the message is left to other code. Unused by this game.
class TamsinTracker : public Component {
 public:
  using Values = std::vector<std::optional<std::string>>;

  /// If false, no events are recorded.
  bool isOn = true;
  std::string appId;
  /// The secret text that is appended to the message before its signature is computed.
  std::string signKey;
  /// The key that encrypts `cacheInfoFile`. It is not secret: it only keeps the device's id from being
  /// readable directly in the file.
  std::string cacheInfoCipherKey = "RubLome";
  /// The file that contains the device's id. Its path is relative to the folder that the game may write to.
  std::string cacheInfoFile = "/wtobqb.vcp";
  /// The file in which the queue of events is saved. Its path is relative to the folder that the game may
  /// write to.
  std::string cacheFile = "/iitit.bin";
  /// The most events in a message. Used by the code that sends the messages.
  int32_t maxBatch = 20;
  /// Seconds between two messages. Used by the code that sends the messages.
  float sendInterval = 0.2f;
  /// Seconds between a failed attempt to send a message and the next one. Used by the code that sends the
  /// messages.
  float retryDelay = 5;
  /// Seconds between two regular saves of the queue of events. A save is skipped if nothing has changed.
  float saveInterval = 10;
  /// Whether an event is ignored if an equal one was recorded in the same second.
  bool checkUnique = true;

  /// Returns the tracker of the scene; null if there is none.
  static Ref<TamsinTracker> Instance();

  /// Records an event with the player's level and any further values. If `persist` is false, the event is not
  /// saved in `cacheFile`, so it is lost when the game quits.
  void Track(const std::string& action, int32_t level, const Values& v = {}) {
    Track(action, level, true, v);
  }
  void Track(const std::string& action, int32_t level, bool persist, const Values& v);
  void TrackInstall();
  void TrackDeviceInfo();
  void UpdateUser(const std::string& facebookId) { _facebookId = facebookId; }
  /// Sets the version of the game's configuration. It is recorded with all later events.
  void UpdateConfVersion(int32_t version) { _confVersion = version; }

  const std::vector<TrackItem>& Queue() const { return _queue; }
  /// Combines events into a message. Returns a missing value (JSON null) if `items` is empty.
  CustomJSONObject BuildTrackMessage(const std::vector<TrackItem>& items);
  /// Combines events into the text of a message, and computes its signature. Both are empty if `items` is
  /// empty.
  void BuildMessage(const std::vector<TrackItem>& items, std::string& message, std::string& sign);
  /// Returns the id of this device. It is saved in `cacheInfoFile`, so that it stays the same.
  const DeviceID& TrackId();
  static std::string GetClientType() { return "Android"; }
  /// Formats ascending numbers in hexadecimal. Consecutive numbers are written as the first number and their
  /// count: 4, 5, 6 and 9 give "4-3|9".
  static std::string FormatRuns(std::span<const int> formats);

  void LoadQueue();
  void SaveQueue();
  void InitInfo();
  void SaveInfo();

  void OnCreate() override { LoadQueue(); }
  void OnFrame() override;
  void OnAppPause(bool paused) override;
  void OnAppQuit() override { SaveQueue(); }

  HAS_MEMBERS(TamsinTracker)

 private:
  TrackItem BuildTrackItem(const std::string& action, int32_t level, bool persist, const Values& v) const;

  std::string _facebookId;
  int32_t _confVersion = 0;
  std::optional<DeviceID> _deviceID;
  bool _init = false;
  std::vector<TrackItem> _queue;
  bool _loaded = false;
  /// Whether the queue has changed since it was saved.
  bool _dirty = false;
  double _lastSave = 0;
  /// The time to which `_cacheCheckUniqueKeys` belongs, in whole seconds since 1970.
  int32_t _cacheTime = 0;
  /// The keys of the events that were recorded in the second `_cacheTime`, to recognise repeated events.
  std::set<std::string> _cacheCheckUniqueKeys;
};

}  // namespace tansy
