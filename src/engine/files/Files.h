#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// Whether a write waits until its bytes have reached the disk, which takes as long as
/// a frame or two. One that doesn't is safe from a crash of the game, not from one of
/// the machine.
enum class DiskWait { Yes, No };

/// Whole files and folders, by full path. What fails says so in the result:
/// nothing is raised or logged here.
class Files {
 public:
  /// Whether a file is there; a folder is none.
  static bool Exists(const std::string& path);
  static bool FolderExists(const std::string& path);
  /// Whether anything has this name, be it a link that leads nowhere.
  static bool IsTaken(const std::string& path);

  /// Bytes in the largest file that is read.
  static constexpr size_t LargestFile = size_t{16} << 20;
  /// Empty if the file is missing, too large or can't be read, and for anything but a regular file.
  static std::optional<std::string> Read(const std::string& path);
  /// Its first bytes; fewer, or none, when it has no more.
  static std::string ReadStart(const std::string& path, size_t count);
  /// Replaces the file whole: the bytes go to "..._temp" beside it, reach the
  /// disk and take its name. Whatever happens meanwhile, the file holds all of the
  /// old bytes or all of the new ones. Its folder has to exist.
  static bool Write(const std::string& path, std::string_view bytes, DiskWait wait = DiskWait::Yes);

  /// With all folders above it. True also when it is there already.
  static bool MakeFolder(const std::string& path);
  /// The folder that the file or folder lies in.
  static std::string FolderOf(const std::string& path);

  /// Replaces a file that has the new name already.
  static bool Rename(const std::string& from, const std::string& to);
  /// A file, or a folder with all it holds. False when nothing was there.
  static bool Delete(const std::string& path);
  /// Renames what cannot be understood to a name of its own beside it, so that
  /// nothing overwrites it. Gives the new path, or none when that failed.
  static std::optional<std::string> SetAside(const std::string& path);

  /// The files below the folder at every depth whose last name fits the pattern,
  /// as paths from the folder on, sorted.
  static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*");
  /// "*" stands for any characters, "?" for one. Letter case counts.
  static bool Matches(std::string_view name, std::string_view pattern);

  /// The path of a file that a name from outside asks for: an address, a text of
  /// the server. None when the name or a link would lead out of the folder, or when it names no file.
  static std::optional<std::string> Inside(const std::string& folder, std::string_view name);
  /// Whether the path still lies below the folder once all links are followed.
  static bool Contains(const std::string& folder, const std::string& path);
  /// The full path with all links followed, as far as it exists; empty if they lead in a circle.
  static std::string RealPath(const std::string& path);
};

}  // namespace tansy
