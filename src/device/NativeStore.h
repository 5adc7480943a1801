#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "device/NativeClass.h"

struct sqlite3;

namespace tansy {

/// The key-value store that holds everything a player owns. Reads come from
/// memory. What changed in a frame is written at its end, in one transaction, so
/// that a crash leaves the state of one frame and never a mixture. A damaged file
/// is set aside, not overwritten, and what can be read of it goes into a new one.
/// One game at a time holds the file.
class NativeStore {
 public:
  /// Raises an error when the file is sound but can't be read or written, so that
  /// nobody plays on without what the player owns.
  explicit NativeStore(const std::string& path);
  ~NativeStore();
  NativeStore(const NativeStore&) = delete;

  bool Has(const std::string& key) const { return Find(key) != nullptr; }
  void Set(const std::string& key, NativeValue value);
  /// The value, converted through its text when it was written as another kind;
  /// the fallback when it is absent or does not convert.
  NativeValue Get(const std::string& key, const NativeValue& fallback) const;
  void Remove(const std::string& key) {
    if (Has(key)) Set(key, {});
  }
  void Clear();
  /// Writes what has changed. While writing fails, only about once a second, since each attempt may take
  /// long.
  void Flush();
  /// Writes what has changed, and waits until everything has reached the disk.
  void Settle();
  /// Whether the last attempt to write failed. What has changed since then is only in memory.
  bool IsFailing() const { return isFailing_; }

 private:
  struct Entry {
    /// None for a key that was removed and is still to be removed from the file.
    NativeValue value;
    bool isChanged = false;
  };

  const NativeValue* Find(const std::string& key) const;
  /// Whether SQLite must not open the file: it would leave the folder, through a link or for a file that the
  /// journal names, or fill the memory.
  bool IsHarmful() const;
  /// What the database says of it: SQLITE_DONE when everything was read.
  int Open();
  /// SQLITE_OK if the file is empty or has the store's table and nothing else.
  int CheckSchema();
  int Load();
  int LoadRows(const char* query);
  void Close();
  /// Whether another file has taken the place of the opened one, such as a copy that the player put back.
  bool IsReplaced() const;
  void SetAside();
  /// Sets the file aside and puts the new one that BeginAnew has made in its place. Returns whether that
  /// worked.
  bool TakeSuccessor();
  void Save();
  /// Writes all changes in one transaction, or none of them. Returns SQLITE_OK or what went wrong.
  int Write();
  int WriteChanges();
  void MakeRoom();
  /// Writes everything in memory to a new file, which then takes the place of one that is damaged or was
  /// deleted while the game runs. Until it is complete, the old one stays. Returns SQLITE_DONE or what went
  /// wrong.
  int BeginAnew();
  bool Run(const char* command);

  std::string path_;
  sqlite3* database_ = nullptr;
  std::unordered_map<std::string, Entry> entries_;
  std::vector<std::string> changed_;
  bool isCleared_ = false;
  bool isFailing_ = false;
  /// Calls of Flush since the last failed attempt.
  int skipped_ = 0;
};

}  // namespace tansy
