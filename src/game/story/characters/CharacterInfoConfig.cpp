#include "game/story/characters/CharacterInfoConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void CharacterInfoConfig::Init() {
  static const TableColumns<CharacterInfoItem> characters = {
      {"CharacterId", &CharacterInfoItem::characterId}, {"Name", &CharacterInfoItem::name},
      {"FullName", &CharacterInfoItem::fullName},       {"Relationship", &CharacterInfoItem::relationship},
      {"Biography", &CharacterInfoItem::biography},     {"TaskID", &CharacterInfoItem::taskId},
  };
  static const TableColumns<FunFactItem> facts = {
      {"FunFactID", &FunFactItem::funFactId},
      {"CharacterID", &FunFactItem::characterId},
      {"Text", &FunFactItem::text},
      {"TaskID", &FunFactItem::taskId},
  };

  std::vector<CharacterInfoItem> rows = ReadTable("CharacterInfo", characters, TableForm::Sheet);
  for (size_t i = 0; i < rows.size(); ++i) rows[i].screenIndex = static_cast<int32_t>(i);
  characterInfos.Fill("CharacterInfo", std::move(rows), &CharacterInfoItem::characterId);
  characterList.clear();
  for (const auto& [id, character] : characterInfos) characterList.push_back(character);
  funfacts.Fill("FunFacts", ReadTable("FunFacts", facts, TableForm::Sheet), &FunFactItem::funFactId);
}

}  // namespace tansy
