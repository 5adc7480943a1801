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

/// Records events into a queue that outlives the run, and can turn a batch of them into
/// one signed message. Whoever sends such messages stands elsewhere. Acts where a scene
/// holds it. None of this game's does.
class TamsinTracker : public Component {
 public:
  using Values = std::vector<std::optional<std::string>>;

  /// Off: nothing is recorded.
  bool isOn = true;
  std::string appId;
  /// Part of what the message's signature is made of.
  std::string signKey;
  /// Keeps the device's id from being read in passing; it is no secret.
  std::string cacheInfoCipherKey = "RubLome";
  // Below the folder that the game may write to.
  std::string cacheInfoFile = "/wtobqb.vcp";
  std::string cacheFile = "/iitit.bin";
  // For a sender: the longest batch, the pauses after a batch and after a failure.
  int32_t maxBatch = 20;
  float sendInterval = 0.2f;
  float retryDelay = 5;
  /// Seconds between two savings of a queue that changes.
  float saveInterval = 10;
  /// Whether the same event counts once only within a second.
  bool checkUnique = true;
  /// The oldest events give way to new ones beyond this many.
  int32_t maxQueue = 2000;

  /// The scene's tracker; none where there is none.
  static Ref<TamsinTracker> Instance();

  /// Events last for longer than the run unless `persist` is off.
  void Track(const std::string& action, int32_t level, const Values& v = {}) {
    Track(action, level, true, v);
  }
  void Track(const std::string& action, int32_t level, bool persist, const Values& v);
  void TrackInstall();
  void TrackDeviceInfo();
  void UpdateUser(const std::string& facebookId) { _facebookId = facebookId; }
  /// For the events from now on.
  void UpdateConfVersion(int32_t version) { _confVersion = version; }

  const std::vector<TrackItem>& Queue() const { return _queue; }
  /// Missing for an empty list.
  CustomJSONObject BuildTrackMessage(const std::vector<TrackItem>& items);
  /// Both empty for an empty list.
  void BuildMessage(const std::vector<TrackItem>& items, std::string& message, std::string& sign);
  /// Stays the same on this device.
  const DeviceID& TrackId();
  static std::string GetClientType() { return "Android"; }
  /// Hexadecimal numbers of formats, ascending; "1-5" are five in a row from 1 on.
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
  /// Whether the file lacks something that shall last.
  bool _dirty = false;
  double _lastSave = 0;
  /// The second that the keys belong to.
  int32_t _cacheTime = 0;
  std::set<std::string> _cacheCheckUniqueKeys;
};

}  // namespace tansy
