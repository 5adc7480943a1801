#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "device/NativeClass.h"

struct sqlite3;

namespace tansy {

/// The player's saved data: a database file with a value for each key, which holds everything that the player
/// owns. All values are kept in memory, too, and read from there. Changes are written at the end of each
/// frame in one transaction, so that a crash leaves the state of one complete frame. The file is locked, so
/// that only one game at a time can use it.
///
/// If SQLite finds the content damaged, the file is copied to another name, and everything in it that can be
/// read is written back. After any other problem, such as a full disk, the file stays as it is.
class NativeStore {
 public:
  /// Opens the file, or creates it. Raises an error if the file can't be read or written, so that the player
  /// doesn't continue without their progress.
  explicit NativeStore(const std::string& path);
  ~NativeStore();
  NativeStore(const NativeStore&) = delete;

  bool Has(const std::string& key) const { return Find(key) != nullptr; }
  void Set(const std::string& key, NativeValue value);
  /// Returns the value of a key in the type of `fallback`. A value of another type is converted
  /// through its text. Returns `fallback` if the key is absent or its value does not convert.
  NativeValue Get(const std::string& key, const NativeValue& fallback) const;
  void Remove(const std::string& key) {
    if (Has(key)) Set(key, {});
  }
  void Clear();
  /// Writes all changes. Called at the end of each frame. After a failed write, the next 59 calls (about a
  /// second) do nothing, because each attempt may take long.
  void Flush();
  /// Writes all changes and waits until they have reached the disk.
  void FlushToDisk();
  /// Whether the last attempt to write failed. The changes since the last successful write are then only in
  /// memory.
  bool IsFailing() const { return isFailing_; }

 private:
  struct Entry {
    /// The value; empty if the entry was removed and this change has not been written yet.
    NativeValue value;
    bool isChanged = false;
  };

  const NativeValue* Find(const std::string& key) const;
  /// Whether there is a log without its file. SQLite would delete the log, and the progress in it.
  bool HasOnlyLog() const;
  /// Whether the file is dangerous to open: SQLite could fill the memory, or change files outside the folder
  /// through a link or through a journal that names another file.
  bool IsHarmful() const;
  /// Opens the file, or creates it. Returns SQLITE_OK or the error code.
  int Open();
  /// Checks what the file contains. Returns SQLITE_OK if it is empty or contains only the table of the saved
  /// data.
  int CheckSchema();
  /// Reads all entries. Returns SQLITE_OK if everything was read, otherwise the error code.
  int Load();
  int LoadRows(const char* query);
  void Close();
  /// Copies a damaged file to another name, and replaces its content with all values in memory. Then closes
  /// the file. Returns SQLITE_OK or the error code.
  int Repair();
  /// Whether the disk has failed to read the file or its log. SQLite then also reports damage.
  bool HasDiskFailed() const;
  /// Replaces the whole content of the file in one transaction. Returns SQLITE_OK or the error code.
  int ReplaceContent();
  enum class Found { Own, Other, Nothing, Unknown };
  /// Returns what is at the path of the store: the opened file, another one such as a backup that the player
  /// has restored, or nothing. `Unknown` after an error of the disk. If the opened file is no longer there,
  /// moves the values from its log into the file.
  Found Look();
  void Save();
  /// Writes all changes in one transaction, or none of them. Returns SQLITE_OK or the error code.
  int Write();
  int WriteChanges();
  void MakeRoom();
  bool RunSql(const char* command);

  std::string path_;
  sqlite3* database_ = nullptr;
  /// The inode number of the opened file. Set by the first `Look` after opening it; 0 before.
  uint64_t inode_ = 0;
  std::unordered_map<std::string, Entry> entries_;
  std::vector<std::string> changedKeys_;
  /// Whether the next write replaces all entries of the file, for example because the file is new.
  bool replacesAll_ = false;
  bool isFailing_ = false;
  /// Number of calls of Flush since the last failed attempt to write.
  int skippedFlushes_ = 0;
};

}  // namespace tansy
