/*
 * Turns the JSON of a table into rows and typed cells, and logs entries that it can't read so that
 * the rest still loads. RowsOf picks the object that holds the rows, and RowsIn collects them and
 * remembers them in SeenTables. WithCell then hands single cells to a reader and notes there which
 * columns were asked for. TellUnreadColumns compares these columns with the remembered rows and
 * clears the record, so questions to HasRows must come before it.
 */
#include "game/shell/tables/TableReader.h"

#include <algorithm>
#include <set>

#include "base/Errors.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "base/Utf.h"
#include "game/shell/tables/GameConfig.h"

namespace tansy {

std::vector<std::string> TableCell::Split(char separator) const {
  std::vector<std::string> pieces;
  const std::string text = Text();
  size_t begin = 0;
  for (size_t end; (end = text.find(separator, begin)) != std::string::npos; begin = end + 1)
    pieces.push_back(text.substr(begin, end - begin));
  // The rest after the last separator is a piece too, even if it is empty: "a;;b" gives "a", ""
  // and "b", "a;" gives "a" and "", and an empty text gives one empty piece.
  pieces.push_back(text.substr(begin));
  return pieces;
}

void TableCell::Reject(std::string_view expected) const {
  std::string problem("[GameConfig] ");
  problem.append(table_);
  problem.append(", row ").append(row_).append(", \"").append(column_).append("\": \"");
  problem.append(value_.ToString()).append("\" is no ").append(expected);
  Log::Warning(problem);
}

// This template can be defined outside the header because only the two numeric overloads of Read
// below use it.
template <class Number>
bool TableCell::ReadNumber(Number& number, bool (*parse)(std::string_view, Number&),
                           std::string_view expected) const {
  const std::string text = Text();
  if (parse(text, number)) return true;
  if (!text.empty()) Reject(expected);
  return false;
}

bool TableCell::Read(int32_t& number) const { return ReadNumber(number, TryParseInt32, "whole number"); }
bool TableCell::Read(float& number) const { return ReadNumber(number, TryParseFloat, "number"); }
bool TableCell::Read(std::string& text) const {
  text = Text();
  return true;
}

const EnumMember* TableCell::FindName(std::string_view name, std::string_view choice,
                                      std::span<const EnumMember> names) const {
  name = Trim(name);
  const auto found = std::ranges::find(names, name, &EnumMember::name);
  if (found != names.end()) return &*found;
  // An empty cell means that no choice was made, so it fails without a log entry. The search comes
  // first, so an enum value with an empty name would still be found.
  if (name.empty()) return nullptr;
  std::string expected(choice);
  // Lists the accepted names for the author of the table. For an enum Color with the values Red
  // and Blue, the message ends in "is no Color (Red, Blue)".
  for (const EnumMember& one : names) expected.append(&one == &names.front() ? " (" : ", ").append(one.name);
  Reject(expected + ")");
  return nullptr;
}

namespace Cells {

void Cross(const TableCell& cell, bool& flag) {
  const std::string text = cell.Text();
  // Assigns the flag in every case, unlike TableCell::Read, which keeps the old value on an error.
  // A capital "X" is therefore logged and also sets the flag to false.
  flag = text == "x";
  if (!flag && !text.empty()) cell.Reject("\"x\", the yes of this column");
}
void True(const TableCell& cell, bool& flag) {
  const std::string text = cell.Text();
  flag = EqualsIgnoringCase(text, "true");
  if (!flag && !text.empty() && !EqualsIgnoringCase(text, "false")) cell.Reject("\"true\" or \"false\"");
}
void Texts(const TableCell& cell, std::vector<std::string>& texts) {
  texts = cell.Split(';');
  std::erase(texts, "");
}
void List(const TableCell& cell, std::vector<std::string>& texts) {
  texts.clear();
  if (!cell.Value().isList() && !cell.Text().empty()) cell.Reject("list");
  for (const CustomJSONObject& text : cell.Value()) texts.push_back(text.s());
}
void Numbers(const TableCell& cell, std::vector<int32_t>& numbers) {
  numbers.clear();
  // Pieces that don't parse are dropped without a log entry: "3;x;5" gives 3 and 5.
  for (const std::string& piece : cell.Split(';'))
    if (int32_t number = 0; TryParseInt32(piece, number)) numbers.push_back(number);
}

}  // namespace Cells

namespace {

/// A table that the game has loaded: its rows, and the names of the columns that any reader has asked for.
struct SeenTable {
  std::vector<TableRow> rows;
  std::set<std::string, std::less<>> columns;
};
RunState<OrderedMap<std::string, SeenTable>> SeenTables;

/// Returns an id for a row of a table that is a list. The rows of a list have no keys that could be their
/// ids. The id is therefore the text of the first cell or, if that is empty, the position of the row.
std::string NameOf(const CustomJSONObject& cells, int place) {
  const CustomJSONObject first = cells.count() > 0 ? *cells.begin() : CustomJSONObject();
  // Only a text or an integer can serve as an id. In the third place of a list, a row whose first
  // cell is 7 gets the id "7", and a row whose first cell is a nested list gets "3".
  const std::string name = first.isText() || first.isInteger() ? first.ToString() : "";
  return name.empty() ? std::to_string(place) : name;
}

}  // namespace

std::vector<TableRow> RowsOf(const std::string& table, TableForm form) {
  CustomJSONObject rows = GameConfig::Instance()->GetConfig(table);
  if (form != TableForm::Rows) {
    // With two members, Sheet gives no rows, while FirstSheet goes on with the first member.
    // Returning here skips RowsIn, so this call leaves no trace in SeenTables.
    if (!rows.isDict() || rows.count() == 0 || (rows.count() > 1 && form == TableForm::Sheet)) return {};
    rows = *rows.begin();
    if (!rows.isDict()) return {};
  }
  return RowsIn(table, rows);
}

bool HasRows(const std::string& table) {
  const SeenTable* const seen = SeenTables->Find(table);
  // An entry alone proves nothing: RowsIn also makes one for a table without rows, and WithCell
  // makes one when it notes a column.
  return seen && !seen->rows.empty();
}

// Reading a table again replaces its remembered rows but keeps the columns noted so far, so
// several readers can share one table.
std::vector<TableRow> RowsIn(const std::string& table, const CustomJSONObject& rows) {
  std::vector<TableRow> found;
  // A negative count would turn into a huge number when cast to size_t, hence the lower limit of
  // 0.
  found.reserve(static_cast<size_t>(std::max(0, rows.count())));
  const auto take = [&](std::string id, const CustomJSONObject& cells) {
    if (cells.isDict())
      found.push_back({std::move(id), cells});
    else
      Log::Warning("[GameConfig] " + table + ", row " + id + ": " +
                   (cells.isNull() ? "null" : "\"" + cells.ToString() + "\"") + " is no row");
  };
  if (rows.isDict()) {
    for (const auto& [id, cells] : rows.Entries()) take(std::string(id), cells);
  } else {
    int place = 0;
    // The position also counts entries that are then rejected, so an id made from it matches the
    // place in the list.
    for (const CustomJSONObject& cells : rows) take(NameOf(cells, ++place), cells);
  }
  (*SeenTables)[table].rows = found;
  return found;
}

void WithCell(const std::string& table, const TableRow& row, std::string_view column,
              const std::function<void(const TableCell&)>& read) {
  CustomJSONObject value;
  if (!row.cells.TryGet(column, value)) return;
  std::set<std::string, std::less<>>& known = (*SeenTables)[table].columns;
  // The lookup by string_view comes first, so that a string is built only for a new column and not
  // for each cell.
  if (!known.contains(column)) known.emplace(column);
  // A null cell is skipped like a missing one, but only after its column has been noted. Otherwise
  // TellUnreadColumns would report a column that a reader does ask for.
  if (value.isNull()) return;
  // The cell only refers to the names of its table, row and column, so `read` must not keep it
  // after the call.
  const TableCell cell(table, row.id, column, value);
  try {
    read(cell);
  } catch (const Error& error) {
    cell.Reject("value for this column (" + error.Message() + ")");
  }
}

void TellUnreadColumns() {
  for (auto& [table, seen] : *SeenTables) {
    if (*CheckRows) (*CheckRows)(table, seen.rows);
    // Inserting a column also marks it as known, so each unread column is logged once, with the
    // first row that has it, and not for every row.
    for (const TableRow& row : seen.rows)
      for (const auto& [column, cell] : row.cells.Entries())
        if (seen.columns.insert(column).second)
          Log::Warning("[GameConfig] " + table + ", row " + row.id + ": nothing reads the column \"" +
                       column + "\"");
  }
  SeenTables->Clear();
}

}  // namespace tansy
