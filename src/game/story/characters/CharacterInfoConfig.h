#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A character of the story. The texts are terms.
struct CharacterInfoItem {
  std::string characterId;
  std::string name;
  std::string fullName;
  std::string relationship;
  std::string biography;
  int32_t screenIndex = 0;
  std::string taskId;
};

/// Something to know of a character.
struct FunFactItem {
  std::string funFactId;
  std::string characterId;
  std::string text;
  std::string taskId;
};

/// The tables of the characters and of what there is to know of them.
class CharacterInfoConfig {
 public:
  static CharacterInfoConfig& Current() { return *current_; }

  RowsById<CharacterInfoItem> characterInfos;
  std::vector<std::shared_ptr<const CharacterInfoItem>> characterList;
  RowsById<FunFactItem> funfacts;

  void Init();

 private:
  static inline RunState<CharacterInfoConfig> current_;
};

}  // namespace tansy
