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

/// Reads and writes whole files by full path. Unless noted otherwise, a function returns nullopt if the file
/// can't be read, and false if it can't be written. The "Safe" functions first write to a temporary file,
/// whose name ends with "_temp", so that a crash never leaves an incomplete file under the proper name.
/// Unused by this game.
class FileUtil {
 public:
  /// UTF-8 without a byte-order mark. If a file begins with a mark nevertheless, the mark stays in the text
  /// that is read.
  static const TextEncoding utf8NoBOM;
  static constexpr std::array<std::string_view, 9> SizeSuffixes{"Bytes", "KB", "MB", "GB", "TB",
                                                                "PB",    "EB", "ZB", "YB"};

  static std::optional<std::string> ReadAllBytes(const std::string& path);
  /// Returns the contents of a file. Raises an Error if the file does not exist or can't be read.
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
  /// Returns the text of a file, or of the temporary file if the proper one can't be read. A byte-order mark
  /// selects the UTF encoding and is removed.
  static std::optional<std::string> SafeReadAllText(const std::string& path);
  static std::optional<std::string> SafeReadAllBytes(const std::string& path);

  /// Reads an object file, which contains a text, a record (a struct with the macro `MEMBERS`), or a list of
  /// records. Returns nullopt if the file contains anything else than a T.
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
  /// Reads a text from an object file. If a crash has left a complete temporary file, that file is newer and
  /// is read instead.
  static std::optional<std::string> SafeBinartFormatterReadText(const std::string& path) {
    return ReadNewest<std::string>(path);
  }
  /// Reads a list from an object file or its temporary file. Returns an empty list if neither contains a
  /// list.
  template <class T>
  static std::vector<T> SafeBinartFormatterReadList(const std::string& path) {
    return ReadNewest<std::vector<T>>(path).value_or(std::vector<T>());
  }

  /// Copies a folder and its subfolders, with all files whose names match `fileFilter`, such as "*.txt". If
  /// `sync` is true, deletes everything else in the destination. If `skipMetaFile` is true, ".meta" files are
  /// not copied, and those that belong to copied files are not deleted. Errors of the file system are passed
  /// on as exceptions.
  static void CopyDirectory(const std::string& sourcePath, const std::string& destinationPath,
                            std::string_view fileFilter, bool skipMetaFile, bool sync);
  /// Gives a file or folder another name in the same folder. Returns false if the name is taken.
  static bool RenameFile(const std::string& path, const std::string& newName);
  /// Returns whether two files have the same contents. Returns false if one of them is missing. Raises an
  /// Error if one exists but can't be read.
  static bool FileEquals(const std::string& file1, const std::string& file2);
  /// Returns a number of bytes as text, such as "1.5 KB".
  static std::string SizeSuffix(int64_t value, int decimalPlaces = 1);

 private:
  template <class T>
  static std::optional<T> ReadNewest(const std::string& path) {
    std::optional<T> object = ReadObject<T>(path + "_temp");
    return object ? object : ReadObject<T>(path);
  }
};

}  // namespace tansy
