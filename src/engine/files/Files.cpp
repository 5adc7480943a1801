#include "engine/files/Files.h"

#include <algorithm>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

#include "base/Utf.h"

namespace tansy {

namespace {

namespace fs = std::filesystem;

/// Writes a new file. Deletes a file of the same name first: writing into a link would change another file.
bool WriteBytes(const std::string& path, std::string_view bytes, DiskWait wait) {
  unlink(path.c_str());
  const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_NOFOLLOW | O_CLOEXEC, 0600);
  if (file < 0) return false;
  bool good = true;
  while (good && !bytes.empty()) {
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written >= 0)
      bytes.remove_prefix(static_cast<size_t>(written));
    else
      good = errno == EINTR;
  }
  good = good && (wait == DiskWait::No || fsync(file) == 0);
  return close(file) == 0 && good;
}

/// Reads up to `most` bytes. Only opens regular files: a device may react to being opened.
std::optional<std::string> ReadBytes(const std::string& path, size_t most) {
  if (!Files::Exists(path)) return {};
  // Opens the file without waiting: after the check above, a named pipe may have taken its place, and opening
  // that would block the game.
  const int file = open(path.c_str(), O_RDONLY | O_NONBLOCK | O_NOCTTY | O_CLOEXEC);
  if (file < 0) return {};
  struct stat about {};
  fstat(file, &about);
  std::string bytes;
  // Files that the operating system generates may hold more bytes than their size says. So ask for one byte
  // more, and read until the file ends.
  size_t wanted = static_cast<size_t>(about.st_size) + 1;
  ssize_t count = 1;
  for (; count > 0 && bytes.size() < most; wanted = 65536) {
    const size_t had = bytes.size();
    bytes.resize(std::min(had + wanted, most));
    count = read(file, bytes.data() + had, bytes.size() - had);
    bytes.resize(had + static_cast<size_t>(std::max<ssize_t>(count, 0)));
  }
  close(file);
  if (count < 0) return {};
  return bytes;
}

/// Writes the folder itself to the disk. Until then, a crash of the machine can undo a rename in it.
void SyncFolder(const std::string& path) {
  const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return;
  fsync(folder);
  close(folder);
}

}  // namespace

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

bool Files::IsTaken(const std::string& path) {
  std::error_code error;
  return fs::symlink_status(path, error).type() != fs::file_type::not_found;
}

bool Files::FolderExists(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}

std::optional<std::string> Files::Read(const std::string& path, size_t largest) {
  std::error_code error;
  if (fs::file_size(path, error) > largest || error) return {};
  std::optional<std::string> bytes = ReadBytes(path, largest + 1);
  if (bytes && bytes->size() > largest) return {};
  return bytes;
}

std::string Files::ReadStart(const std::string& path, size_t count) {
  return ReadBytes(path, count).value_or("");
}

bool Files::Write(const std::string& path, std::string_view bytes, DiskWait wait) {
  const std::string temporary = path + "_temp";
  if (WriteBytes(temporary, bytes, wait) && Rename(temporary, path)) {
    if (wait == DiskWait::Yes) SyncFolder(FolderOf(path));
    return true;
  }
  unlink(temporary.c_str());
  return false;
}

bool Files::MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  return FolderExists(path);
}

std::string Files::FolderOf(const std::string& path) {
  const std::string folder = fs::path(path).parent_path().string();
  return folder.empty() ? "." : folder;
}

bool Files::Rename(const std::string& from, const std::string& to) {
  std::error_code error;
  fs::rename(from, to, error);
  return !error;
}

bool Files::Delete(const std::string& path) {
  std::error_code error;
  const uintmax_t deleted = fs::remove_all(path, error);
  return !error && deleted > 0;
}

std::string Files::NameAside(const std::string& path) {
  std::string aside = path + ".unreadable";
  // The limit ends the search if the disk fails and every name seems to be taken.
  for (int i = 2; i < 1000 && IsTaken(aside); ++i) aside = path + ".unreadable-" + std::to_string(i);
  return aside;
}

std::optional<std::string> Files::SetAside(const std::string& path) {
  const std::string aside = NameAside(path);
  if (!Rename(path, aside)) return {};
  return aside;
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view pattern) {
  std::vector<std::string> found;
  const size_t begin = folder.size() + (folder.ends_with('/') ? 0 : 1);
  std::error_code error;
  fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error);
  for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
    std::error_code gone;
    const std::string& path = entry->path().native();
    if (entry->is_regular_file(gone) && Matches(std::string_view(path).substr(path.rfind('/') + 1), pattern))
      found.push_back(path.substr(begin));
  }
  std::sort(found.begin(), found.end());
  return found;
}

bool Files::Matches(std::string_view name, std::string_view pattern) {
  size_t at = 0, inPattern = 0;
  // Where to continue after a mismatch: `star` is the position after the latest "*" that was reached in the
  // pattern, `retry` the position in the name up to which this "*" matches. After each mismatch, the "*"
  // matches one more character.
  size_t star = std::string_view::npos, retry = 0;
  while (at < name.size()) {
    if (inPattern < pattern.size() && pattern[inPattern] == '*') {
      star = ++inPattern;
      retry = at;
    } else if (inPattern < pattern.size() && pattern[inPattern] == '?') {
      ++inPattern;
      NextCharacter(name, at);
    } else if (inPattern < pattern.size() && pattern[inPattern] == name[at]) {
      ++inPattern;
      ++at;
    } else if (star != std::string_view::npos) {
      inPattern = star;
      NextCharacter(name, retry);
      at = retry;
    } else {
      return false;
    }
  }
  return pattern.find_first_not_of('*', inPattern) == std::string_view::npos;
}

std::optional<std::string> Files::PathInside(const std::string& folder, std::string_view name) {
  if (name.find('\0') != std::string_view::npos || name.starts_with('/')) return {};
  std::string path = folder;
  const std::vector<std::string> pieces = Split(name, "/");
  if (pieces.back().empty() || pieces.back() == ".") return {};
  for (const std::string& piece : pieces) {
    if (piece == "..") return {};
    if (!piece.empty() && piece != ".") path += "/" + piece;
  }
  if (!Contains(folder, path)) return {};
  return path;
}

std::string Files::RealPath(const std::string& path) {
  std::error_code error;
  return fs::weakly_canonical(path, error).string();
}

bool Files::Contains(const std::string& folder, const std::string& path) {
  const fs::path outer = RealPath(folder), inner = RealPath(path);
  return !outer.empty() && inner != outer &&
         std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end()).first == outer.end();
}

}  // namespace tansy
