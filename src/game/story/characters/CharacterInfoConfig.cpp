/*
 * Loads the tables of characters and facts, and converts single rows to and from JSON. For each
 * item type, `TextsOf` returns one list that pairs a key with a string member. Reading the table,
 * reading JSON and writing JSON all go through this list, so a string member that is missing there
 * is neither loaded nor saved. `Init` fills the lookup by id first and then builds the plain list
 * of characters from it.
 */
#include "game/story/characters/CharacterInfoConfig.h"

#include <utility>

#include "game/shell/tables/TableReader.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

namespace {

/// The string members of `Item`, each with the column of the table that it is read from.
template <class Key, class Item>
using Texts = std::vector<std::pair<Key, std::string Item::*>>;

// The argument only selects the overload, and its value isn't used. `ScreenIndex` is absent
// because it is a number and has no column, so the JSON code handles it separately.
const Texts<KeyCharacterInfoEnum, CharacterInfoItem>& TextsOf(const CharacterInfoItem&) {
  using Item = CharacterInfoItem;
  using enum KeyCharacterInfoEnum;
  static const Texts<KeyCharacterInfoEnum, Item> texts = {
      {CharacterId, &Item::characterId},   {Name, &Item::name},           {FullName, &Item::fullName},
      {Relationship, &Item::relationship}, {Biography, &Item::biography}, {TaskID, &Item::taskId}};
  return texts;
}

const Texts<KeyFunFactsEnum, FunFactItem>& TextsOf(const FunFactItem&) {
  using Item = FunFactItem;
  using enum KeyFunFactsEnum;
  static const Texts<KeyFunFactsEnum, Item> texts = {{FunFactID, &Item::funFactId},
                                                     {CharacterID, &Item::characterId},
                                                     {Text, &Item::text},
                                                     {TaskID, &Item::taskId}};
  return texts;
}

template <class Item>
std::vector<Item> Read(const char* table) {
  std::vector<Item> items;
  for (const TableRow& row : RowsOf(table, TableForm::FirstSheet)) {
    // Appended before its cells are read, so each row yields one item and the order of the rows is
    // kept. `Init` relies on this order for `screenIndex`.
    Item& item = items.emplace_back();
    for (const auto& [key, text] : TextsOf(item))
      WithCell(table, row, EnumText(key), [&](const TableCell& cell) { cell.Read(item.*text); });
  }
  return items;
}

template <class Item>
void ReadTexts(Item& item, const CustomJSONObject& json) {
  for (const auto& [key, text] : TextsOf(item)) item.*text = json.GetString(EnumText(key));
}

}  // namespace

void CharacterInfoConfig::Init() {
  const auto& [characters, facts] = CharacterInfoEnums::fileNames;
  std::vector<CharacterInfoItem> rows = Read<CharacterInfoItem>(characters);
  // Numbers the rows while they are still in table order: the first row gets 0, the third gets 2.
  // `rows` is moved away in the next step.
  for (size_t i = 0; i < rows.size(); ++i) rows[i].screenIndex = static_cast<int32_t>(i);
  characterInfos.Fill(characters, std::move(rows), &CharacterInfoItem::characterId);
  // Without this, a second `Init` would list the characters twice.
  characterList.clear();
  for (const auto& [id, character] : characterInfos) characterList.push_back(character);
  funfacts.Fill(facts, Read<FunFactItem>(facts), &FunFactItem::funFactId);
}

CharacterInfoItem::CharacterInfoItem(const CustomJSONObject& json)
    : screenIndex(json.GetInt(EnumText(KeyCharacterInfoEnum::ScreenIndex))) {
  ReadTexts(*this, json);
}

std::string CharacterInfoItem::GetJsonData() const {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  for (const auto& [key, text] : TextsOf(*this)) {
    // `TextsOf` has no entry for the number, so it is set here, just before `TaskID`. The keys are
    // thus set in the order of the enum.
    if (key == KeyCharacterInfoEnum::TaskID)
      json.Set(EnumText(KeyCharacterInfoEnum::ScreenIndex), screenIndex);
    json.Set(EnumText(key), this->*text);
  }
  return CustomJSON::Serialize(json, true);
}

FunFactItem::FunFactItem(const CustomJSONObject& json) { ReadTexts(*this, json); }

std::string FunFactItem::GetJsonData() const {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  for (const auto& [key, text] : TextsOf(*this)) json.Set(EnumText(key), this->*text);
  return CustomJSON::Serialize(json, true);
}

}  // namespace tansy
