#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/EnumNames.h"
#include "base/TypeName.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// One cell of a table, with the place that messages name.
class TableCell {
 public:
  TableCell(std::string_view table, std::string_view row, std::string_view column, CustomJSONObject value)
      : table_(table), row_(row), column_(column), value_(std::move(value)) {}

  std::string_view Column() const { return column_; }
  /// Tables hold texts; a few cells are lists.
  const CustomJSONObject& Value() const { return value_; }
  std::string Text() const { return value_.s(); }
  /// The pieces between the separators, empty ones too, as they stand.
  std::vector<std::string> Split(char separator) const;

  /// False for a cell that holds no such value, which is told in the log unless it is
  /// empty; the result then keeps what it was.
  bool Read(int32_t& number) const;
  bool Read(float& number) const;
  bool Read(std::string& text) const;
  /// One of the choice's names; its number is none.
  template <NamedEnum Choice>
  bool Read(Choice& choice) const {
    return ReadName(Text(), choice);
  }
  /// The same for a name that is a part of the cell.
  template <NamedEnum Choice>
  bool ReadName(std::string_view name, Choice& choice) const {
    const EnumMember* const found = FindName(name, TypeName<Choice>(), EnumMembers<Choice>());
    if (found) choice = static_cast<Choice>(found->value);
    return found != nullptr;
  }

  /// Tells the author of the table what is wrong with this cell.
  void Reject(std::string_view expected) const;

 private:
  template <class Number>
  bool ReadNumber(Number& number, bool (*parse)(std::string_view, Number&), std::string_view expected) const;
  const EnumMember* FindName(std::string_view name, std::string_view choice,
                             std::span<const EnumMember> names) const;

  std::string_view table_, row_, column_;
  CustomJSONObject value_;
};

/// Forms of cells that are no plain number or text: `{"Can Move", &Item::CanMove, Cells::Cross}`.
namespace Cells {

/// A lone lower-case x; an empty cell means no.
void Cross(const TableCell& cell, bool& flag);
/// "true" or "false", in any letter case; an empty cell means no.
void True(const TableCell& cell, bool& flag);
/// Texts between ";", without the empty ones.
void Texts(const TableCell& cell, std::vector<std::string>& texts);
/// A list of texts.
void List(const TableCell& cell, std::vector<std::string>& texts);
/// Whole numbers between ";"; what is none is left out.
void Numbers(const TableCell& cell, std::vector<int32_t>& numbers);

}  // namespace Cells

/// A column of a table and where its cells go. The columns of a definition stand in one
/// list, in the order in which they are read:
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

/// How the rows of a table lie in the configuration document.
enum class TableForm {
  /// A list of rows, or an object of rows by their ids.
  Rows,
  /// An object with one member, which holds the rows by their ids. Any other form has none.
  Sheet,
  /// The same, where more members may follow: only the first counts.
  FirstSheet,
};

struct TableRow {
  /// Its key; in a list what its first cell says, or else its place.
  std::string id;
  CustomJSONObject cells;
};

/// The rows of a table in their order; none for a missing one. What is no row is told in the log.
std::vector<TableRow> RowsOf(const std::string& table, TableForm form = TableForm::Rows);
/// Whether a reader has found some there since unread columns were last told.
bool HasRows(const std::string& table);
/// The same for a table that is handed over: its name is for messages.
std::vector<TableRow> RowsIn(const std::string& table, const CustomJSONObject& rows);

/// Reads what the columns say into the row. An absent cell leaves its field as it is; an
/// error in a cell is told in the log with its place, and costs that cell.
template <class Row>
void ReadRow(Row& read, const std::string& table, const TableRow& row, const TableColumns<Row>& columns);

/// A definition for each row of the table, in its order.
template <class Row>
std::vector<Row> ReadTable(const std::string& table, const TableColumns<Row>& columns,
                           TableForm form = TableForm::Rows) {
  const std::vector<TableRow> rows = RowsOf(table, form);
  std::vector<Row> read(rows.size());
  for (size_t i = 0; i < rows.size(); ++i) ReadRow(read[i], table, rows[i], columns);
  return read;
}

/// The same for definitions that load a row themselves.
template <class Row>
std::vector<Row> ReadTable(const std::string& table) {
  std::vector<Row> read;
  for (const TableRow& row : RowsOf(table)) read.emplace_back().LoadBaseData(row);
  return read;
}

/// Runs `read` for the cell if the row has it, and tells of an error with the cell's place.
void WithCell(const std::string& table, const TableRow& row, std::string_view column,
              const std::function<void(const TableCell&)>& read);

/// Names each column that has cells and that nobody has asked for, mostly a misspelt one, with the
/// first row that has it. For when the readers have run: a table may have several.
void TellUnreadColumns();

template <class Row>
void ReadRow(Row& read, const std::string& table, const TableRow& row, const TableColumns<Row>& columns) {
  for (const TableColumn<Row>& column : columns)
    WithCell(table, row, column.Name(), [&](const TableCell& cell) { column.Read(read, cell); });
}

}  // namespace tansy
