#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Log.h"
#include "base/OrderedMap.h"

namespace tansy {

/// The rows of a table by their ids, in the order of the table. A row that a caller holds stays valid when
/// the table is read again.
///
///     items.Fill("ObjectConfig", ReadTable("ObjectConfig", columns), &MapObjectItem::id);
template <class Row>
class RowsById : public OrderedMap<std::string, std::shared_ptr<const Row>> {
 public:
  using RowRef = std::shared_ptr<const Row>;

  /// Returns the row with this id; nullptr if there is none.
  RowRef Get(const std::string& id) const {
    const RowRef* const row = this->Find(id);
    return row ? *row : nullptr;
  }

  /// Replaces all rows. Leaves out rows without an id, and rows whose id has occurred before.
  template <class Owner>
  void Fill(const std::string& table, std::vector<Row> rows, std::string Owner::*id) {
    this->Clear();
    for (Row& row : rows) {
      const std::string key = row.*id;
      if (this->Has(key))
        Log::Warning(table + " has two rows for " + key);
      else if (!key.empty())
        this->Add(key, std::make_shared<const Row>(std::move(row)));
    }
  }
};

}  // namespace tansy
