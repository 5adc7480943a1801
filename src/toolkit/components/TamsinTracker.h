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

/// Records events in a queue that is stored between runs, and can combine some of them
/// into a signed message. Sending the message is left to other code. Unused by this game.
class TamsinTracker : public Component {
 public:
  using Values = std::vector<std::optional<std::string>>;

  /// If false, no events are recorded.
  bool isOn = true;
  std::string appId;
  /// Appended to the message before its signature is computed.
  std::string signKey;
  /// Encrypts the file with the device's id. It is not secret; it only keeps
  /// the id from being read by chance.
  std::string cacheInfoCipherKey = "RubLome";
  // Paths below the folder that the game may write to.
  std::string cacheInfoFile = "/wtobqb.vcp";
  std::string cacheFile = "/iitit.bin";
  // For the code that sends the messages: the most events in a message, and the
  // seconds to wait after a message and after a failure.
  int32_t maxBatch = 20;
  float sendInterval = 0.2f;
  float retryDelay = 5;
  /// Seconds between two saves while the queue changes.
  float saveInterval = 10;
  /// Whether repetitions of an event within the same second are ignored.
  bool checkUnique = true;
  /// The most events in the queue. When it is full, the oldest are dropped.
  int32_t maxQueue = 2000;

  /// Returns the tracker of the scene; null if there is none.
  static Ref<TamsinTracker> Instance();

  /// Records an event. It is stored between runs unless `persist` is false.
  void Track(const std::string& action, int32_t level, const Values& v = {}) {
    Track(action, level, true, v);
  }
  void Track(const std::string& action, int32_t level, bool persist, const Values& v);
  void TrackInstall();
  void TrackDeviceInfo();
  void UpdateUser(const std::string& facebookId) { _facebookId = facebookId; }
  /// Sets the version that is recorded with later events.
  void UpdateConfVersion(int32_t version) { _confVersion = version; }

  const std::vector<TrackItem>& Queue() const { return _queue; }
  /// Returns a missing value for an empty list.
  CustomJSONObject BuildTrackMessage(const std::vector<TrackItem>& items);
  /// Both texts are empty if the list is empty.
  void BuildMessage(const std::vector<TrackItem>& items, std::string& message, std::string& sign);
  /// Returns the id of this device, which never changes.
  const DeviceID& TrackId();
  static std::string GetClientType() { return "Android"; }
  /// Formats ascending numbers in hexadecimal. "1-5" stands for five consecutive numbers from 1 on.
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
  /// Whether there are events to store that the file lacks.
  bool _dirty = false;
  double _lastSave = 0;
  /// The second in which the keys below were recorded.
  int32_t _cacheTime = 0;
  std::set<std::string> _cacheCheckUniqueKeys;
};

}  // namespace tansy
