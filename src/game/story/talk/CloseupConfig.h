#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "base/EnumNames.h"
#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// Whether a line is said or thought.
enum class CloseupType : int32_t { say, think };
ENUM_NAMES(CloseupType, say, think)

/// One line of a dialogue: who says it, and what follows.
struct CloseupItem {
  std::string id;
  /// The speakers on the left and on the right, and how they move.
  std::array<std::string, 2> objectId;
  std::array<std::string, 2> anim;
  /// Empty for the last line.
  std::string nextId;
  std::string cutsceneName;
  /// A term.
  std::string text;
  CloseupType closeupType = CloseupType::say;
  std::string iconType;
  std::string tone;

  /// Where that character stands: 0 on the left, 1 on the right, -1 for one who isn't there.
  int32_t HasCharactor(const std::string& characterId) const;
};

/// The table of the dialogues.
class CloseupConfig {
 public:
  static CloseupConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const CloseupItem>;
  RowsById<CloseupItem> items;

  void Init();
  /// None for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }

 private:
  static inline RunState<CloseupConfig> current_;
};

}  // namespace tansy
