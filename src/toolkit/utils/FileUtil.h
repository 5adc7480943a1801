#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "toolkit/utils/ObjectFormat.h"

namespace tansy {

/// Converts texts to bytes and back.
struct TextEncoding {
  std::string (*ToBytes)(std::string_view text);
  std::string (*ToText)(std::string_view bytes);
};

/// Reads and writes whole files by full path. Unless noted, failures are return values. The "Safe" functions
/// write to a temporary file first, whose name ends with "_temp", so that a crash never leaves half a file
/// under the proper name. Unused by this game.
class FileUtil {
 public:
  /// Writes no byte-order mark, and keeps one when reading.
  static const TextEncoding utf8NoBOM;
  static constexpr std::array<std::string_view, 9> SizeSuffixes{"Bytes", "KB", "MB", "GB", "TB",
                                                                "PB",    "EB", "ZB", "YB"};

  static std::optional<std::string> ReadAllBytes(const std::string& path);
  /// Raises an Error if the file does not exist or can't be read.
  static std::string NeedAllBytes(const std::string& path);
  static bool WriteAllBytes(const std::string& path, std::string_view bytes);
  static std::optional<std::string> ReadAllText(const std::string& path,
                                                const TextEncoding& encoding = utf8NoBOM);
  static bool WriteAllText(const std::string& path, std::string_view contents,
                           const TextEncoding& encoding = utf8NoBOM);
  static std::string ByteArrToString(std::string_view content, const TextEncoding& encoding = utf8NoBOM) {
    return encoding.ToText(content);
  }
  static std::string StringToByteArr(std::string_view content, const TextEncoding& encoding = utf8NoBOM) {
    return encoding.ToBytes(content);
  }

  static bool SafeWriteAllText(const std::string& path, std::string_view contents);
  static bool SafeWriteAllBytes(const std::string& path, std::string_view bytes);
  /// Removes a byte-order mark, which also selects the UTF encoding. If the
  /// file can't be read, reads the temporary file instead.
  static std::optional<std::string> SafeReadAllText(const std::string& path);
  static std::optional<std::string> SafeReadAllBytes(const std::string& path);

  // Object files hold a text, a record with MEMBERS, or a list of such records.
  /// Returns nullopt if the file holds anything else.
  template <class T>
  static std::optional<T> ReadObject(const std::string& path) {
    const std::optional<std::string> bytes = ReadAllBytes(path);
    return bytes ? ObjectFormat::Read<T>(*bytes) : std::nullopt;
  }
  template <class T>
  static bool WriteObject(const std::string& path, const T& o) {
    return WriteAllBytes(path, ObjectFormat::Write(o));
  }
  template <class T>
  static bool SafeBinaryFormatterWrite(const std::string& path, const T& contents) {
    return SafeWriteAllBytes(path, ObjectFormat::Write(contents));
  }
  /// Prefers the temporary file: if it can be read, it is the newer one.
  static std::optional<std::string> SafeBinartFormatterReadText(const std::string& path) {
    return ReadNewest<std::string>(path);
  }
  /// Returns an empty list if neither file holds a list.
  template <class T>
  static std::vector<T> SafeBinartFormatterReadList(const std::string& path) {
    return ReadNewest<std::vector<T>>(path).value_or(std::vector<T>());
  }

  /// Copies a folder with everything in it. `sync` deletes whatever the source
  /// does not have. `skipMetaFile` does not copy ".meta" files, and does not
  /// delete those of copied files. Errors of the file system reach the caller.
  static void CopyDirectory(const std::string& sourcePath, const std::string& destinationPath,
                            std::string_view fileFilter, bool skipMetaFile, bool sync);
  /// Renames a file or folder within its own folder. Returns false if the new name is taken.
  static bool RenameFile(const std::string& path, const std::string& newName);
  /// Returns false if one of the files is missing. Raises an Error if one exists but can't be read.
  static bool FileEquals(const std::string& file1, const std::string& file2);
  /// Returns text like "1.5 KB".
  static std::string SizeSuffix(int64_t value, int decimalPlaces = 1);

 private:
  template <class T>
  static std::optional<T> ReadNewest(const std::string& path) {
    std::optional<T> object = ReadObject<T>(path + "_temp");
    return object ? object : ReadObject<T>(path);
  }
};

}  // namespace tansy
