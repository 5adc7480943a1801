#pragma once

#include <cstdint>
#include <string>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

enum class DungeonState : int32_t {
  /// The story has not reached the side board yet.
  none,
  /// The previous side board has to be finished first.
  locked,
  /// The player can play the side board.
  conduct,
  finished
};
ENUM_NAMES(DungeonState, none, locked, conduct, finished)

/// A side board: an additional merge board that the story opens. Has texts and pictures for each state.
class DungeonDefinition {
 public:
  using ByState = OrderedMap<DungeonState, std::string>;

  /// The name of the side board.
  std::string type;
  /// The text in the column "Function" of the table "MergeDungeonSummary"; empty if there is none.
  /// Unused by this game.
  std::string function;
  ByState bgDic, photoDic, titleDic, desDic;

  // These functions return the text or picture for a state; empty if the table has none.
  std::string GetBg(DungeonState state) const { return Of(bgDic, state); }
  std::string GetPhoto(DungeonState state) const { return Of(photoDic, state); }
  std::string GetTitle(DungeonState state) const { return Of(titleDic, state); }
  std::string GetDescription(DungeonState state) const { return Of(desDic, state); }
  void AddBg(DungeonState state, std::string sprite) { bgDic.Set(state, std::move(sprite)); }
  void AddPhoto(DungeonState state, std::string sprite) { photoDic.Set(state, std::move(sprite)); }
  void AddTitle(DungeonState state, std::string term) { titleDic.Set(state, std::move(term)); }
  void AddDescription(DungeonState state, std::string term) { desDic.Set(state, std::move(term)); }

  static inline RunState<OrderedMap<std::string, DungeonDefinition>> DungeonDefDic;
  /// The state of each side board that the story has reached, as of the last call of `CheckDungeonsState`.
  static inline RunState<OrderedMap<std::string, DungeonState>> DungeonStateDic;

  /// Reads the table "MergeDungeonSummary", which doesn't ship. Unused while the event is switched off.
  static void LoadDungeonDefinitions();
  static void CheckDungeonsState();
  static const OrderedMap<std::string, DungeonState>& GetCurrentDungeonState();
  static DungeonState GetDungeonState(const std::string& type);
  /// Reports the start of a side board to analytics, once for each player.
  static void DungeonFistOpen(const std::string& type);
  /// Reports the end of a side board to analytics, once for each player.
  static void DungeonEnd(const std::string& type);

 private:
  static std::string Of(const ByState& texts, DungeonState state) {
    const std::string* const text = texts.Find(state);
    return text ? *text : "";
  }
};

}  // namespace tansy
