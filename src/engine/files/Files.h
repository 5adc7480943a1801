#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// Whether a write waits until its bytes have reached the disk, which takes one or two frames. A write that
/// doesn't wait survives a crash of the game, but possibly not a crash of the machine.
enum class DiskWait { Yes, No };

/// Functions for whole files and folders, given by their full paths. They report a failure only by their
/// result: nothing is thrown or logged.
class Files {
 public:
  /// Whether a regular file exists; false for a folder.
  static bool Exists(const std::string& path);
  static bool FolderExists(const std::string& path);
  /// Whether anything exists at this path: a file, a folder, or a link, even a broken one. Also true if the
  /// system can't tell, for example after an error of the disk.
  static bool IsTaken(const std::string& path);

  /// Size in bytes up to which `Read` accepts files, unless the caller passes another limit.
  static constexpr size_t LargestFile = size_t{16} << 20;
  /// Returns the whole content; nullopt if the file is missing, larger than `largest` bytes, unreadable or
  /// not a regular file.
  static std::optional<std::string> Read(const std::string& path, size_t largest = LargestFile);
  /// Returns the first `count` bytes; fewer if the file is shorter or can't be read.
  static std::string ReadStart(const std::string& path, size_t count);
  /// Replaces the whole file. Its folder must exist. Writes the bytes to a temporary file beside it, and then
  /// renames the temporary file. So the file always holds either all old or all new bytes.
  static bool Write(const std::string& path, std::string_view bytes, DiskWait wait = DiskWait::Yes);

  /// Creates the folder and all folders above it. Returns true if the folder exists afterwards.
  static bool MakeFolder(const std::string& path);
  /// Returns the path of the folder that contains `path`, or "." if `path` is only a name.
  static std::string FolderOf(const std::string& path);

  /// Renames or moves a file. An existing file at `to` is replaced.
  static bool Rename(const std::string& from, const std::string& to);
  /// Deletes a file, or a folder with its content. Returns false if there was nothing to delete, or if part
  /// of it could not be deleted.
  static bool Delete(const std::string& path);
  /// Returns a free name beside a file for keeping its unreadable content.
  static std::string NameAside(const std::string& path);
  /// Renames an unreadable file or folder to a free name beside it, so that it is not overwritten. Returns
  /// the new path; empty if renaming failed.
  static std::optional<std::string> SetAside(const std::string& path);

  /// Returns the files in the folder and all its subfolders whose name matches the pattern: sorted paths,
  /// relative to the folder.
  static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*");
  /// Whether the name matches the pattern. "*" matches any characters, "?" exactly one. Case-sensitive.
  static bool Matches(std::string_view name, std::string_view pattern);

  /// Returns the path of the file `name` in the folder. Safe for names from outside the game, such as from a
  /// URL or the server: returns nullopt if the name or a link would lead out of the folder, or if it can't be
  /// the name of a file.
  static std::optional<std::string> PathInside(const std::string& folder, std::string_view name);
  /// Whether `path` lies below the folder after all links are followed.
  static bool Contains(const std::string& folder, const std::string& path);
  /// Returns the full path with all links followed. Parts that don't exist stay as they are. Empty if links
  /// lead in a circle.
  static std::string RealPath(const std::string& path);
};

}  // namespace tansy
