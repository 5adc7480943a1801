/*
 * Keeps a queue of events and turns events into a JSON message with an MD5 signature. `Track` adds
 * to the queue, which `LoadQueue` must have read from its file first; `OnFrame` saves it at
 * intervals, and a pause or the end of the game saves it at once. The device's id takes a separate
 * path: `TrackId` reads it from an encrypted file when it is first needed, or asks the device and
 * saves the answer.
 */
#include "toolkit/components/TamsinTracker.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "base/Utf.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/core/Hardware.h"
#include "engine/files/Folders.h"
#include "toolkit/components/NativeUtil.h"
#include "toolkit/crypto/Crypter.h"
#include "toolkit/crypto/ZellSecurity.h"
#include "toolkit/json/CustomJSON.h"
#include "toolkit/utils/FileUtil.h"
#include "toolkit/utils/SingleObject.h"
#include "toolkit/utils/StringUtil.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

COMPONENT(TamsinTracker)
MEMBERS_OF(TamsinTracker, isOn, appId, signKey, cacheInfoCipherKey, cacheInfoFile, cacheFile, maxBatch,
           sendInterval, retryDelay, saveInterval, checkUnique)

Ref<TamsinTracker> TamsinTracker::Instance() { return SingleObject::Get<TamsinTracker>(); }

// --- Recording ----------------------------------------------------------------------

TrackItem TamsinTracker::BuildTrackItem(const std::string& action, int32_t level, bool persist,
                                        const Values& v) const {
  return {.time = static_cast<int32_t>(TimeUtil::GetUTCTimestamp()),
          .action = action,
          .v = v,
          .level = level,
          .confVersion = _confVersion,
          .appVersion = App::Version(),
          .persist = persist};
}

void TamsinTracker::Track(const std::string& action, int32_t level, bool persist, const Values& v) {
  if (!isOn) return;
  // The queue must be loaded before an event is added, because loading replaces the whole
  // `_queue`.
  LoadQueue();
  TrackItem item = BuildTrackItem(action, level, persist, v);
  if (checkUnique) {
    // Only events of the same second are compared, so the keys of an earlier second can be
    // dropped, which keeps the set small.
    if (item.time != _cacheTime) _cacheCheckUniqueKeys.clear();
    _cacheTime = item.time;
    // `insert` reports false if the key is already in the set; the event is then a repetition and
    // is dropped.
    if (!_cacheCheckUniqueKeys.insert(item.GetUniqueKey()).second) return;
  }
  // An event that isn't saved doesn't change the file's content, so it causes no save by itself.
  _dirty |= persist;
  _queue.push_back(std::move(item));
}

void TamsinTracker::TrackInstall() {
  const int offset = Clock::Now().OffsetMinutes();
  // The sign is written separately, because it would be lost if the hours are 0: an offset of -30
  // minutes gives "-00:30:00", and 330 minutes give "05:30:00".
  const std::string zone =
      Format("{0}{1:00}:{2:00}:00", offset < 0 ? "-" : "", std::abs(offset) / 60, std::abs(offset) % 60);
  Track("install", 0,
        {Hardware::Model(), Hardware::OperatingSystem(), Format("{0}", static_cast<int>(TrackId().type)),
         zone});
}

void TamsinTracker::TrackDeviceInfo() {
  Track("device_info", 0,
        {Hardware::Model(), Hardware::OperatingSystem(), Format("{0}", Hardware::MemoryMegabytes()),
         Hardware::GraphicsName(), Format("{0}", Hardware::GraphicsMegabytes()),
         Hardware::GraphicsInterface(), FormatRuns(Hardware::TextureFormats()),
         Format("{0}|{1}", Hardware::LargestTexture(), Hardware::ShaderLevel())});
}

// The outer loop handles one run at a time, and the inner loop moves `next` to the first number
// that doesn't continue it. The counts are hexadecimal, too: the 16 numbers from 52 to 67 give
// "34-10". An empty list gives an empty text.
std::string TamsinTracker::FormatRuns(std::span<const int> formats) {
  std::string text;
  for (size_t first = 0, next; first < formats.size(); first = next) {
    for (next = first + 1; next < formats.size() && formats[next] == formats[next - 1] + 1;) ++next;
    if (first > 0) text += "|";
    text += Format("{0:x}", formats[first]);
    if (next - first > 1) text += Format("-{0:x}", next - first);
  }
  return ToUpper(text);
}

// --- The message ----------------------------------------------------------------------

CustomJSONObject TamsinTracker::BuildTrackMessage(const std::vector<TrackItem>& items) {
  // The calls of `front` below need at least one event.
  if (items.empty()) return nullptr;
  CustomJSONObject events = CustomJSONObject::CreateList();
  for (const TrackItem& item : items) {
    CustomJSONObject event = CustomJSONObject::CreateDict();
    event.Set("action", item.action);
    event.Set("level", item.level);
    event.Set("time", Format("{0}", item.time));
    // Missing and empty values are left out, but the others keep their numbers: "a", nothing and
    // "c" become "v1" and "v3".
    for (size_t i = 0; i < item.v.size(); ++i)
      if (item.v[i] && !item.v[i]->empty()) event.Set(Format("v{0}", i + 1), *item.v[i]);
    events.Add(event);
  }
  CustomJSONObject message = CustomJSONObject::CreateDict();
  message.Set("app", appId);
  message.Set("client", GetClientType());
  // `TrackId` may read the id's file or write it, so building the first message can access files.
  message.Set("uid", TrackId().id);
  message.Set("confVersion", items.front().confVersion);
  message.Set("ver", items.front().appVersion);
  message.Set("fbid", _facebookId);
  message.Set("events", events);
  return message;
}

void TamsinTracker::BuildMessage(const std::vector<TrackItem>& items, std::string& message,
                                 std::string& sign) {
  const CustomJSONObject document = BuildTrackMessage(items);
  message = document ? CustomJSON::Serialize(document, true) : "";
  // The signature covers exactly the characters of `message` followed by `signKey`. If the text is
  // changed or serialized anew afterwards, the signature may no longer match.
  sign = document ? ZellSecurity::Md5Sum(message + signKey) : "";
}

// --- The device's id --------------------------------------------------------------------

const DeviceID& TamsinTracker::TrackId() {
  if (!_deviceID) InitInfo();
  if (!_deviceID) {
    // Reached if the file held no usable id. The id is saved at once, so that the next start finds
    // it.
    _deviceID = NativeUtil::GetDeviceIdentifier();
    SaveInfo();
  }
  return *_deviceID;
}

void TamsinTracker::InitInfo() {
  if (_init) return;
  // Set before reading, so a missing or unreadable file is tried only once.
  _init = true;
  const std::optional<std::string> bytes = FileUtil::SafeReadAllBytes(Folders::Persistent() + cacheInfoFile);
  // A missing or empty file and a failed decryption all lead to nullopt, which is parsed as an
  // empty text below.
  const std::optional<std::string> text =
      bytes && !bytes->empty() ? Crypter::Decrypt(*bytes, cacheInfoCipherKey) : std::nullopt;
  const CustomJSONObject document = StringUtil::DeserializeFromStringToZellJson(text.value_or(""));
  const CustomJSONObject device = document.isDict() ? document["deviceID"] : nullptr;
  if (!device.isDict() || !device["type"] || !device["id"]) return;
  try {
    const DeviceID known{static_cast<DeviceIDType>(device.GetInt("type")), device.GetString("id")};
    // An empty id counts as none, so `TrackId` asks the device again.
    if (!known.id.empty()) _deviceID = known;
  } catch (const Error&) {
    // If the type of the saved device id is not a number, the saved id is ignored.
  }
}

void TamsinTracker::SaveInfo() {
  CustomJSONObject document = CustomJSONObject::CreateDict();
  if (_deviceID) {
    CustomJSONObject device = CustomJSONObject::CreateDict();
    device.Set("type", static_cast<int32_t>(_deviceID->type));
    device.Set("id", _deviceID->id);
    document.Set("deviceID", device);
  }
  FileUtil::SafeWriteAllBytes(Folders::Persistent() + cacheInfoFile,
                              Crypter::Encrypt(CustomJSON::Serialize(document, true), cacheInfoCipherKey));
}

// --- The queue's file ----------------------------------------------------------------------

void TamsinTracker::LoadQueue() {
  // Loading a second time would discard the events recorded since the last save.
  if (_loaded) return;
  _loaded = true;
  _dirty = false;
  _queue = FileUtil::SafeBinartFormatterReadList<TrackItem>(Folders::Persistent() + cacheFile);
}

void TamsinTracker::SaveQueue() {
  // Without this check, a save before the first load would overwrite the stored events with an
  // empty queue.
  if (!_loaded) return;
  // Only the copy is filtered. Events with `persist` false stay in `_queue` until the game ends or
  // other code uses them.
  std::vector<TrackItem> lasting;
  std::copy_if(_queue.begin(), _queue.end(), std::back_inserter(lasting),
               [](const TrackItem& item) { return item.persist; });
  // If the file can't be written, `_dirty` stays true, and the next attempt follows after `saveInterval`
  // seconds.
  if (FileUtil::SafeBinaryFormatterWrite(Folders::Persistent() + cacheFile, lasting)) _dirty = false;
  // `_lastSave` is 0 until the first save, so the first event that must be kept is saved in the
  // next `OnFrame`.
  _lastSave = TimeUtil::GetUTCTimestamp();
}

void TamsinTracker::OnFrame() {
  // The absolute difference is used, because the difference is negative if the device's clock was set back.
  if (_dirty && std::abs(TimeUtil::GetUTCTimestamp() - _lastSave) > saveInterval) SaveQueue();
}

void TamsinTracker::OnAppPause(bool paused) {
  // Doesn't wait for `saveInterval`, because Android may end a paused app without further notice.
  if (paused) SaveQueue();
}

}  // namespace tansy
