/*
 * Answers questions about the machine from Linux system files, `uname`, SDL and the file system.
 * Most functions query the system anew on each call and fall back to a substitute value when a
 * source gives nothing. Only the device id is stored, so it stays the same between calls.
 */
#include "engine/core/Hardware.h"

#include <SDL.h>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <sys/utsname.h>
#include <unistd.h>

#include "base/Bytes.h"
#include "engine/files/Folders.h"
#include "engine/files/Prefs.h"

namespace tansy {

namespace {

constexpr std::string_view IdKey = "DeviceUniqueId";

std::string FirstLineOf(const char* path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);
  return line;
}

utsname Kernel() {
  utsname names{};
  uname(&names);
  return names;
}

}  // namespace

std::string Hardware::Model() {
  // The line is empty if the file cannot be read. The processor architecture, such as "x86_64",
  // then stands in.
  const std::string product = FirstLineOf("/sys/devices/virtual/dmi/id/product_name");
  return product.empty() ? Kernel().machine : product;
}

std::string Hardware::OperatingSystem() {
  std::ifstream file("/etc/os-release");
  constexpr std::string_view Name = "PRETTY_NAME=\"";
  for (std::string line; std::getline(file, line);)
    if (line.starts_with(Name) && line.ends_with('"'))
      return line.substr(Name.size(), line.size() - Name.size() - 1);
  return std::string(Kernel().sysname) + " " + Kernel().release;
}

// `atoi` stops at the first character that is not a digit, so "6.1.0-18-amd64" gives 6.
int Hardware::SystemVersion() { return std::atoi(Kernel().release); }

std::string Hardware::UniqueId() {
  std::string id = Prefs::GetText(IdKey);
  if (!id.empty()) return id;
  // The device id is not drawn from `Random`, whose sequence must not depend on whether the id is requested.
  std::random_device random;
  std::string bytes;
  // Each draw contributes only its lowest 8 bits.
  for (int i = 0; i < 16; ++i) bytes += static_cast<char>(random());
  id = ToHex(bytes);
  Prefs::SetText(IdKey, id);
  return id;
}

int Hardware::MemoryMegabytes() { return SDL_GetSystemRAM(); }

int64_t Hardware::UsedMemoryBytes() {
  std::ifstream file("/proc/self/statm");
  int64_t all = 0, resident = 0;
  file >> all >> resident;
  // The kernel counts in pages here, hence the factor. If reading fails, the result is 0.
  return resident * sysconf(_SC_PAGESIZE);
}

int64_t Hardware::FreeDiskBytes() {
  std::error_code error;
  const std::filesystem::space_info space = std::filesystem::space(Folders::Persistent(), error);
  return error ? 0 : static_cast<int64_t>(space.available);
}

int Hardware::BatteryPercent() {
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  return percent < 0 ? 100 : percent;
}

// False for a full battery on mains power, which SDL reports as a separate state.
bool Hardware::IsCharging() { return SDL_GetPowerInfo(nullptr, nullptr) == SDL_POWERSTATE_CHARGING; }

}  // namespace tansy
