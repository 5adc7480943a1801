#pragma once

#include <cstddef>
#include <list>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

namespace tansy {

/// A cache with a limit for the total cost of its entries. When it is full, it drops the entries
/// that were not used for the longest time. Find allocates no memory.
template <class Value>
class RecentCache {
 public:
  explicit RecentCache(size_t limit) : limit_(limit) {}

  Value* Find(std::string_view key) {
    const auto place = places_.find(key);
    if (place == places_.end()) return nullptr;
    entries_.splice(entries_.begin(), entries_, place->second);
    return &place->second->value;
  }

  /// Adds an entry for a key that the cache lacks. The returned reference is valid until the next call of
  /// `Add`, which may drop the entry.
  Value& Add(std::string_view key, Value value, size_t cost = 1) {
    entries_.push_front({std::string(key), std::move(value), cost});
    places_[entries_.front().key] = entries_.begin();
    for (total_ += cost; total_ > limit_ && entries_.size() > 1; entries_.pop_back()) {
      total_ -= entries_.back().cost;
      places_.erase(entries_.back().key);
    }
    return entries_.front().value;
  }

 private:
  struct Entry {
    std::string key;
    Value value;
    size_t cost;
  };

  size_t limit_;
  size_t total_ = 0;
  std::list<Entry> entries_;
  // The keys are views of the strings in entries_.
  std::unordered_map<std::string_view, typename std::list<Entry>::iterator> places_;
};

}  // namespace tansy
