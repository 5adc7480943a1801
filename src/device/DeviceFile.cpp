#include "device/DeviceFile.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "engine/files/Files.h"

namespace tansy {

Json DeviceFile::Read(const std::string& path) {
  const std::optional<std::string> text = Files::Read(path);
  if (!text && Files::Exists(path)) {
    // An intact file that belongs to another user, for example, must not be set aside.
    if (Files::ReadStart(path, 1).empty()) throw UsageError("Your progress in " + path + " can't be opened.");
    throw JsonError("it is too large");
  }
  return Json::Parse(text.value_or("{}"));
}

void DeviceFile::SetAside(const std::string& path, const std::string& reason) {
  Log::Error("[Device] " + path + ": " + reason);
  Files::SetAside(path);
}

void DeviceFile::Write(const std::string& path, const Json& json) {
  if (!Files::Write(path, json.IndentedText()))
    Log::Error("[Device] " + path + " can't be written: the next start won't know it.");
}

}  // namespace tansy
