#include "device/DeviceFile.h"

#include <map>

#include "base/Log.h"
#include "base/RunState.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

namespace {

/// The new contents of the files that couldn't be written yet, by path.
RunState<std::map<std::string, std::string>> Waiting;

}  // namespace

Json DeviceFile::Read(const std::string& path) {
  const std::optional<std::string> text = Files::Read(path);
  // An intact file that belongs to another user, for example, must not be set aside.
  if (!text && Files::IsTaken(path)) Folders::RefuseToStart(path, "the file can't be read");
  return Json::Parse(text.value_or("{}"));
}

void DeviceFile::Write(const std::string& path, const Json& json) {
  Waiting->insert_or_assign(path, json.IndentedText());
  WriteWaiting();
  if (Waiting->contains(path)) Log::Error("[Device] " + path + " can't be written yet.");
}

bool DeviceFile::IsAnyWaiting() { return !Waiting->empty(); }

void DeviceFile::WriteWaiting() {
  std::erase_if(*Waiting, [](const auto& file) { return Files::Write(file.first, file.second); });
}

}  // namespace tansy
