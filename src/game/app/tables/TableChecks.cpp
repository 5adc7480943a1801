/*
 * Checks tables after loading and only logs what it finds. `Columns` ties a column of a table to a
 * function that tells whether a name exists, and to the words for the message. `CheckNames` picks
 * the entries for one table, `EachName` takes the names out of each matching cell, and the
 * column's function looks them up in the loaded tables, texts or assets, so these must be ready
 * first. `TellUnpackedTables` works separately and compares the table files with the packed
 * configuration.
 */
#include "game/app/tables/TableChecks.h"

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <ranges>

#include "base/Format.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentJson.h"
#include "engine/assets/Texts.h"
#include "engine/effects/Animator.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/rewards/LootTable.h"
#include "game/book/UI_BookToggle_Item.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/map/skins/SkinConfig.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/shell/tables/TableReader.h"
#include "game/story/tasks/TaskConfig.h"
#include "sdk/foundation/core/ConfigService.h"

namespace tansy {

namespace {

// The checks from here on share the signature of `NameColumn::exists`, so that `Columns` can hold
// them as plain function pointers.
bool IsItem(const std::string& name) { return MergeItemDefinition::Find(name) != nullptr; }
bool IsAsset(const std::string& name) { return Assets::Has(name); }
bool IsTerm(const std::string& name) { return Texts::Find(name).has_value(); }
bool IsTask(const std::string& name) { return TaskConfig::Current().GetItem(name) != nullptr; }
bool IsInTown(const std::string& name) { return MapObjectConfig::Current().GetItem(name) != nullptr; }
bool IsArea(const std::string& name) { return AreaConfig::Current().GetItem(name) != nullptr; }
bool HasLooks(const std::string& id) { return !SkinConfig::Current().GetItems(id).empty(); }
/// Whether the people in town have an animation with this name.
bool IsAction(const std::string& name) {
  // If the animation data can't be loaded, no name counts as known, so each action that
  // `CheckNames` looks up gets a warning.
  const auto people = Assets::Load<AnimatorData>("TownPeople");
  return people && people->states.Has(name);
}
// A new family letter must be in `SameKindInOrder` to pass, and the words "letter from A to K" in
// `Columns` must then change too.
bool IsFamily(const std::string& name) {
  return std::ranges::count(MergeItemDefinition::SameKindInOrder, name) > 0;
}
/// Whether a pack of collectible photos can use the name to choose its photos. The name is either a tag that
/// photos have, or a pool from which such a tag is chosen at random.
bool IsDrawn(const std::string& name) {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  return cards.cardListByTag.Has(name) || cards.pondDic.Has(name);
}

/// Whether the name is a range of items, such as "ObjectRange_3_8". Which items a range contains depends on
/// the player's progress, so a range that is empty now is valid as well.
bool IsRange(const std::string& name) {
  if (!name.starts_with("ObjectRange_")) return false;
  // "ObjectRange_3_8" splits into "ObjectRange", "3" and "8" and passes because 3 is not above 8.
  // "ObjectRange_3" has only two parts and "ObjectRange_8_3" has its bounds reversed, so both
  // fail. Equal bounds pass.
  const std::vector<std::string> parts = Split(name, "_");
  int32_t least = 0, most = 0;
  return parts.size() == 3 && TryParseInt32(parts[1], least) && TryParseInt32(parts[2], most) &&
         least <= most;
}
// Tries the kinds of reward in turn. Once the name is found as a loot table, only its pool
// decides: if `HasMergeRewardItem` is false the name fails, and it isn't tried as a currency any
// more.
bool IsReward(const std::string& name) {
  if (IsItem(name) || IsRange(name)) return true;
  const auto loot = LootTable::LootTableDic->Get(name);
  return loot ? loot->pool.HasMergeRewardItem() : MergeRewardItem{name, 1, ""}.IsKnown();
}
/// Whether the name is an item, or a loot table or range that yields only items and no currencies.
bool IsThing(const std::string& name) {
  // `all_of` is true for an empty list, so a range that yields nothing at the moment passes. That
  // is also why `IsReward` has to be asked as well: an unknown name with no potential items would
  // otherwise pass too.
  return IsReward(name) && std::ranges::all_of(MergeRewardItem::GetPotentialDefinitions(name), IsItem);
}
bool IsFixedReward(const std::string& name) { return name == "calc" || IsReward(name); }
// The cell holds only the last part of the term: "12" is looked up as "Orders/12", while the
// warning shows "12".
bool IsOrderTerm(const std::string& name) { return IsTerm("Orders/" + name); }
/// Whether the name is valid as the task that opens an area: a story task, or "PendingEditing", which keeps
/// the area closed.
bool IsOpening(const std::string& name) { return name == "PendingEditing" || IsTask(name); }
// Any text that parses as a number passes, since `level` only receives the result. A reference to
// another row is looked up in the dictionary of "order", so that table must have been read
// completely.
bool IsCondition(const std::string& name) {
  int32_t level = 0;
  return TryParseInt32(name, level) || IsItem(name) ||
         TaskOrderFixedDefinition::TotalDefinitionDict->Has(name);
}

// The words up to `Drawn` are used as `kind`, those from `NoOrder` on as `effect`. `CheckNames`
// joins them into one sentence, so a kind must fit after "names no" and an effect must be a clause
// of its own: LevelAndReward, row 7, "Reward3": "Gem_9" names no item, loot table or currency; it
// waits in the reward box, where no player sees it.
constexpr std::string_view Item = "item of MergeObjectConfig", Thing = "item or loot table of items",
                           Reward = "item, loot table or currency", Term = "term in texts/",
                           Picture = "picture, item or template", Task = "task of TaskConfig",
                           InTown = "row of ObjectConfig", Action = "state in data/TownPeople.json",
                           Drawn = "tag or pool of photos", NoOrder = "no customer asks for it",
                           NoPicture = "nothing is shown there", Key = "players see the key itself",
                           Still = "people stand still instead",
                           Waits = "it waits in the reward box, where no player sees it";

// `CheckNames` takes the first entry that fits, so a second entry for the same column would have
// no effect. Only digits are cut off a column's name, which is why "Item_" keeps its underscore to
// cover "Item_1" and "Item_2". "Conditions_Target_1" itself ends in a digit and covers just that
// one column.
constexpr NameColumn Columns[] = {
    {"MergeObjectConfig", "PrefabName", "line in items/board.json", IsAsset, "the board shows a 🎁"},
    {"MergeObjectConfig", "Key - Name", Term, IsTerm, Key},
    {"MergeObjectConfig", "Key - Desc", Term, IsTerm, Key},
    {"MergeObjectConfig", "Key - Chain", Term, IsTerm, Key},
    {"MergeObjectConfig", "SameKind", "letter from A to K", IsFamily, "no range of items contains it"},
    {"MergeObjectConfig", "Default Output", Item, IsItem, "two of them don't merge"},
    {"MergeObjectConfig", "Origin", Item, IsItem, "its tip shows an empty place"},
    {"MergeObjectConfig", "FixdSpawn", Item, IsItem, "a merge doesn't bring it"},
    {"MergeObjectConfig", "BubbleDieCoin", Item, IsItem, "the bubble leaves nothing"},
    {"MergeObjectConfig", "Pond", Reward, IsReward, "it gives nothing"},
    {"MergeObjectConfig", "Strength", Reward, IsReward, Waits},
    {"MergeObjectConfig", "DieCreate", Thing, IsThing, "the cell stays empty"},
    {"MergeObjectConfig", "AutomaticOutput", Thing, IsThing, "it gives nothing"},
    {"MergeObjectConfig", "EatenProps", Thing, IsThing, "it can't be fed"},
    {"MergeObjectConfig", "PrefabUnlockReward", Reward, IsReward, Waits},
    {"MergeObjectConfig", "BookType", "page of the collection book", UI_BookToggle_Item::IsPage,
     "the book gets a page whose tab is empty"},
    {"SpecialEatenPropsPond", "PrefabName", Item, IsItem, "the row is unused"},
    {"SpecialEatenPropsPond", "EatenProps", Thing, IsThing, "it can't be fed"},
    {"LootTable", "Item_", Reward, IsReward, "it gives nothing"},
    {"LevelAndReward", "Reward", Reward, IsReward, Waits},
    {"LevelAndReward", "store", Item, IsItem, "it can't go into the bag"},
    {"order", "Price", Item, IsItem, NoOrder},
    {"order", "Reward", Reward, IsFixedReward, Waits},
    {"order", "Conditions_Target_1", "level, item or row of this table", IsCondition, NoOrder},
    {"RandomOrder", "Uid", "term \"Orders/...\" in texts/", IsOrderTerm,
     "the card shows the customer's name"},
    {"RandomOrder", "Price", Item, IsItem, NoOrder},
    {"RandomOrder", "Reward", Reward, IsReward, Waits},
    {"TimedOrder", "Price", Item, IsItem, NoOrder},
    {"TimedOrder", "Reward", Reward, IsReward, Waits},
    {"TaskConfig", "areaId", "area of AreaConfig", IsArea, "the task counts for no area"},
    {"TaskConfig", "need_items", Item, IsItem, "the task can't be done"},
    {"TaskConfig", "reward_exp", Reward, IsReward, Waits},
    {"TaskConfig", "reward_item", Reward, IsReward, Waits},
    {"TaskConfig", "TaskDescribe", Term, IsTerm, Key},
    {"AreaConfig", "active", Task, IsOpening, "it never opens the area"},
    {"AreaConfig", "finish", Task, IsTask, "the area is never finished"},
    {"AreaConfig", "Reward", Reward, IsReward, Waits},
    {"AreaConfig", "K-Title", Term, IsTerm, Key},
    {"ObjectConfig", "skinId", "id of SkinConfig", HasLooks, "the player can't choose its look"},
    {"MapPointConfig", "active", Task, IsTask, "the point stays as before the task"},
    {"MapPointConfig", "sAction_active", Action, IsAction, Still},
    {"MapPointConfig", "sAction_inactive", Action, IsAction, Still},
    {"MapPointConfig", "mActions_active", Action, IsAction, Still},
    {"CharactorMoveAnimConfig", "id", InTown, IsInTown, "the row is unused"},
    {"TalkConfig", "objectId", InTown, IsInTown, "the line is never said"},
    {"TalkConfig", "talkKey", Term, IsTerm, Key},
    {"TalkConfig", "talkKey_inactive", Term, IsTerm, Key},
    {"DressupGroup", "Objects", InTown, IsInTown, "the decoration doesn't change it"},
    {"DressupGroup", "PreviewObjects", InTown, IsInTown, "the preview doesn't change it"},
    {"DressupConfig", "Icon", Picture, IsAsset, NoPicture},
    {"CollectCards", "Prefab", Picture, IsAsset, NoPicture},
    {"CollectCards", "Pond", Drawn, IsDrawn, "the parcel is empty"},
    {"CollectCards", "Key_Name", Term, IsTerm, Key},
    {"CollectCards", "Group_Icon", Picture, IsAsset, NoPicture},
    {"CollectCards", "Group_Name", Term, IsTerm, Key},
    {"Lootable_CollectCards", "Default_Item", Drawn, IsDrawn, "nothing is drawn for it"},
    {"Lootable_CollectCards", "Item_", Drawn, IsDrawn, "nothing is drawn for it"},
    {"leaderboard", "Reward", Reward, IsReward, Waits},
    {"MergeBattlepass", "Reward_Free", Reward, IsReward, Waits},
    {"MergeBattlepass", "Reward_Unlock", Reward, IsReward, Waits},
    {"MergeShopPayConfig", "Default Reward", Reward, IsReward, Waits},
    {"MergeShopPayConfig", "Icon Prefab", Picture, IsAsset, NoPicture},
    {"MergeGiftBagConfig", "Reward", Reward, IsReward, Waits},
    {"MergeGiftBagConfig", "PagName", Term, IsTerm, Key},
};

/// Calls `check` with each name in a cell. A text such as "Coin_1,2;EXP_1" contains the names "Coin_1" and
/// "EXP_1". A cell can also be a list of such texts.
template <class Check>
void EachName(const CustomJSONObject& cell, const Check& check) {
  if (cell.isList()) {
    for (const CustomJSONObject& one : cell) EachName(one, check);
    return;
  }
  // The pieces below are views into this string, so it has to live as long as the loop.
  const std::string text = cell.s();
  for (const auto piece : std::views::split(std::string_view(text), ';')) {
    const std::string_view entry(piece.begin(), piece.end());
    // In "Coin_1,2" the comma is at index 6, which leaves "Coin_1". Without a comma, `find`
    // returns `npos` and the whole entry is the name. Empty entries, as after a closing ";", are
    // skipped. Spaces stay part of the name.
    if (const std::string name(entry.substr(0, entry.find(','))); !name.empty()) check(name);
  }
}

/// Whether the table in the configuration document equals `written`, the content of the table's file.
/// Comparing dates isn't enough: copying the file or editing a comment in it also changes its date.
bool IsPacked(const std::string& table, const Json& written) {
  // The file "Document" isn't a table. It contains several small members of the configuration document.
  if (table == "Document" && written.IsObject())
    return std::ranges::all_of(written.Members(),
                               [](const JsonMember& one) { return IsPacked(one.name, one.value); });
  // Compares the contents as text. A table that the configuration lacks gives an empty text and so
  // differs from a file with content.
  return Osprey::Config::ConfigService::GetJson(table) == written.ToText();
}

}  // namespace

std::span<const NameColumn> NameColumns() { return Columns; }

void CheckNames(const std::string& table, const std::vector<TableRow>& rows) {
  // Narrowing the list once per table saves searching all of `Columns` for each cell, and lets
  // tables without such columns return early.
  std::vector<NameColumn> columns;
  std::ranges::copy_if(Columns, std::back_inserter(columns),
                       [&table](const NameColumn& column) { return column.table == table; });
  if (columns.empty()) return;
  for (const TableRow& row : rows)
    for (const CustomJSONDict::Entry& cell : *row.cells.dict()) {
      const std::string_view name = cell.Key();
      // In "Reward3" the last character that is no digit is at index 5, so the first 6 characters
      // remain: "Reward". For a name made only of digits, `npos` plus 1 wraps to 0, and the empty
      // result fits no entry.
      const std::string_view unnumbered = name.substr(0, name.find_last_not_of("0123456789") + 1);
      const auto column = std::ranges::find_if(
          columns, [&](const NameColumn& one) { return one.column == name || one.column == unnumbered; });
      if (column == columns.end()) continue;
      EachName(cell.value, [&](const std::string& named) {
        if (!column->exists(named))
          Log::Warning(Format("[GameConfig] {0}, row {1}, \"{2}\": \"{3}\" names no {4}; {5}", table, row.id,
                              name, named, column->kind, column->effect));
      });
    }
}

void TellUnpackedTables() {
  namespace fs = std::filesystem;
  const fs::path folder = Folders::Data();
  std::error_code missing;
  // With an error code, `last_write_time` doesn't throw but returns the smallest possible time. If
  // the packed document is missing, the files therefore count as newer and their content decides.
  // A file whose own date can't be read is passed over.
  const fs::file_time_type packed = fs::last_write_time(folder / "Resources/net_config.json", missing);
  // The date is a cheap first test, so only files newer than the document are read and compared.
  // The stem of "order.json" is "order", the name of the table.
  for (const std::string& file : Files::List(Folders::Data() + "/tables", "*.json"))
    if (fs::last_write_time(folder / "tables" / file, missing) > packed &&
        !IsPacked(fs::path(file).stem(), ReadContent("tables/" + file)))
      Log::Warning(
          Format("[GameConfig] tables/{0} has changed since Resources/net_config.json was packed; the "
                 "game plays the old table until tansy-pack has run",
                 file));
}

}  // namespace tansy
