#pragma once

#include <string>
#include <vector>

#include "base/Json.h"
#include "base/Members.h"
#include "base/OrderedMap.h"

namespace tansy {

/// The developers' messages to the player. They are written by hand in a file,
/// and each of them reaches the game once, when it starts.
class NativeMessages {
 public:
  struct Outgoing {
    std::string method, text;
  };

  NativeMessages(std::string letters, std::string file);

  /// Returns the messages for this start. A message with "start": N waits for the
  /// Nth start, so that new players aren't interrupted in their first minutes.
  std::vector<Outgoing> TakeDueMessages();
  /// Called when the game has stored the received messages in the player's saved data. `WriteDown` then marks
  /// them as sent. If the game ends before that, they are sent again at the next start.
  void ConfirmStored() { isSettled_ = book_.starts > 0; }
  /// Saves the list of sent messages in a file. Must be called after the player's saved data was written to
  /// the disk: otherwise, if the game ended in between, the messages and their gifts would be lost.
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
