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

class CustomJSONObject;

/// The columns of the table of characters, and the keys of `CharacterInfoItem` in JSON. `ScreenIndex` is only
/// a key in JSON, not a column.
enum class KeyCharacterInfoEnum { CharacterId, Name, FullName, Relationship, Biography, ScreenIndex, TaskID };
ENUM_NAMES(KeyCharacterInfoEnum, CharacterId, Name, FullName, Relationship, Biography, ScreenIndex, TaskID)
/// The columns of the table of facts, and the keys of `FunFactItem` in JSON.
enum class KeyFunFactsEnum { FunFactID, CharacterID, Text, TaskID };
ENUM_NAMES(KeyFunFactsEnum, FunFactID, CharacterID, Text, TaskID)

namespace CharacterInfoEnums {

inline constexpr std::array fileNames = {"CharacterInfo", "FunFacts"};

}  // namespace CharacterInfoEnums

/// A character of the story. `name`, `fullName`, `relationship` and `biography` are keys for `Texts::Get`.
struct CharacterInfoItem {
  std::string characterId;
  std::string name;
  std::string fullName;
  std::string relationship;
  std::string biography;
  /// Index of the character's row in the table.
  int32_t screenIndex = 0;
  std::string taskId;

  CharacterInfoItem() = default;
  /// Reads the JSON object that `GetJsonData` writes.
  explicit CharacterInfoItem(const CustomJSONObject& json);
  std::string GetJsonData() const;
  std::string ToString() const { return "[CharacterInfoItem]" + characterId; }
};

/// A fact about a character. `text` is a key for `Texts::Get`.
struct FunFactItem {
  std::string funFactId;
  std::string characterId;
  std::string text;
  std::string taskId;

  FunFactItem() = default;
  explicit FunFactItem(std::string itsCharacter) : characterId(std::move(itsCharacter)) {}
  /// Reads the JSON object that `GetJsonData` writes.
  explicit FunFactItem(const CustomJSONObject& json);
  std::string GetJsonData() const;
};

/// The content of a box with a character's picture. Unused by this game.
struct CharacterInfoBoxData {
  std::string cid;
  bool highLight = false;
};

/// The tables of the characters and of the facts about them.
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
