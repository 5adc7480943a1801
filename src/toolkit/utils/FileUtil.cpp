/*
 * Reads, writes, copies, renames and compares whole files. All contents are read through
 * ReadAllBytes, and the text functions only add a conversion. WriteAllBytes overwrites the target
 * in place, while the Safe writers hand over to Files::Write. The Safe readers fall back to the
 * temporary name, so TempOf has to agree with the name used for writing and with ReadNewest.
 * NeedAllBytes, FileEquals and CopyDirectory can throw.
 */
#include "toolkit/utils/FileUtil.h"

#include <cmath>
#include <filesystem>
#include <fstream>
#include <set>

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Utf.h"
#include "engine/files/Files.h"

namespace tansy {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view MetaEnding = ".meta";
constexpr size_t AnySize = PTRDIFF_MAX;

std::string TempOf(const std::string& path) { return path + "_temp"; }

/// Converts a text to UTF-8 from the encoding that its byte-order mark stands for, and removes the mark.
std::string WithoutMark(std::string_view bytes) {
  if (bytes.starts_with("\xEF\xBB\xBF")) return ValidUtf8(bytes.substr(3));
  const bool little = bytes.starts_with("\xFF\xFE");
  // Bytes without a mark are taken as UTF-8.
  if (!little && !bytes.starts_with("\xFE\xFF")) return ValidUtf8(bytes);
  std::u16string units;
  // Starts behind the two-byte mark and drops an odd last byte. In little-endian order the bytes
  // 41 00 give 0x00 << 8 | 0x41 = 0x0041, the letter A.
  for (size_t i = 2; i + 1 < bytes.size(); i += 2) {
    const auto byte = [&](size_t k) { return static_cast<unsigned char>(bytes[i + k]); };
    units += static_cast<char16_t>(little ? byte(1) << 8 | byte(0) : byte(0) << 8 | byte(1));
  }
  return FromUtf16(units);
}

}  // namespace

const TextEncoding FileUtil::utf8NoBOM{[](std::string_view text) { return std::string(text); },
                                       [](std::string_view bytes) { return ValidUtf8(bytes); }};

std::optional<std::string> FileUtil::ReadAllBytes(const std::string& path) {
  return Files::Read(path, AnySize);
}

std::string FileUtil::NeedAllBytes(const std::string& path) {
  if (std::optional<std::string> bytes = ReadAllBytes(path)) return *std::move(bytes);
  throw Error("\"" + path + "\" can't be read.");
}

bool FileUtil::WriteAllBytes(const std::string& path, std::string_view bytes) {
  // Opening empties the file at once, so the old contents are lost even if the write fails
  // afterwards.
  std::ofstream file(path, std::ios::binary | std::ios::trunc);
  file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  // Closing flushes the buffer, so an error such as a full disk may only show now. The state must
  // therefore be tested after this call. It also covers a failed open.
  file.close();
  return file.good();
}

std::optional<std::string> FileUtil::ReadAllText(const std::string& path, const TextEncoding& encoding) {
  const std::optional<std::string> bytes = ReadAllBytes(path);
  return bytes ? std::optional(encoding.ToText(*bytes)) : std::nullopt;
}

bool FileUtil::WriteAllText(const std::string& path, std::string_view contents,
                            const TextEncoding& encoding) {
  return WriteAllBytes(path, encoding.ToBytes(contents));
}

bool FileUtil::SafeWriteAllText(const std::string& path, std::string_view contents) {
  return Files::Write(path, contents);
}
bool FileUtil::SafeWriteAllBytes(const std::string& path, std::string_view bytes) {
  return Files::Write(path, bytes);
}

std::optional<std::string> FileUtil::SafeReadAllBytes(const std::string& path) {
  std::optional<std::string> bytes = ReadAllBytes(path);
  // The proper file comes first here, the reverse of ReadNewest. Raw bytes don't show whether a
  // temporary file is complete, whereas ReadNewest has to parse it as a T before using it.
  return bytes ? bytes : ReadAllBytes(TempOf(path));
}

std::optional<std::string> FileUtil::SafeReadAllText(const std::string& path) {
  const std::optional<std::string> bytes = SafeReadAllBytes(path);
  return bytes ? std::optional(WithoutMark(*bytes)) : std::nullopt;
}

void FileUtil::CopyDirectory(const std::string& sourcePath, const std::string& destinationPath,
                             std::string_view fileFilter, bool skipMetaFile, bool sync) {
  if (sourcePath == destinationPath || !fs::is_directory(sourcePath)) return;
  const fs::path destination(destinationPath);
  std::set<fs::path> copied;
  // The list must be complete before the first file is copied, because the destination may lie inside the
  // source.
  std::vector<fs::directory_entry> entries;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(sourcePath))
    entries.push_back(entry);
  fs::create_directories(destination);
  for (const fs::directory_entry& entry : entries) {
    const fs::path target = destination / entry.path().lexically_relative(sourcePath);
    const std::string name = entry.path().filename().string();
    if (entry.is_directory()) {
      // Folders bypass the filter, so some may end up empty. The iterator lists a folder before
      // its contents, so the target folder exists by the time its files are copied.
      fs::create_directories(target);
    } else {
      if (!Files::Matches(name, fileFilter) || (skipMetaFile && name.ends_with(MetaEnding))) continue;
      fs::copy_file(entry.path(), target, fs::copy_options::overwrite_existing);
    }
    copied.insert(target);
  }
  if (!sync) return;
  // Surplus paths are collected first and deleted later, because the tree must not change while
  // the iterator walks through it.
  std::vector<fs::path> surplus;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(destination)) {
    const std::string path = entry.path().string();
    // Cutting off the ending gives the owner: "a.png.meta" stays if "a.png" was copied.
    const bool isMetaOfCopied = skipMetaFile && path.ends_with(MetaEnding) &&
                                copied.contains(path.substr(0, path.size() - MetaEnding.size()));
    if (!copied.contains(entry.path()) && !(entry.is_regular_file() && isMetaOfCopied))
      surplus.push_back(entry.path());
  }
  // A surplus folder may be listed together with its contents. That does no harm, since remove_all
  // accepts a path that is already gone.
  for (const fs::path& path : surplus) fs::remove_all(path);
}

bool FileUtil::RenameFile(const std::string& path, const std::string& newName) {
  std::error_code error;
  const fs::path target = fs::path(path).parent_path() / newName;
  // The target is checked because fs::rename can silently replace an existing file.
  if (!fs::exists(path, error) || fs::exists(target, error)) return false;
  fs::rename(path, target, error);
  return !error;
}

bool FileUtil::FileEquals(const std::string& file1, const std::string& file2) {
  if (!fs::is_regular_file(file1) || !fs::is_regular_file(file2) ||
      fs::file_size(file1) != fs::file_size(file2))
    return false;
  return NeedAllBytes(file1) == NeedAllBytes(file2);
}

std::string FileUtil::SizeSuffix(int64_t value, int decimalPlaces) {
  // INT64_MIN has no positive counterpart in 64 bits. INT64_MAX is one less, but both magnitudes
  // become 2^63 when converted to double.
  if (value < 0) return "-" + SizeSuffix(value == INT64_MIN ? INT64_MAX : -value, decimalPlaces);
  const double places = std::pow(10.0, decimalPlaces);
  double size = static_cast<double>(value);
  size_t unit = 0;
  // The rounded value is compared with 1000, not 1024, so that no more than three digits stand
  // before the point: with one decimal place, 999 stays "999.0 Bytes", while 1000 becomes 0.977
  // and shows as "1.0 KB". The largest input ends at 8 EB, well inside SizeSuffixes.
  for (; std::nearbyint(size * places) / places >= 1000; ++unit) size /= 1024;
  // The inner call builds the pattern: with one decimal place it gives "{0:n1} {1}".
  return Format(Format("{{0:n{0}}} {{1}}", decimalPlaces), size, SizeSuffixes[unit]);
}

}  // namespace tansy
