#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// Whether a line is said or thought.
enum class CloseupType : int32_t { say, think };
ENUM_NAMES(CloseupType, say, think)

/// A line of a dialogue.
struct CloseupItem {
  std::string id;
  /// Ids of the characters on the left and on the right.
  std::array<std::string, 2> objectId;
  /// Animations of the characters on the left and on the right.
  std::array<std::string, 2> anim;
  /// Id of the next line; empty for the last one.
  std::string nextId;
  std::string cutsceneName;
  /// The text of the line, as a key for `Texts::Get`.
  std::string text;
  CloseupType closeupType = CloseupType::say;
  std::string iconType;
  std::string tone;

  /// Returns where a character stands: 0 on the left, 1 on the right, -1 if they aren't there.
  /// Unused by this game.
  int32_t HasCharactor(const std::string& characterId) const;
  /// Returns the name of the skin with which a character shows their animation; empty if nobody stands there.
  /// `index` is 0 for the character on the left, 1 for the one on the right. Unused by this game.
  std::string SkinName(size_t index) const;
};

/// The table of the dialogues.
class CloseupConfig {
 public:
  static CloseupConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const CloseupItem>;
  RowsById<CloseupItem> items;

  void Init();
  /// Returns nullptr for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Returns the ids of all lines. Unused by this game.
  std::vector<std::string> GetItemKeys() const;

 private:
  static inline RunState<CloseupConfig> current_;
};

}  // namespace tansy
