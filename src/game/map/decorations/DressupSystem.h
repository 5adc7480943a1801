#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/Registered.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The decorations that the player owns and has chosen. Each place of the map that can be decorated has
/// several looks. Every player has the first one; the others are won as board items.
class DressupSystem : public Singleton<DressupSystem> {
 public:
  /// The chosen look of each place, by the id of the place.
  OrderedMap<std::string, int32_t> saveDressIndexDict;
  /// The looks that the player has won, by the id of the place.
  OrderedMap<std::string, std::vector<int32_t>> saveOwnIndexDict;

  void InitSystem();

  // --- Owning ----------------------------------------------------------------------------------

  /// Gives the player the decoration that belongs to this board item, if there is one.
  void GetDress(const std::string& templateName);
  /// Finds the place and the look that belong to a board item. Returns false if the item isn't a decoration.
  bool GetDressInfoByMergeItemName(const std::string& templateName, std::string& indicatorId,
                                   int32_t& look) const;
  /// Whether the player has won this look. Ignore the result for the first look of a place: every player has
  /// that look without winning it.
  bool IsOwnDress(const std::string& indicatorId, int32_t look) const;
  /// Whether the player has won the decoration that belongs to this board item.
  bool ChickDressInSave(const std::string& templateName) const;
  const OrderedMap<std::string, std::vector<int32_t>>& GetOwnDressDict() const { return saveOwnIndexDict; }
  /// Whether the player has won a decoration for any place whose objects are all visible in the town.
  bool HaveActiveDress() const;
  /// Whether the player has won a decoration for this place since they last opened the place's palette.
  /// Returns false while an object of the place is not visible in the town.
  bool HasNews(const std::string& indicatorId) const;
  /// Whether `HasNews` returns true for any place.
  bool HasNews() const;
  /// Called when the player opens the palette of the place.
  void MarkSeen(const std::string& indicatorId);

  // --- Choosing --------------------------------------------------------------------------------

  /// Returns the look that the player has chosen for the place. If they haven't chosen any, saves the first
  /// look of the place as their choice.
  int32_t GetDressIndex(const std::string& indicatorId);
  int32_t GetDefaultDressIndex(const std::string& indicatorId) const;
  void SaveDressIndex(const std::string& indicatorId, int32_t look);
  /// Shows a look on the map without saving it as the player's choice. If `isDefault` is true, the look's own
  /// animations aren't played.
  void ChangeDress(const std::string& indicatorId, int32_t look, bool isDefault) const;
  /// Shows a look that an event offers. Changes the objects that the table "DressupGroup" lists for previews.
  ///
  /// To end the preview, call this function again with `leaves` set to true and the look from before the
  /// preview. If that look is 0 or -1, each object shows its saved look again.
  void PreviewChangeDress(const std::string& indicatorId, int32_t look, bool isDefault, bool leaves) const;
  /// Returns the look that the player has chosen for the place. Returns -1 if the table "ObjectConfig" lacks
  /// one of the objects that `PreviewChangeDress` changes.
  int32_t GetPreDressIndex(const std::string& indicatorId);
  bool IsAllDressObjActive(const std::string& indicatorId) const;
  bool IsAllPreDressObjActive(const std::string& indicatorId) const;
  void ChickDressUpEnterEffect(const std::string& /*indicatorId*/, int32_t /*look*/) const {}
  /// Returns the ids of the `MapPoint`s that the chosen decorations cover. Characters can't go there.
  std::vector<std::string> CurNeedEliminatePoint() const;

  // --- Suits -----------------------------------------------------------------------------------

  /// Updates which suits are visible. A suit is an extra object on the map, which appears when the player has
  /// chosen all decorations that belong to it. Suits are added by dress-up events.
  void CheckDressSuit();
  /// The suits of an event, by the id of their area. Each lists the board items of its decorations.
  using Suits = OrderedMap<std::string, std::vector<std::string>>;
  /// Shows each suit if the player has chosen the look with the index `look` for all decorated places that
  /// belong to the suit; hides it otherwise.
  void CheckeSuit(const Suits& suits, int32_t look);
  bool GetShowSuit(const std::vector<std::string>& templateNames, int32_t look);

  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const;
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& record);

 private:
  /// The ids of the places with a decoration that the player has not seen in the palette yet.
  OrderedSet<std::string> placesWithNews_;
};

/// The suits that a dress-up event adds. A suit appears if the player has chosen the look with the index
/// `look` for all decorated places that belong to the suit.
struct WholeSuits {
  int32_t look = 0;
  std::function<const DressupSystem::Suits&()> byArea;
};
using AddWholeSuits = Registered<WholeSuits>;

}  // namespace tansy
