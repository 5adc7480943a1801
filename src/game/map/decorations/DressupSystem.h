#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/Registered.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The decorations that the player owns and has chosen. Each place of the map that can be decorated
/// has some looks: everyone has the first, the others are won as things of the board.
class DressupSystem : public Singleton<DressupSystem> {
 public:
  /// By the id of the place that is decorated.
  OrderedMap<std::string, int32_t> saveDressIndexDict;
  OrderedMap<std::string, std::vector<int32_t>> saveOwnIndexDict;

  void InitSystem();

  // --- Owning ----------------------------------------------------------------------------------

  /// The player now owns the decoration of that board item, if it has one.
  void GetDress(const std::string& templateName);
  bool GetDressInfoByMergeItemName(const std::string& templateName, std::string& indicatorId,
                                   int32_t& look) const;
  bool IsOwnDress(const std::string& indicatorId, int32_t look) const;
  bool ChickDressInSave(const std::string& templateName) const;
  const OrderedMap<std::string, std::vector<int32_t>>& GetOwnDressDict() const { return saveOwnIndexDict; }
  /// Whether any place could be decorated now.
  bool HaveActiveDress() const;
  /// Whether something was won for a place that the player has never decorated, or for any place of the town.
  bool HasNews(const std::string& indicatorId) const;
  bool HasNews() const;

  // --- Choosing --------------------------------------------------------------------------------

  /// A place that nobody has chosen for takes its first look, for good.
  int32_t GetDressIndex(const std::string& indicatorId);
  int32_t GetDefaultDressIndex(const std::string& indicatorId) const;
  void SaveDressIndex(const std::string& indicatorId, int32_t look);
  /// Shows a look, without choosing it.
  void ChangeDress(const std::string& indicatorId, int32_t look, bool isDefault) const;
  /// The same where the place shows what an event offers. On the way out its own look comes back.
  void PreviewChangeDress(const std::string& indicatorId, int32_t look, bool isDefault, bool leaves) const;
  /// -1 while the story hides something of the place.
  int32_t GetPreDressIndex(const std::string& indicatorId);
  bool IsAllDressObjActive(const std::string& indicatorId) const;
  bool IsAllPreDressObjActive(const std::string& indicatorId) const;
  void ChickDressUpEnterEffect(const std::string& /*indicatorId*/, int32_t /*look*/) const {}
  /// Points of the map where a decoration now stands, so that nobody can go there.
  std::vector<std::string> CurNeedEliminatePoint() const;

  // --- Suits -----------------------------------------------------------------------------------

  /// A suit shows itself on the map when all its parts are chosen. Suits come with the dress-up events.
  void CheckDressSuit();
  using Suits = OrderedMap<std::string, std::vector<std::string>>;
  void CheckeSuit(const Suits& suits, int32_t look);
  bool GetShowSuit(const std::vector<std::string>& templateNames, int32_t look);

  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const;
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& record);
};

/// The whole suits that an event brings, all in the same look.
struct WholeSuits {
  int32_t look = 0;
  std::function<const DressupSystem::Suits&()> byArea;
};
using AddWholeSuits = Registered<WholeSuits>;

}  // namespace tansy
