#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/EnumNames.h"
#include "base/RunState.h"
#include "base/TypeName.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// A cell of a table. Also contains the names of its table, row and column, for log messages.
class TableCell {
 public:
  TableCell(std::string_view table, std::string_view row, std::string_view column, CustomJSONObject value)
      : table_(table), row_(row), column_(column), value_(std::move(value)) {}

  std::string_view Column() const { return column_; }
  /// Returns the value of the cell. It is usually a string, in a few cells a list.
  const CustomJSONObject& Value() const { return value_; }
  std::string Text() const { return value_.s(); }
  /// Splits the text at each separator. Doesn't trim the parts, and keeps empty ones.
  std::vector<std::string> Split(char separator) const;

  /// Reads the cell into the argument. If the cell can't be read as a value of the argument's type, returns
  /// false and leaves the argument unchanged. An error is then logged, unless the cell is empty.
  bool Read(int32_t& number) const;
  bool Read(float& number) const;
  bool Read(std::string& text) const;
  /// Reads the cell as the name of an enum value. Numbers are not accepted.
  template <NamedEnum Choice>
  bool Read(Choice& choice) const {
    return ReadName(Text(), choice);
  }
  /// Reads `name`, a part of the cell's text, as the name of an enum value.
  template <NamedEnum Choice>
  bool ReadName(std::string_view name, Choice& choice) const {
    const EnumMember* const found = FindName(name, TypeName<Choice>(), EnumMembers<Choice>());
    if (found) choice = static_cast<Choice>(found->value);
    return found != nullptr;
  }

  /// Logs that the cell doesn't contain what is `expected`. The message names the table, the row and the
  /// column, so that the author of the table can find the cell.
  void Reject(std::string_view expected) const;

 private:
  template <class Number>
  bool ReadNumber(Number& number, bool (*parse)(std::string_view, Number&), std::string_view expected) const;
  const EnumMember* FindName(std::string_view name, std::string_view choice,
                             std::span<const EnumMember> names) const;

  std::string_view table_, row_, column_;
  CustomJSONObject value_;
};

/// Functions that read cells of a special format, such as an "x" for yes. To use one, add it to the column's
/// entry in the `TableColumns` of the table: `{"Can Move", &Item::CanMove, Cells::Cross}`.
namespace Cells {

/// Reads a lower-case "x" as true and an empty cell as false.
void Cross(const TableCell& cell, bool& flag);
/// Reads "true" or "false" in any letter case. An empty cell is false.
void True(const TableCell& cell, bool& flag);
/// Reads a text that consists of strings separated by ";". Skips empty strings.
void Texts(const TableCell& cell, std::vector<std::string>& texts);
/// Reads a cell whose value is a JSON list of strings.
void List(const TableCell& cell, std::vector<std::string>& texts);
/// Reads a text that consists of whole numbers separated by ";". Skips everything that isn't a whole number.
void Numbers(const TableCell& cell, std::vector<int32_t>& numbers);

}  // namespace Cells

/// A column of a table, and the field of the struct `Row` that receives its cells. All columns for a struct
/// are listed together, in the order in which they are read:
///
///     const TableColumns<LootRow> Columns = {
///         {"Name", &LootRow::name},
///         {"Can Move", &LootRow::canMove, Cells::Cross},
///         {"Pond", [](LootRow& row, const TableCell& cell) { row.pond = ReadPond(cell.Text()); }},
///     };
///     for (LootRow& row : ReadTable("LootTable", Columns)) ...
template <class Row>
class TableColumn {
 public:
  template <class Owner, class Field>
  requires std::is_base_of_v<Owner, Row> TableColumn(std::string_view name, Field Owner::*field)
      : name_(name), read_([field](Row& row, const TableCell& cell) { cell.Read(row.*field); }) {}
  template <class Owner, class Field>
  requires std::is_base_of_v<Owner, Row> TableColumn(std::string_view name, Field Owner::*field,
                                                     void (*form)(const TableCell&, Field&))
      : name_(name), read_([field, form](Row& row, const TableCell& cell) { form(cell, row.*field); }) {}
  template <std::invocable<Row&, const TableCell&> Function>
  TableColumn(std::string_view name, Function read) : name_(name), read_(std::move(read)) {}

  std::string_view Name() const { return name_; }
  void Read(Row& row, const TableCell& cell) const { read_(row, cell); }

 private:
  std::string_view name_;
  std::function<void(Row&, const TableCell&)> read_;
};
template <class Row>
using TableColumns = std::vector<TableColumn<Row>>;

/// The form of a table in the configuration document.
enum class TableForm {
  /// A list of rows, or an object whose keys are the ids of the rows.
  Rows,
  /// An object with a single member, which holds the rows by their
  /// ids. Any other form is read as an empty table.
  Sheet,
  /// An object whose first member holds the rows by their ids. Further members are ignored.
  FirstSheet,
};

struct TableRow {
  /// Key of the row. The rows of a list have no keys. The id of such a row is the text of its first cell
  /// or, if this cell is empty, the position of the row, counted from 1.
  std::string id;
  CustomJSONObject cells;
};

/// Returns the rows of a table in their order; empty if the table is missing. Entries that aren't rows are
/// logged and left out.
std::vector<TableRow> RowsOf(const std::string& table, TableForm form = TableForm::Rows);
/// Whether a reader has found rows in the table since the last call of `TellUnreadColumns`.
bool HasRows(const std::string& table);
/// Like `RowsOf`, for a table that the caller has loaded itself. `rows` is the content of the table. `table`
/// is its name for log messages, `HasRows` and `TellUnreadColumns`.
std::vector<TableRow> RowsIn(const std::string& table, const CustomJSONObject& rows);

/// Reads the cells of a row into the fields of `read`. If a cell is missing, its field keeps its value. If a
/// cell has an error, the error is logged with the table, row and column, and only this cell is ignored.
template <class Row>
void ReadRow(Row& read, const std::string& table, const TableRow& row, const TableColumns<Row>& columns);

/// Returns an object of the type `Row` for each row of the table, in the same order.
template <class Row>
std::vector<Row> ReadTable(const std::string& table, const TableColumns<Row>& columns,
                           TableForm form = TableForm::Rows) {
  const std::vector<TableRow> rows = RowsOf(table, form);
  std::vector<Row> read(rows.size());
  for (size_t i = 0; i < rows.size(); ++i) ReadRow(read[i], table, rows[i], columns);
  return read;
}

/// Returns an object of the type `Row` for each row of the table, in the same order. `Row` must have a
/// function `LoadBaseData`, which reads the cells of the table's row.
template <class Row>
std::vector<Row> ReadTable(const std::string& table) {
  std::vector<Row> read;
  for (const TableRow& row : RowsOf(table)) read.emplace_back().LoadBaseData(row);
  return read;
}

/// Calls `read` with the cell in this column if the row has such a cell. If `read` throws, logs the exception
/// with the table, row and column of the cell.
void WithCell(const std::string& table, const TableRow& row, std::string_view column,
              const std::function<void(const TableCell&)>& read);

/// Logs each column that contains cells but was never read, usually because its name is misspelt. Call this
/// function after all readers have run, since several readers may read the same table.
void TellUnreadColumns();
/// Callback that checks the rows of a table. `TellUnreadColumns` calls it for each table that was read. Empty
/// if the rows need no check.
inline RunState<std::function<void(const std::string& table, const std::vector<TableRow>& rows)>> CheckRows;

template <class Row>
void ReadRow(Row& read, const std::string& table, const TableRow& row, const TableColumns<Row>& columns) {
  for (const TableColumn<Row>& column : columns)
    WithCell(table, row, column.Name(), [&](const TableCell& cell) { column.Read(read, cell); });
}

}  // namespace tansy
