#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Log.h"
#include "base/OrderedMap.h"

namespace tansy {

/// The rows of a table by their ids, in the order of the table. Whoever holds a row keeps it.
///
///     items.Fill("ObjectConfig", ReadTable("ObjectConfig", columns), &MapObjectItem::id);
template <class Row>
class RowsById : public OrderedMap<std::string, std::shared_ptr<const Row>> {
 public:
  using RowRef = std::shared_ptr<const Row>;

  /// None for an unknown id.
  RowRef Get(const std::string& id) const {
    const RowRef* const row = this->Find(id);
    return row ? *row : nullptr;
  }

  /// Rows without an id are left out, and so is a second one of the same id.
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
