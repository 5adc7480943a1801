#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "device/NativeClass.h"

struct sqlite3;

namespace tansy {

/// The player's saved data: a database file with a value for each key, which holds everything that the player
/// owns. All values are kept in memory, too, and read from there. Changes are written at the end of each
/// frame in one transaction, so that a crash leaves the state of one complete frame. A damaged file is kept
/// under another name, and everything in it that can be read is copied to a new file. The file is locked, so
/// that only one game at a time can use it.
class NativeStore {
 public:
  /// Opens the file, or creates it. Raises an error if the file is intact but can't be read or written, so
  /// that the player doesn't continue without their progress.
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
  /// Whether the file is dangerous to open: SQLite could fill the memory, or change files outside the folder
  /// through a link or through a journal that names another file.
  bool IsHarmful() const;
  /// If the file or one of its logs is a hard link to a file elsewhere, such as a backup, replaces it with a
  /// copy. Otherwise, SQLite would change that file, too. Returns SQLITE_OK or the error code.
  int CopyLinkedFiles();
  /// Opens the file and reads all entries. Returns SQLITE_DONE if everything was read, otherwise the error
  /// code.
  int Open();
  /// Checks what the file contains. Returns SQLITE_OK if it is empty or contains only the table of the saved
  /// data.
  int CheckSchema();
  int Load();
  int LoadRows(const char* query);
  void Close();
  /// Whether the opened file was replaced with another one, such as a backup that the player has restored.
  bool IsReplaced() const;
  void SetAside();
  /// Replaces the current file with the new one that BeginAnew has written. The current file is kept under
  /// another name. Returns false if the new file can't be renamed.
  bool ReplaceFile();
  void Save();
  /// Writes all changes in one transaction, or none of them. Returns SQLITE_OK or the error code.
  int Write();
  int WriteChanges();
  void MakeRoom();
  /// Writes all values to a new file, which then replaces one that is damaged or was deleted while the
  /// game runs. The old file stays until the new one is complete. Returns SQLITE_DONE or the error code.
  int BeginAnew();
  bool RunSql(const char* command);

  std::string path_;
  sqlite3* database_ = nullptr;
  std::unordered_map<std::string, Entry> entries_;
  std::vector<std::string> changedKeys_;
  bool isCleared_ = false;
  bool isFailing_ = false;
  /// Number of calls of Flush since the last failed attempt to write.
  int skippedFlushes_ = 0;
};

}  // namespace tansy
