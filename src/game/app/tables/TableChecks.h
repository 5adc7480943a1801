#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

struct TableRow;

/// A column whose cells contain the names of other things, such as items, rewards, texts, pictures or tasks.
/// `CheckNames` checks that these things exist.
struct NameColumn {
  std::string_view table;
  /// Name of the column. Without a number at its end, it also applies to numbered columns: "Reward" applies
  /// to "Reward3".
  std::string_view column;
  /// What kind of thing the cells name, such as "row of ObjectConfig". Used in log messages.
  std::string_view kind;
  bool (*exists)(const std::string& name);
  /// What the player notices if the named thing doesn't exist, such as "the cell stays empty". Used in log
  /// messages.
  std::string_view effect;
};

/// Returns all columns that `CheckNames` checks.
std::span<const NameColumn> NameColumns();
/// Logs a warning for each cell in `rows` that names a thing which doesn't exist, such as an unknown item.
/// `table` is the name of the table. Call it after all tables have been read.
void CheckNames(const std::string& table, const std::vector<TableRow>& rows);

/// Logs a warning for each file in the folder "tables" that has changed since the configuration document was
/// packed from these files. The game reads only the document, so the change has no effect until the document
/// is packed again.
void TellUnpackedTables();

}  // namespace tansy
