#pragma once

#include <string>
#include <vector>

#include "base/Json.h"
#include "base/Members.h"
#include "base/OrderedMap.h"

namespace tansy {

/// What the makers have to say to the player. It stands in a file that is written by hand, and each of it
/// reaches the game once, at one of its starts.
class NativeMessages {
 public:
  struct Outgoing {
    std::string method, text;
  };

  NativeMessages(std::string letters, std::string file)
      : letters_(std::move(letters)), file_(std::move(file)) {}

  /// What this start brings. A letter with "start" waits for that one, so that nobody is greeted in his first
  /// minutes.
  std::vector<Outgoing> Collect();
  /// The game keeps by itself what it was sent. When it ends before that, the next start brings it again.
  void Settle() { isSettled_ = book_.starts > 0; }
  /// Notes what was settled. Called after the store was written: a message that is only in memory would be
  /// lost with its gift if the game ended now.
  void WriteDown();

 private:
  struct Book {
    int32_t starts = 0;
    OrderedSet<std::string> sent;
    MEMBERS(Book, starts, sent)
  };
  static Outgoing Write(const Json& letter);

  std::string letters_, file_;
  Book book_;
  bool isSettled_ = false;
};

}  // namespace tansy
