#include "device/NativeStore.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

#include "base/Errors.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/files/Files.h"

namespace tansy {

namespace {

/// The type of a value, stored next to it. Players' files contain these numbers, so they must not change.
enum Kind { TextKind = 1, IntKind = 2, LongKind = 3, FloatKind = 4, BoolKind = 5 };

/// The definition of the only table in the database. Players' files contain exactly this text, so it must not
/// change.
const std::string Table = "entries (key TEXT PRIMARY KEY, kind INTEGER NOT NULL, value) WITHOUT ROWID";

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

/// The endings of the log files that SQLite keeps beside a database.
constexpr const char* Logs[] = {"-wal", "-journal"};

/// Returns the path of the new file that is written to replace a damaged one. It is renamed when it is
/// complete.
std::string SuccessorOf(const std::string& path) { return path + "-new"; }

void DeleteSuccessor(const std::string& path) {
  Files::Delete(SuccessorOf(path));
  for (const char* log : Logs) Files::Delete(SuccessorOf(path) + log);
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

bool IsDamage(int state) { return state == SQLITE_NOTADB || state == SQLITE_CORRUPT; }
bool IsWritable(const std::string& path) { return access(path.c_str(), W_OK) == 0; }

/// Whether the game may change the file, its folder and all of its logs.
bool IsWholeStoreWritable(const std::string& path) {
  return IsWritable(path) && IsWritable(Files::FolderOf(path)) &&
         std::all_of(std::begin(Logs), std::end(Logs), [&path](const char* log) {
           return !Files::IsTaken(path + log) || IsWritable(path + log);
         });
}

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
  // To replace a damaged file, the game writes a new file beside it, renames the damaged file, and then gives
  // the new file the old name. If the game was killed before the last step, this step is done now. It also
  // renames a log that was left without its file, because SQLite would delete it. Look for logs first:
  // another game that starts now creates its file before its log.
  const bool hasLog = std::any_of(std::begin(Logs), std::end(Logs),
                                  [this](const char* log) { return Files::IsTaken(path_ + log); });
  if (!Files::IsTaken(path_) && (hasLog || Files::IsTaken(SuccessorOf(path_)))) ReplaceFile();
  int state = Open();
  bool isDamaged = IsDamage(state) || state == SQLITE_ERROR || state == SQLITE_INTERRUPT;
  // SQLite returns these codes if it can't open or write one of the files. But it also returns them if a
  // damaged file seems to need a later version of SQLite. So the file is damaged only if all files are
  // writable and the system has reported no error, such as too many open files. ENOENT is no error here: it
  // remains after SQLite has looked for a log that doesn't exist.
  if (state == SQLITE_READONLY || state == SQLITE_CANTOPEN) {
    const int systemError = sqlite3_system_errno(database_);
    isDamaged = (systemError == 0 || systemError == ENOENT) && IsWholeStoreWritable(path_);
  }
  if (isDamaged && state == SQLITE_CORRUPT && !entries_.empty()) {
    state = BeginAnew();
  } else if (isDamaged) {
    SetAside();
    state = Open();
  }
  if (state == SQLITE_DONE) {
    DeleteSuccessor(path_);
    return;
  }
  Close();
  const std::string problem = state == SQLITE_BUSY ? "the game is already running"
                              : state == SQLITE_READONLY || state == SQLITE_CANTOPEN
                                  ? "the file or its folder can't be written"
                                  : sqlite3_errstr(state);
  throw UsageError("Your progress in " + path_ + " can't be opened: " + problem + ".");
}

void NativeStore::SetAside() {
  Close();
  const std::optional<std::string> aside = Files::SetAside(path_);
  Log::Error("[NativeStore] " + path_ + " can't be read" + (aside ? " and was set aside as " + *aside : "."));
  // The log beside the file may contain the newest values, so it is renamed together with the file.
  for (const std::string log : Logs)
    if (!aside || !Files::Rename(path_ + log, *aside + log)) Files::SetAside(path_ + log);
  Files::Delete(path_ + "-shm");
}

bool NativeStore::ReplaceFile() {
  SetAside();
  return Files::Rename(SuccessorOf(path_), path_);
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

int NativeStore::CopyLinkedFiles() {
  // The store itself comes last. As long as it isn't replaced, its lock keeps other games away from the logs.
  constexpr const char* Endings[] = {"-wal", "-journal", ""};
  const auto isLinked = [this](const char* ending) {
    struct stat about {};
    return lstat((path_ + ending).c_str(), &about) == 0 && about.st_nlink > 1;
  };
  if (std::none_of(std::begin(Endings), std::end(Endings), isLinked)) return SQLITE_OK;
  // Another game that runs still writes to these files, so they may only be replaced while this game has
  // locked the store. The store is locked and read through SQLite: if this process opened the file itself,
  // closing it would release all locks that the process has on it.
  sqlite3_file* file = nullptr;
  sqlite3_file_control(database_, "main", SQLITE_FCNTL_FILE_POINTER, &file);
  int state = file->pMethods->xLock(file, SQLITE_LOCK_SHARED);
  if (state == SQLITE_OK) state = file->pMethods->xLock(file, SQLITE_LOCK_EXCLUSIVE);
  for (const char* const ending : Endings) {
    if (state != SQLITE_OK || !isLinked(ending)) continue;
    const std::string path = path_ + ending,
                      bytes = *ending ? Files::ReadStart(path, LargestStore) : Read(file);
    std::error_code error;
    if (bytes.size() != std::filesystem::file_size(path, error))
      state = SQLITE_IOERR;
    else if (!Files::Write(path, bytes))
      state = SQLITE_FULL;
  }
  file->pMethods->xUnlock(file, SQLITE_LOCK_NONE);
  return state;
}

NativeStore::~NativeStore() {
  Save();
  Close();
}

int NativeStore::Open() {
  if (IsHarmful()) return SQLITE_CORRUPT;
  constexpr int how = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOFOLLOW;
  if (const int state = sqlite3_open_v2(path_.c_str(), &database_, how, nullptr); state != SQLITE_OK)
    return state;
  if (sqlite3_db_readonly(database_, nullptr) == 1) return SQLITE_READONLY;
  // If the file was replaced with a copy, here or by another game that starts at the same time, the copy has
  // to be opened. `Close` is not used, because it would rename the log of that other game.
  if (const int state = CopyLinkedFiles(); state != SQLITE_OK || IsReplaced()) {
    sqlite3_close(std::exchange(database_, nullptr));
    return state == SQLITE_OK ? Open() : state;
  }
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
  const std::string makeTable = "CREATE TABLE IF NOT EXISTS " + Table;
  for (const char* command :
       {"PRAGMA journal_mode=WAL", "PRAGMA synchronous=NORMAL",
        // Copy the log into the database file only when the log is large, because copying waits for the disk.
        "PRAGMA wal_autocheckpoint=10000", makeTable.c_str(),
        // Always writes something, so that a full or read-only disk is noticed now, not at the first save.
        "PRAGMA user_version=1"})
    if (!RunSql(command)) return sqlite3_errcode(database_);
  const int state = Load();
  sqlite3_progress_handler(database_, 0, nullptr, nullptr);
  return state;
}

int NativeStore::CheckSchema() {
  const Statement all = Prepare(database_, "SELECT group_concat(ifnull(sql, name)) FROM sqlite_schema");
  if (!all || sqlite3_step(all.get()) != SQLITE_ROW) return sqlite3_errcode(database_);
  const auto* schema = reinterpret_cast<const char*>(sqlite3_column_text(all.get(), 0));
  if (!schema) return SQLITE_OK;
  // The length is passed explicitly, because the text of a manipulated file may continue after a zero byte.
  const std::string_view whole(schema, static_cast<size_t>(sqlite3_column_bytes(all.get(), 0)));
  return whole == "CREATE TABLE " + Table ? SQLITE_OK : SQLITE_CORRUPT;
}

void NativeStore::Close() {
  const bool isReplaced = IsReplaced();
  sqlite3_close(database_);
  database_ = nullptr;
  // If another file has replaced the opened one, SQLite leaves the log of the old file behind. It would later
  // apply this log to the new file, so the log is renamed.
  if (isReplaced) Files::SetAside(path_ + "-wal");
}

bool NativeStore::IsReplaced() const {
  int isElsewhere = 0;
  if (database_) sqlite3_file_control(database_, "main", SQLITE_FCNTL_HAS_MOVED, &isElsewhere);
  return isElsewhere && Files::IsTaken(path_);
}

bool NativeStore::RunSql(const char* command) {
  return sqlite3_exec(database_, command, nullptr, nullptr, nullptr) == SQLITE_OK;
}

int NativeStore::Load() {
  entries_.clear();
  const int state = LoadRows("SELECT key, kind, value FROM entries");
  // Reading stops at a damaged page. The rows behind it are read in the opposite order, from the last one
  // backwards.
  if (state == SQLITE_CORRUPT) LoadRows("SELECT key, kind, value FROM entries ORDER BY key DESC");
  return state;
}

int NativeStore::LoadRows(const char* query) {
  const Statement rows = Prepare(database_, query);
  if (!rows) return sqlite3_errcode(database_);
  int state;
  size_t size = 0;
  while ((state = sqlite3_step(rows.get())) == SQLITE_ROW) {
    size += static_cast<size_t>(sqlite3_column_bytes(rows.get(), 2));
    if (size > LargestStore) return SQLITE_INTERRUPT;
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
  return state;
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
  isCleared_ = true;
}

void NativeStore::Flush() {
  constexpr int FramesBetweenAttempts = 60;
  if (isFailing_ && ++skippedFlushes_ < FramesBetweenAttempts) return;
  skippedFlushes_ = 0;
  Save();
}

void NativeStore::Save() {
  if (changedKeys_.empty() && !isCleared_) return;
  int state = Write();
  if (IsDamage(state) && BeginAnew() == SQLITE_DONE) state = SQLITE_OK;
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
    // BeginAnew may have replaced the file and read all entries again. If so, `entries_` no longer contains
    // the entries that the game has removed.
    if (entry == entries_.end()) continue;
    entry->second.isChanged = false;
    if (std::holds_alternative<std::monostate>(entry->second.value)) entries_.erase(entry);
  }
  changedKeys_.clear();
  isCleared_ = isFailing_ = false;
}

void NativeStore::FlushToDisk() {
  Save();
  MakeRoom();
}

int NativeStore::BeginAnew() {
  DeleteSuccessor(path_);
  int state = SQLITE_CANTOPEN;
  try {
    NativeStore successor(SuccessorOf(path_));
    for (const auto& [key, entry] : entries_)
      if (Has(key)) successor.Set(key, entry.value);
    state = successor.Write();
    successor.changedKeys_.clear();
  } catch (const UsageError&) {
    // The new file can't be written, for example because the disk is full. `state` still holds an error code.
  }
  // The new file is closed at the end of the `try` block. SQLite then copies all values from its log into the
  // file and deletes the log. If the log is still there, the disk is full, and the file lacks some values.
  if (state == SQLITE_OK && Files::IsTaken(SuccessorOf(path_) + "-wal")) state = SQLITE_FULL;
  if (state != SQLITE_OK) {
    DeleteSuccessor(path_);
    return state;
  }
  return ReplaceFile() ? Open() : SQLITE_CANTOPEN;
}

void NativeStore::MakeRoom() {
  // Copies the values from the log into the file. The next changes then reuse the space of the log, so they
  // can be written even if the disk is full.
  if (database_) sqlite3_wal_checkpoint_v2(database_, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
}

int NativeStore::Write() {
  if (IsReplaced()) Close();
  const bool isTaken = Files::IsTaken(path_);
  if (isTaken && !database_) return SQLITE_CANTOPEN;
  // If the file or its log was deleted, SQLite would still write to the deleted file, and the changes would
  // be lost. The caller responds to SQLITE_CORRUPT by writing all values to a new file.
  if (!isTaken || !Files::IsTaken(path_ + "-wal")) return SQLITE_CORRUPT;
  const int state = WriteChanges();
  if (state != SQLITE_OK) RunSql("ROLLBACK");
  return state;
}

int NativeStore::WriteChanges() {
  if (!RunSql("BEGIN IMMEDIATE") || (isCleared_ && !RunSql("DELETE FROM entries")))
    return sqlite3_errcode(database_);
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
