#include "engine/files/Prefs.h"

#include <utility>

#include "base/Json.h"
#include "base/Log.h"
#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

namespace {

class PrefsFile {
 public:
  PrefsFile() : path_(Folders::OwnFile("preferences.json")) {
    Load();
    Engine::WriteDown().Add([] { Shared->WriteDown(); });
  }

  const Json* Find(std::string_view key) const { return values_.Find(key); }
  void Set(std::string_view key, Json value) {
    if (const Json* present = Find(key); present && *present == value) return;
    values_.Set(key, std::move(value));
    changed_ = true;
  }
  void Delete(std::string_view key) { changed_ |= values_.Remove(key); }
  void DeleteAll() {
    changed_ |= values_.Count() > 0;
    values_ = Json::Object();
  }
  void Write(DiskWait wait) {
    changed_ = false;
    const bool isWritten = Files::Write(path_, values_.IndentedText() + "\n", wait);
    isOnDisk_ = isWritten && wait == DiskWait::Yes;
    // While the disk is full, only the first failed write is logged, however often the settings change.
    if (!isWritten && !std::exchange(isFailing_, true)) Log::Error("[Prefs] could not write " + path_);
    if (isWritten) isFailing_ = false;
  }
  void Flush() {
    if (changed_ || !isOnDisk_) Write(DiskWait::Yes);
  }

  static RunState<PrefsFile> Shared;

 private:
  void Load() {
    const std::optional<std::string> text = Files::Read(path_);
    if (!text && !Files::IsTaken(path_)) return;
    // A file that can't be read may be intact, unless it is too large.
    if (!text && Files::ReadStart(path_, Files::LargestFile + 1).size() <= Files::LargestFile)
      Folders::RefuseToStart(path_, "the file can't be read");
    std::string problem = text ? "it is no JSON object" : "it is too large";
    try {
      if (text) values_ = Json::Parse(*text);
      if (text && values_.IsObject()) return;
    } catch (const JsonError& error) {
      problem = error.Message();
    }
    values_ = Json::Object();
    Folders::SetAside(path_, problem);
  }

  /// Writes the settings if one has changed. Called at the end of each frame, and when the game is paused or
  /// quits. After a failed write, the next attempt comes with the next change, or when the game is paused or
  /// quits.
  void WriteDown() {
    if (Engine::IsPaused() || Engine::IsQuitting())
      Flush();
    else if (changed_)
      Write(DiskWait::No);
  }

  std::string path_;
  Json values_ = Json::Object();
  /// Whether a value has changed since the last attempt to write.
  bool changed_ = false;
  bool isOnDisk_ = true;
  bool isFailing_ = false;
};

RunState<PrefsFile> PrefsFile::Shared;

}  // namespace

int32_t Prefs::GetInt(std::string_view key, int32_t fallback) {
  const Json* value = PrefsFile::Shared->Find(key);
  return value && value->IsWhole() && std::in_range<int32_t>(value->ToLong()) ? value->ToInt() : fallback;
}
float Prefs::GetFloat(std::string_view key, float fallback) {
  const Json* value = PrefsFile::Shared->Find(key);
  return value && value->IsNumber() && !value->IsWhole() ? static_cast<float>(value->ToDouble()) : fallback;
}
std::string Prefs::GetText(std::string_view key, std::string_view fallback) {
  const Json* value = PrefsFile::Shared->Find(key);
  return value && value->IsText() ? value->ToText() : std::string(fallback);
}

void Prefs::SetInt(std::string_view key, int32_t value) { PrefsFile::Shared->Set(key, value); }
void Prefs::SetFloat(std::string_view key, float value) { PrefsFile::Shared->Set(key, value); }
void Prefs::SetText(std::string_view key, std::string_view value) { PrefsFile::Shared->Set(key, value); }

bool Prefs::Has(std::string_view key) { return PrefsFile::Shared->Find(key) != nullptr; }
void Prefs::Delete(std::string_view key) { PrefsFile::Shared->Delete(key); }
void Prefs::DeleteAll() { PrefsFile::Shared->DeleteAll(); }
void Prefs::Flush() { PrefsFile::Shared->Flush(); }

}  // namespace tansy
