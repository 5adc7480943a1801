#include "device/NativeStore.h"

#include <cerrno>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sqlite3.h>
#include <sys/stat.h>
#include <utility>

#include "base/Errors.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

namespace {

/// The type of a value, stored next to it. Players' files contain these numbers, so they must not change.
enum Kind { TextKind = 1, IntKind = 2, LongKind = 3, FloatKind = 4, BoolKind = 5 };

/// The definition of the only table in the database. Players' files contain exactly this text, so it must not
/// change.
const std::string Table = "entries (key TEXT PRIMARY KEY, kind INTEGER NOT NULL, value) WITHOUT ROWID";
const std::string MakeTable = "CREATE TABLE IF NOT EXISTS " + Table;

/// The state of a file that the game can't have written itself. SQLite also returns this code if reading the
/// file takes more than `MostSteps`.
constexpr int Foreign = SQLITE_INTERRUPT;

/// The largest number of instructions that SQLite may execute to read a file. It needs about eight for each
/// entry. A manipulated file could otherwise keep it reading forever.
constexpr int MostSteps = 10'000'000;

/// The largest size in bytes that is accepted for the file, for each of its logs, and for all values
/// together. The values are checked, too, because those of a manipulated file can be much larger than the
/// file. In normal use, each of these sizes stays below 50 megabytes.
constexpr size_t LargestStore = size_t{128} << 20;

/// The last bytes of a journal that contains the name of another file. SQLite would delete that file, so such
/// journals are refused. SQLite writes them only for transactions over several databases, which the game
/// doesn't use.
constexpr std::string_view NamesAnother = "\xd9\xd5\x05\xf9\x20\xa1\x63\xd7";

/// Returns the database file or its log as SQLite has opened it; nullptr if it isn't open.
sqlite3_file* FileOf(sqlite3* database, int which) {
  sqlite3_file* file = nullptr;
  if (database) sqlite3_file_control(database, "main", which, &file);
  return file && file->pMethods ? file : nullptr;
}

/// Returns the whole content of a file that SQLite has opened; empty if it can't be read.
std::string Read(sqlite3_file* file) {
  sqlite3_int64 size = 0;
  file->pMethods->xFileSize(file, &size);
  std::string bytes(static_cast<size_t>(size), '\0');
  return file->pMethods->xRead(file, bytes.data(), static_cast<int>(size), 0) == SQLITE_OK ? bytes : "";
}

using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

Statement Prepare(sqlite3* database, const char* command) {
  sqlite3_stmt* statement = nullptr;
  sqlite3_prepare_v2(database, command, -1, &statement, nullptr);
  return {statement, &sqlite3_finalize};
}

/// Returns `path` with all symbolic links in its folder resolved. SQLite is told to refuse links, but the
/// player may have moved the folder elsewhere and left a link to it.
std::string WithRealFolder(const std::string& path) {
  const std::filesystem::path folder = Files::RealPath(Files::FolderOf(path));
  return folder.empty() ? path : (folder / std::filesystem::path(path).filename()).string();
}

/// Whether SQLite has read a file and found its content damaged.
bool IsDamage(int state) { return state == SQLITE_NOTADB || state == SQLITE_CORRUPT; }

/// Converts a text to the type of `pattern`. Returns `pattern` if the text does not parse.
NativeValue Parse(const std::string& text, const NativeValue& pattern) {
  const auto as = [&]<class T>(bool (*parse)(std::string_view, T&)) -> NativeValue {
    T value{};
    return parse(text, value) ? NativeValue(value) : pattern;
  };
  if (std::holds_alternative<int32_t>(pattern)) return as(&TryParseInt32);
  if (std::holds_alternative<int64_t>(pattern)) return as(&TryParseInt64);
  if (std::holds_alternative<float>(pattern)) return as(&TryParseFloat);
  if (std::holds_alternative<bool>(pattern)) return as(&TryParseBool);
  return text;
}

}  // namespace

std::string TextOf(const NativeValue& value) {
  if (const auto* text = std::get_if<std::string>(&value)) return *text;
  if (const auto* number = std::get_if<int32_t>(&value)) return std::to_string(*number);
  if (const auto* number = std::get_if<int64_t>(&value)) return std::to_string(*number);
  if (const auto* number = std::get_if<float>(&value)) return ExactText(*number);
  if (const auto* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
  return "";
}

NativeStore::NativeStore(const std::string& path) : path_(WithRealFolder(path)) {
  if (HasOnlyLog()) Folders::RefuseToStart(path_, "the file is missing, but its log is still there");
  int state = Open();
  if (state == SQLITE_OK) state = Load();
  if (IsDamage(state)) {
    state = Repair();
    if (state == SQLITE_OK) state = Open();
  }
  if (state == SQLITE_OK) return;
  Close();
  Folders::RefuseToStart(path_, state == SQLITE_BUSY ? "the game is already running"
                                : state == Foreign || state == SQLITE_ERROR
                                    ? "it is damaged, or not a saved game of this program"
                                : state == SQLITE_READONLY || state == SQLITE_CANTOPEN
                                    ? "the file or its folder can't be written"
                                    : sqlite3_errstr(state));
}

bool NativeStore::HasOnlyLog() const {
  const auto isEmpty = [](const std::string& path) {
    std::error_code error;
    const uintmax_t size = std::filesystem::file_size(path, error);
    return error ? !Files::IsTaken(path) : size == 0;
  };
  // Look for the log first: another game that starts now writes to its file before it creates a log.
  return !isEmpty(path_ + "-wal") && isEmpty(path_);
}

bool NativeStore::IsHarmful() const {
  for (const char* const ending : {"", "-wal", "-journal"}) {
    // Ask for everything at once: a game that is just closing may delete its log at any moment.
    struct stat about {};
    if (lstat((path_ + ending).c_str(), &about) == 0 &&
        (!S_ISREG(about.st_mode) || static_cast<size_t>(about.st_size) > LargestStore))
      return true;
  }
  std::ifstream journal(path_ + "-journal", std::ios::binary);
  std::string end(NamesAnother.size(), '\0');
  journal.seekg(-static_cast<std::streamoff>(end.size()), std::ios::end);
  journal.read(end.data(), static_cast<std::streamsize>(end.size()));
  return end == NamesAnother;
}

NativeStore::~NativeStore() {
  Save();
  Look();
  Close();
}

int NativeStore::Open() {
  if (IsHarmful()) return Foreign;
  constexpr int how = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOFOLLOW;
  if (const int state = sqlite3_open_v2(path_.c_str(), &database_, how, nullptr); state != SQLITE_OK)
    return state;
  if (sqlite3_db_readonly(database_, nullptr) == 1) return SQLITE_READONLY;
  inode_ = 0;
  Look();
  for (const int feature : {SQLITE_DBCONFIG_ENABLE_TRIGGER, SQLITE_DBCONFIG_ENABLE_VIEW})
    sqlite3_db_config(database_, feature, 0, nullptr);
  // Wait up to a second if the file is locked: a game that was just closed may not have released it yet.
  sqlite3_busy_timeout(database_, 1000);
  sqlite3_progress_handler(
      database_, MostSteps, [](void*) { return 1; }, nullptr);
  if (!RunSql("PRAGMA locking_mode=EXCLUSIVE")) return sqlite3_errcode(database_);
  // The file may belong to another program, so it is checked before anything is written to it.
  if (const int state = CheckSchema(); state != SQLITE_OK) return state;
  // The file grows by a megabyte at a time, so that progress still fits into it when the disk is full.
  int growth = 1 << 20;
  sqlite3_file_control(database_, "main", SQLITE_FCNTL_CHUNK_SIZE, &growth);
  for (const char* command :
       {"PRAGMA journal_mode=WAL", "PRAGMA synchronous=NORMAL",
        // Copy the log into the database file only when the log is large, because copying waits for the disk.
        "PRAGMA wal_autocheckpoint=10000", MakeTable.c_str(),
        // Always writes something, so that a full or read-only disk is noticed now, not at the first save.
        "PRAGMA user_version=1"})
    if (!RunSql(command)) return sqlite3_errcode(database_);
  return SQLITE_OK;
}

int NativeStore::CheckSchema() {
  const Statement all = Prepare(database_,
                                "SELECT group_concat(ifnull(sql, name)), max(rootpage) IN (2, 2 + (SELECT "
                                "auto_vacuum > 0 FROM pragma_auto_vacuum)) FROM sqlite_schema");
  if (!all || sqlite3_step(all.get()) != SQLITE_ROW) return sqlite3_errcode(database_);
  const auto* schema = reinterpret_cast<const char*>(sqlite3_column_text(all.get(), 0));
  if (!schema) {
    // Only a new file has no table. It has at most one page.
    const Statement pages = Prepare(database_, "PRAGMA page_count");
    if (!pages || sqlite3_step(pages.get()) != SQLITE_ROW) return sqlite3_errcode(database_);
    return sqlite3_column_int(pages.get(), 0) > 1 ? SQLITE_CORRUPT : SQLITE_OK;
  }
  // The length is passed explicitly, because the text of a manipulated file may continue after a zero byte.
  const std::string_view whole(schema, static_cast<size_t>(sqlite3_column_bytes(all.get(), 0)));
  if (whole != "CREATE TABLE " + Table) return Foreign;
  // The only table always begins on the second page, or on the third one if SQLite keeps a list of the pages
  // before it. From another page, only a part of the table would be read.
  return sqlite3_column_int(all.get(), 1) != 0 ? SQLITE_OK : SQLITE_CORRUPT;
}

NativeStore::Found NativeStore::Look() {
  struct stat file {};
  bool isTaken = lstat(path_.c_str(), &file) == 0;
  if (!isTaken && errno != ENOENT) return Found::Unknown;
  // If opening a new file fails, it may be left empty.
  if (!database_ && inode_ == 0 && file.st_size == 0) isTaken = false;
  if (database_ && inode_ == 0) inode_ = file.st_ino;
  if (isTaken && file.st_ino == inode_) return Found::Own;
  // SQLite would apply a log that was left here to the next file at this path. So the log is emptied into its
  // own file, which the player may have moved elsewhere.
  if (database_) sqlite3_wal_checkpoint_v2(database_, nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
  return isTaken ? Found::Other : Found::Nothing;
}

void NativeStore::Close() { sqlite3_close(std::exchange(database_, nullptr)); }

bool NativeStore::RunSql(const char* command) {
  return sqlite3_exec(database_, command, nullptr, nullptr, nullptr) == SQLITE_OK;
}

int NativeStore::Load() {
  const int state = LoadRows("SELECT key, kind, value FROM entries");
  if (state != SQLITE_CORRUPT) return state;
  // Reading stops at a damaged page. The rows behind it are read in the opposite order, from the last one
  // backwards.
  const int rest = LoadRows("SELECT key, kind, value FROM entries ORDER BY key DESC");
  return rest == SQLITE_OK ? state : rest;
}

int NativeStore::LoadRows(const char* query) {
  const Statement rows = Prepare(database_, query);
  if (!rows) return sqlite3_errcode(database_);
  int state;
  size_t size = 0;
  bool isDamaged = false;
  while ((state = sqlite3_step(rows.get())) == SQLITE_ROW) {
    // Each row has a key. SQLite returns rows without one if the end of their page was cut off.
    if (sqlite3_column_type(rows.get(), 0) == SQLITE_NULL) {
      isDamaged = true;
      continue;
    }
    size += static_cast<size_t>(sqlite3_column_bytes(rows.get(), 2));
    if (size > LargestStore) return Foreign;
    const auto text = [&rows](int column) {
      const auto* bytes = static_cast<const char*>(sqlite3_column_blob(rows.get(), column));
      return std::string(bytes ? bytes : "", static_cast<size_t>(sqlite3_column_bytes(rows.get(), column)));
    };
    NativeValue value;
    // The number that tells the type of the value may be damaged. A text would then be read as the number 0,
    // so texts are recognised by the type that SQLite stores itself.
    const bool isText = sqlite3_column_type(rows.get(), 2) == SQLITE_TEXT;
    switch (isText ? TextKind : sqlite3_column_int(rows.get(), 1)) {
      case IntKind:
        value = static_cast<int32_t>(sqlite3_column_int(rows.get(), 2));
        break;
      case LongKind:
        value = static_cast<int64_t>(sqlite3_column_int64(rows.get(), 2));
        break;
      case FloatKind:
        value = static_cast<float>(sqlite3_column_double(rows.get(), 2));
        break;
      case BoolKind:
        value = sqlite3_column_int(rows.get(), 2) != 0;
        break;
      default:
        value = text(2);
        break;
    }
    entries_[text(0)].value = std::move(value);
  }
  if (state != SQLITE_DONE) return state;
  return isDamaged ? SQLITE_CORRUPT : SQLITE_OK;
}

// --- Values ------------------------------------------------------------------------

const NativeValue* NativeStore::Find(const std::string& key) const {
  const auto found = entries_.find(key);
  return found == entries_.end() || std::holds_alternative<std::monostate>(found->second.value)
             ? nullptr
             : &found->second.value;
}

void NativeStore::Set(const std::string& key, NativeValue value) {
  const auto [entry, isNew] = entries_.try_emplace(key);
  if (!isNew && entry->second.value == value) return;
  entry->second.value = std::move(value);
  if (!std::exchange(entry->second.isChanged, true)) changedKeys_.push_back(key);
}

NativeValue NativeStore::Get(const std::string& key, const NativeValue& fallback) const {
  const NativeValue* const value = Find(key);
  if (!value) return fallback;
  return value->index() == fallback.index() ? *value : Parse(TextOf(*value), fallback);
}

void NativeStore::Clear() {
  entries_.clear();
  changedKeys_.clear();
  replacesAll_ = true;
}

void NativeStore::Flush() {
  constexpr int FramesBetweenAttempts = 60;
  if (isFailing_ && ++skippedFlushes_ < FramesBetweenAttempts) return;
  skippedFlushes_ = 0;
  Save();
}

void NativeStore::Save() {
  if (changedKeys_.empty() && !replacesAll_) return;
  int state = Write();
  if (IsDamage(state)) Repair();
  if (state != SQLITE_OK) {
    MakeRoom();
    state = Write();
  }
  if (state != SQLITE_OK) {
    // All changes stay in `changedKeys_`, so that the next attempt writes them, too.
    if (!std::exchange(isFailing_, true))
      Log::Error(std::string("[NativeStore] The progress can't be written: ") + sqlite3_errstr(state));
    return;
  }
  for (const std::string& key : changedKeys_) {
    const auto entry = entries_.find(key);
    entry->second.isChanged = false;
    if (std::holds_alternative<std::monostate>(entry->second.value)) entries_.erase(entry);
  }
  changedKeys_.clear();
  replacesAll_ = isFailing_ = false;
}

void NativeStore::FlushToDisk() {
  Save();
  MakeRoom();
}

int NativeStore::Repair() {
  if (HasDiskFailed()) {
    // The file may be intact. It is closed, because SQLite remembers the error as long as the file is open.
    Close();
    return SQLITE_IOERR;
  }
  // The copy is only complete if the file also contains the values of its log.
  MakeRoom();
  const std::string bytes = Read(FileOf(database_, SQLITE_FCNTL_FILE_POINTER)),
                    aside = Files::NameAside(path_);
  if (bytes.empty()) return SQLITE_IOERR;
  if (!Files::Write(aside, bytes)) return SQLITE_FULL;
  const int state = ReplaceContent();
  Close();
  if (state == SQLITE_OK)
    Log::Error("[NativeStore] " + path_ + " can't be read and was set aside as " + aside);
  else
    Files::Delete(aside);
  return state;
}

bool NativeStore::HasDiskFailed() const {
  for (const int which : {SQLITE_FCNTL_FILE_POINTER, SQLITE_FCNTL_JOURNAL_POINTER}) {
    int error = 0;
    if (sqlite3_file* const file = FileOf(database_, which))
      file->pMethods->xFileControl(file, SQLITE_FCNTL_LAST_ERRNO, &error);
    if (error == EIO || error == ENXIO) return true;
  }
  return false;
}

int NativeStore::ReplaceContent() {
  // Write all values to a database in memory, and copy it into the file in one transaction.
  sqlite3* const damaged = database_;
  sqlite3_open(":memory:", &database_);
  replacesAll_ = true;
  int state = WriteChanges();
  if (state == SQLITE_OK) {
    // Lets SQLite write to the file without reading its damaged content.
    sqlite3_db_config(damaged, SQLITE_DBCONFIG_RESET_DATABASE, 1, nullptr);
    sqlite3_backup* const transfer = sqlite3_backup_init(damaged, "main", database_, "main");
    state = transfer ? sqlite3_backup_step(transfer, -1) : sqlite3_errcode(damaged);
    if (state == SQLITE_DONE) state = SQLITE_OK;
    sqlite3_backup_finish(transfer);
  }
  sqlite3_close(std::exchange(database_, damaged));
  return state;
}

void NativeStore::MakeRoom() {
  // Copies the values from the log into the file. The next changes then reuse the space of the log, so they
  // can be written even if the disk is full.
  if (database_) sqlite3_wal_checkpoint_v2(database_, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
}

int NativeStore::Write() {
  const Found found = Look();
  if (found == Found::Other || found == Found::Unknown) return SQLITE_CANTOPEN;
  if (found == Found::Nothing) {
    Close();
    // The system may give the number of a deleted file to another one.
    inode_ = 0;
  }
  // If the file or its log was deleted, SQLite would still write to the deleted file, and the changes would
  // be lost. So the file is opened again, and all values are written to it.
  if (!database_ || !Files::IsTaken(path_ + "-wal")) {
    // SQLite must not copy the deleted log into the file now: a crash meanwhile would damage the file.
    if (database_) sqlite3_db_config(database_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    Close();
    replacesAll_ = true;
    if (const int state = Open(); state != SQLITE_OK) {
      if (!IsDamage(state)) Close();
      return state;
    }
  }
  const int state = WriteChanges();
  if (state != SQLITE_OK) RunSql("ROLLBACK");
  return state;
}

int NativeStore::WriteChanges() {
  if (!RunSql("BEGIN IMMEDIATE") ||
      (replacesAll_ && (!RunSql(MakeTable.c_str()) || !RunSql("DELETE FROM entries"))))
    return sqlite3_errcode(database_);
  if (replacesAll_)
    for (auto& [key, entry] : entries_)
      if (!std::exchange(entry.isChanged, true)) changedKeys_.push_back(key);
  const Statement put = Prepare(database_, "INSERT OR REPLACE INTO entries VALUES (?, ?, ?)");
  const Statement remove = Prepare(database_, "DELETE FROM entries WHERE key = ?");
  if (!put || !remove) return sqlite3_errcode(database_);
  for (const std::string& key : changedKeys_) {
    const NativeValue& value = entries_.at(key).value;
    sqlite3_stmt* const statement = std::holds_alternative<std::monostate>(value) ? remove.get() : put.get();
    const auto bindText = [statement](int place, const std::string& text) {
      sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
    };
    bindText(1, key);
    if (const auto* text = std::get_if<std::string>(&value)) {
      sqlite3_bind_int(statement, 2, TextKind);
      bindText(3, *text);
    } else if (const auto* number = std::get_if<int32_t>(&value)) {
      sqlite3_bind_int(statement, 2, IntKind);
      sqlite3_bind_int(statement, 3, *number);
    } else if (const auto* longNumber = std::get_if<int64_t>(&value)) {
      sqlite3_bind_int(statement, 2, LongKind);
      sqlite3_bind_int64(statement, 3, *longNumber);
    } else if (const auto* real = std::get_if<float>(&value)) {
      sqlite3_bind_int(statement, 2, FloatKind);
      sqlite3_bind_double(statement, 3, *real);
    } else if (const auto* flag = std::get_if<bool>(&value)) {
      sqlite3_bind_int(statement, 2, BoolKind);
      sqlite3_bind_int(statement, 3, *flag);
    }
    const int state = sqlite3_step(statement);
    sqlite3_reset(statement);
    if (state != SQLITE_DONE) return state;
  }
  return RunSql("COMMIT") ? SQLITE_OK : sqlite3_errcode(database_);
}

}  // namespace tansy
