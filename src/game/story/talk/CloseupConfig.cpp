/*
 * Reads the dialogue table into rows that are found by their id, and answers questions about the
 * two characters of a line.
 */
#include "game/story/talk/CloseupConfig.h"

#include <algorithm>

#include "game/shell/tables/TableReader.h"

namespace tansy {

int32_t CloseupItem::HasCharactor(const std::string& characterId) const {
  const auto found = std::ranges::find(objectId, characterId);
  // An empty slot holds an empty id, so a search for an empty id would find that slot; it gives -1
  // instead.
  return found == objectId.end() || characterId.empty() ? -1 : static_cast<int32_t>(found - objectId.begin());
}

std::string CloseupItem::SkinName(size_t index) const {
  const std::string& character = objectId[index];
  if (character.empty()) return {};
  // "Ghost" has the same skin for every animation. Another id, such as "Cat" with the animation
  // "Idle", gives "Cat_Idle".
  return character == "Ghost" ? "P0_None" : character + "_" + anim[index];
}

std::vector<std::string> CloseupConfig::GetItemKeys() const {
  std::vector<std::string> keys;
  for (const auto& [id, line] : items) keys.push_back(id);
  return keys;
}

void CloseupConfig::Init() {
  using Item = CloseupItem;
  static const TableColumns<Item> columns = {
      {"DialogueID", &Item::id},
      {"obj", [](Item& item, const TableCell& cell) { cell.Read(item.objectId[0]); }},
      {"anim", [](Item& item, const TableCell& cell) { cell.Read(item.anim[0]); }},
      {"next", &Item::nextId},
      {"obj2", [](Item& item, const TableCell& cell) { cell.Read(item.objectId[1]); }},
      {"anim2", [](Item& item, const TableCell& cell) { cell.Read(item.anim[1]); }},
      {"cutsceneName", &Item::cutsceneName},
      {"Text", &Item::text},
      {"TextType",
       [](Item& item, const TableCell& cell) {
         // Any other text, or none, leaves the line at its default, `CloseupType::say`.
         if (cell.Text() == "think") item.closeupType = CloseupType::think;
       }},
      {"IconType", &Item::iconType},
      {"Tone", &Item::tone},
  };

  items.Fill("Closeup", ReadTable("Closeup", columns), &Item::id);
}

}  // namespace tansy
