#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "toolkit/utils/ObjectFormat.h"

namespace tansy {

/// How a text becomes bytes and bytes a text.
struct TextEncoding {
  std::string (*ToBytes)(std::string_view text);
  std::string (*ToText)(std::string_view bytes);
};

/// Whole files by full path. What fails says so in the result. "Safe" operations
/// go through a temporary file, the path with "_temp" behind it, so that a crash
/// never leaves half a file under the file's own name.
class FileUtil {
 public:
  /// Writes no byte-order mark, and leaves one that it reads.
  static const TextEncoding utf8NoBOM;
  static constexpr std::array<std::string_view, 9> SizeSuffixes{"Bytes", "KB", "MB", "GB", "TB",
                                                                "PB",    "EB", "ZB", "YB"};

  static std::optional<std::string> ReadAllBytes(const std::string& path);
  /// Raises an Error when there are none, or none that can be read.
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
  /// A byte-order mark selects the form of UTF and is removed. The temporary file
  /// stands in for a file that can't be read.
  static std::optional<std::string> SafeReadAllText(const std::string& path);
  static std::optional<std::string> SafeReadAllBytes(const std::string& path);

  // Object files hold a text, a record with MEMBERS, or a list of such records.
  /// None when the file holds anything else.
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
  /// Where the temporary file can be read too, it is the newer one.
  static std::optional<std::string> SafeBinartFormatterReadText(const std::string& path) {
    return ReadNewest<std::string>(path);
  }
  /// Empty when neither file holds a list.
  template <class T>
  static std::vector<T> SafeBinartFormatterReadList(const std::string& path) {
    return ReadNewest<std::vector<T>>(path).value_or(std::vector<T>());
  }

  /// Copies a tree. `sync` deletes what the source does not have; `skipMetaFile`
  /// leaves ".meta" files out, and those of copied files alone. Errors of the
  /// file system reach the caller.
  static void CopyDirectory(const std::string& sourcePath, const std::string& destinationPath,
                            std::string_view fileFilter, bool skipMetaFile, bool sync);
  /// A file or folder, within its own folder. Nothing that has the new name is replaced.
  static bool RenameFile(const std::string& path, const std::string& newName);
  /// False when one of them is missing; one that is there but can't be read is an Error.
  static bool FileEquals(const std::string& file1, const std::string& file2);
  /// "1.5 KB".
  static std::string SizeSuffix(int64_t value, int decimalPlaces = 1);

 private:
  template <class T>
  static std::optional<T> ReadNewest(const std::string& path) {
    std::optional<T> object = ReadObject<T>(path + "_temp");
    return object ? object : ReadObject<T>(path);
  }
};

}  // namespace tansy
