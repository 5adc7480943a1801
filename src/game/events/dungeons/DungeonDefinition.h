#pragma once

#include <cstdint>
#include <string>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

enum class DungeonState : int32_t {
  none,
  /// The one before it has to be finished first.
  locked,
  conduct,
  finished
};
ENUM_NAMES(DungeonState, none, locked, conduct, finished)

/// A side board that the story leads to, with what the list of them shows in each of its states.
/// None ships, so nothing reads the table "MergeDungeonSummary" at the start.
class DungeonDefinition {
 public:
  using ByState = OrderedMap<DungeonState, std::string>;

  /// The name of its board.
  std::string type;
  /// What else it offers; empty without any.
  std::string function;
  ByState bgDic, photoDic, titleDic, desDic;

  // Empty where the table says nothing.
  std::string GetBg(DungeonState state) const { return Of(bgDic, state); }
  std::string GetPhoto(DungeonState state) const { return Of(photoDic, state); }
  std::string GetTitle(DungeonState state) const { return Of(titleDic, state); }
  std::string GetDescription(DungeonState state) const { return Of(desDic, state); }
  void AddBg(DungeonState state, std::string sprite) { bgDic.Set(state, std::move(sprite)); }
  void AddPhoto(DungeonState state, std::string sprite) { photoDic.Set(state, std::move(sprite)); }
  void AddTitle(DungeonState state, std::string term) { titleDic.Set(state, std::move(term)); }
  void AddDescription(DungeonState state, std::string term) { desDic.Set(state, std::move(term)); }

  static inline RunState<OrderedMap<std::string, DungeonDefinition>> DungeonDefDic;
  /// Those whose area is open, as of the last question. One that loses its area keeps its state.
  static inline RunState<OrderedMap<std::string, DungeonState>> DungeonStateDic;

  static void LoadDungeonDefinitions();
  static void CheckDungeonsState();
  static const OrderedMap<std::string, DungeonState>& GetCurrentDungeonState();
  static DungeonState GetDungeonState(const std::string& type);
  // Reported once for each game.
  static void DungeonFistOpen(const std::string& type);
  static void DungeonEnd(const std::string& type);

 private:
  static std::string Of(const ByState& texts, DungeonState state) {
    const std::string* const text = texts.Find(state);
    return text ? *text : "";
  }
};

}  // namespace tansy
