#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

struct TableRow;

/// A column whose cells name something else: items, rewards, texts, pictures, tasks.
struct NameColumn {
  std::string_view table;
  /// Also stands for numbered columns: "Reward" for "Reward3".
  std::string_view column;
  /// What the cells name, for the log.
  std::string_view kind;
  bool (*exists)(const std::string& name);
  /// What happens to a player if the name doesn't exist, for the log.
  std::string_view effect;
};

/// All columns that `CheckNames` knows.
std::span<const NameColumn> NameColumns();
/// Logs each name in the rows that doesn't exist. Call it after all tables have been read.
void CheckNames(const std::string& table, const std::vector<TableRow>& rows);

/// Logs each file in the folder "tables" that was changed after the configuration document was packed, since
/// the game reads only the document. `./play` packs its own tables, but not those of another content folder.
void TellUnpackedTables();

}  // namespace tansy
