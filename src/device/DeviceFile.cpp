#include "device/DeviceFile.h"

#include "base/Log.h"
#include "engine/files/Files.h"

namespace tansy {

Json DeviceFile::Read(const std::string& path) {
  const std::optional<std::string> text = Files::Read(path);
  if (!text && Files::Exists(path)) throw JsonError("it can't be opened");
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
