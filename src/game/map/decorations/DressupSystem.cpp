/*
 * Keeps three saved records: the look chosen for each place, the looks won, and the places with
 * unseen wins. A won board item is translated through `DressupDefinition` into a place and a look,
 * then recorded as owned and as news. Choosing a look goes through `SaveDressIndex`, which stores
 * it, passes it to the skin status of the place's objects, saves the game and then updates the
 * suits. Previews change only the objects, not these records. `InitSystem` has to run before
 * anything is won or chosen, because each save writes a whole record and would replace the stored
 * one with a nearly empty one.
 */
#include "game/map/decorations/DressupSystem.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Members.h"
#include "engine/core/SceneObject.h"
#include "game/map/decorations/DressGroupDefinition.h"
#include "game/map/decorations/DressupDefinition.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/scene/MapManager.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

namespace {

// The records are saved separately, so a change to one rewrites only that one. Changing a key
// would orphan what is already stored under it.
constexpr const char* ChosenKey = Consts::SaveKey_Dressup_DressIndexDict;
constexpr const char* OwnedKey = Consts::SaveKey_Dressup_OwnIndexDict;
constexpr const char* NewsKey = "Dressup_PlacesWithNews";

// Runs after `saveOwnIndexDict` has been changed and saved, both for a single win and for a record
// from the cloud.
void TellThatOwnedChanged() {
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "UiSelect_CheckHaveDress");
}

/// Returns the objects that `groups` lists for a decorated place. Leaves out objects that aren't on the map.
std::vector<Ref<MapEnviromentObject>> ObjectsOf(const DressGroupDefinition::ObjectIds& groups,
                                                const std::string& id) {
  std::vector<Ref<MapEnviromentObject>> objects;
  const Ref<MapManager> map = MapManager::Current();
  const std::vector<std::string>* const ids = groups.Find(id);
  if (!map || !ids) return objects;
  for (const std::string& one : *ids)
    if (const Ref<MapEnviromentObject> object = map->GetMapEnviromentObject(one)) objects.push_back(object);
  return objects;
}

// True for an empty list too, so a place without any listed objects on the current map counts as
// active.
bool AreActive(const std::vector<Ref<MapEnviromentObject>>& objects) {
  return std::ranges::all_of(objects, [](const auto& object) { return object->IsActive(); });
}

}  // namespace

void DressupSystem::InitSystem() {
  SavedRecord::Load(ChosenKey, saveDressIndexDict);
  SavedRecord::Load(OwnedKey, saveOwnIndexDict);
  SavedRecord::Load(NewsKey, placesWithNews_);
}

// --- Owning -----------------------------------------------------------------------------

void DressupSystem::GetDress(const std::string& templateName) {
  std::string indicator;
  int32_t look = 0;
  // Board items that aren't decorations end here, before any record is touched.
  if (!GetDressInfoByMergeItemName(templateName, indicator, look)) return;
  saveOwnIndexDict[indicator].push_back(look);
  SavedRecord::Save(OwnedKey, saveOwnIndexDict);
  // News is kept per place, not per look: a second win at a place that already has news needs no
  // further save.
  if (placesWithNews_.Add(indicator)) SavedRecord::Save(NewsKey, placesWithNews_);
  TellThatOwnedChanged();
}

bool DressupSystem::GetDressInfoByMergeItemName(const std::string& templateName, std::string& indicatorId,
                                                int32_t& look) const {
  for (const auto& [indicator, dress] : *DressupDefinition::DressupDict) {
    const auto icon = std::find(dress.iconList.begin(), dress.iconList.end(), templateName);
    // The two lists are parallel: an icon at position 2 stands for the look `skinIndexList[2]`. An
    // icon without a partner in a shorter `skinIndexList` is skipped, and the search goes on with
    // the next place. The first match wins, and on failure the output arguments keep their values.
    const auto place = static_cast<size_t>(icon - dress.iconList.begin());
    if (templateName.empty() || icon == dress.iconList.end() || place >= dress.skinIndexList.size()) continue;
    indicatorId = indicator;
    look = dress.skinIndexList[place];
    return true;
  }
  return false;
}

bool DressupSystem::IsOwnDress(const std::string& indicatorId, int32_t look) const {
  const std::vector<int32_t>* const owned = saveOwnIndexDict.Find(indicatorId);
  return owned && std::ranges::find(*owned, look) != owned->end();
}

bool DressupSystem::ChickDressInSave(const std::string& templateName) const {
  std::string indicator;
  int32_t look = 0;
  return GetDressInfoByMergeItemName(templateName, indicator, look) && IsOwnDress(indicator, look);
}

bool DressupSystem::HaveActiveDress() const {
  return std::any_of(saveOwnIndexDict.begin(), saveOwnIndexDict.end(),
                     [this](const auto& owned) { return IsAllDressObjActive(owned.first); });
}

bool DressupSystem::HasNews(const std::string& indicatorId) const {
  // News of a place that isn't fully visible is held back, not dropped. It stays in
  // `placesWithNews_` until `MarkSeen` removes it, so it shows up once all objects are active.
  return placesWithNews_.Has(indicatorId) && saveOwnIndexDict.Has(indicatorId) &&
         IsAllDressObjActive(indicatorId);
}

bool DressupSystem::HasNews() const {
  return std::ranges::any_of(placesWithNews_, [this](const std::string& place) { return HasNews(place); });
}

void DressupSystem::MarkSeen(const std::string& indicatorId) {
  if (placesWithNews_.Remove(indicatorId)) SavedRecord::Save(NewsKey, placesWithNews_);
}

// --- Choosing ---------------------------------------------------------------------------

int32_t DressupSystem::GetDefaultDressIndex(const std::string& indicatorId) const {
  const DressupDefinition* const dress = DressupDefinition::DressupDict->Find(indicatorId);
  // Falls back to 0 if the place is unknown or lists no looks.
  return dress && !dress->skinIndexList.empty() ? dress->skinIndexList.front() : 0;
}

int32_t DressupSystem::GetDressIndex(const std::string& indicatorId) {
  // `SaveDressIndex` updates the suits, which can lead back here for other places. This ends
  // because each call stores its own entry before it reaches the suits. It also guarantees that
  // the lookup below finds an entry.
  if (!saveDressIndexDict.Has(indicatorId)) SaveDressIndex(indicatorId, GetDefaultDressIndex(indicatorId));
  return *saveDressIndexDict.Find(indicatorId);
}

void DressupSystem::SaveDressIndex(const std::string& indicatorId, int32_t look) {
  saveDressIndexDict.Set(indicatorId, look);
  SavedRecord::Save(ChosenKey, saveDressIndexDict);
  const Ref<MapManager> map = MapManager::Current();
  for (const auto& object : ObjectsOf(*DressGroupDefinition::DressObjsDict, indicatorId)) {
    const auto item = object->MapObjectItem();
    if (!item || item->skinId.empty()) continue;
    // `map` can't be null here: without a map, `ObjectsOf` returns an empty list and the loop
    // doesn't run.
    const auto looks = map->User()->GetSkinStatus(item->skinId);
    // A ruin keeps its look: only the story repairs it.
    if (looks->CurrSkin() >= 0) looks->GotSkin(look, TrackGotSource::Edit, false);
  }
  // Save the game, because the chosen look is also stored in the `SkinStatus` of each object.
  GameManager::Instance()->SaveData();
  // Must come after the new look is in `saveDressIndexDict`, because `GetShowSuit` compares the
  // looks stored there.
  CheckDressSuit();
}

void DressupSystem::ChangeDress(const std::string& indicatorId, int32_t look, bool isDefault) const {
  for (const auto& object : ObjectsOf(*DressGroupDefinition::DressObjsDict, indicatorId))
    object->ChangeDress(look, isDefault);
}

void DressupSystem::PreviewChangeDress(const std::string& indicatorId, int32_t look, bool isDefault,
                                       bool leaves) const {
  for (const auto& object : ObjectsOf(*DressGroupDefinition::PreDressObjsDict, indicatorId)) {
    object->ChangeDress(look, isDefault);
    // Runs only when a preview ends with no particular look to return to. A look such as 2 is
    // fully restored by `ChangeDress` above, so the objects need no recovery.
    if (!leaves || (look != -1 && look != 0)) continue;
    object->RecoverSkin();
    object->CheckSkinActive();
  }
}

int32_t DressupSystem::GetPreDressIndex(const std::string& indicatorId) {
  // The check comes first so that a place that fails it doesn't get a default look saved by
  // `GetDressIndex`.
  return IsAllPreDressObjActive(indicatorId) ? GetDressIndex(indicatorId) : -1;
}

bool DressupSystem::IsAllDressObjActive(const std::string& indicatorId) const {
  return AreActive(ObjectsOf(*DressGroupDefinition::DressObjsDict, indicatorId));
}
bool DressupSystem::IsAllPreDressObjActive(const std::string& indicatorId) const {
  return AreActive(ObjectsOf(*DressGroupDefinition::PreDressObjsDict, indicatorId));
}

std::vector<std::string> DressupSystem::CurNeedEliminatePoint() const {
  // A set, because several decorations may cover the same point, which is to be returned once.
  OrderedSet<std::string> points;
  for (const auto& [indicator, look] : saveDressIndexDict) {
    const DressupDefinition* const dress = DressupDefinition::DressupDict->Find(indicator);
    // Looks 0 and -1 block no points. The points belong to the whole place, so looks 1 and 2 block
    // the same ones.
    if (!dress || look == -1 || look == 0) continue;
    for (const std::string& point : dress->mapPointIdList) points.Add(point);
  }
  return {points.begin(), points.end()};
}

// --- Suits ------------------------------------------------------------------------------

void DressupSystem::CheckDressSuit() {
  for (const WholeSuits& one : AddWholeSuits::All()) CheckeSuit(one.byArea(), one.look);
}

bool DressupSystem::GetShowSuit(const std::vector<std::string>& templateNames, int32_t look) {
  // The explicit test for an empty list is needed because `all_of` is true for one, and a suit
  // without decorations would appear. A name that isn't a decoration also keeps the suit hidden.
  // `own` only receives the item's look; what counts is the look chosen for the place. With `look`
  // 3, a single place set to 2 hides the suit.
  return !templateNames.empty() && std::ranges::all_of(templateNames, [&](const std::string& name) {
    std::string indicator;
    int32_t own = 0;
    return GetDressInfoByMergeItemName(name, indicator, own) && GetDressIndex(indicator) == look;
  });
}

void DressupSystem::CheckeSuit(const Suits& suits, int32_t look) {
  const Ref<MapManager> map = MapManager::Current();
  // For look 2 the parent is "MapArea_Skin/Skin_2" in area 0. If there is no map, area or such
  // node, nothing changes, and a later check can still add the suits.
  const Ref<Node> place = map && map->Area0() && !suits.Empty()
                              ? map->Area0()->GetNode().FindChild("MapArea_Skin/Skin_" + std::to_string(look))
                              : Ref<Node>();
  if (!place) return;
  for (const auto& [suit, templateNames] : suits) {
    const bool shows = GetShowSuit(templateNames, look);
    // The name serves both as the asset to load and as the key by which the next check finds the
    // object. For look 2 and suit "a" it is "Suit_Skin_2_a".
    const std::string name = "Suit_Skin_" + std::to_string(look) + "_" + suit;
    // An existing suit is switched on or off and kept for reuse. A missing one is created only
    // when it has to be shown.
    if (const Ref<Node> shown = place->FindChild(name))
      shown->Object().SetActive(shows);
    else if (shows)
      AssetSystem::Instance().Instantiate(name, place, Vec3(0), Vec3(0), Vec3(1));
  }
}

// --- The cloud --------------------------------------------------------------------------

OrderedMap<std::string, std::string> DressupSystem::GetSaveDataToFirestore() const {
  // These names must match those that `SetSaveDataFromFirestore` reads.
  return {{"saveIndexDict", WriteRecord(saveDressIndexDict).Text()},
          {"ownIndexDict", WriteRecord(saveOwnIndexDict).Text()},
          {"placesWithNews", WriteRecord(placesWithNews_).Text()}};
}

void DressupSystem::SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& record) {
  // Returns true only if the record was replaced and saved. A missing or empty entry leaves the
  // local data as it is. The dictionary is assigned after parsing, so text that can't be parsed
  // doesn't leave it half filled.
  const auto take = [&record](const char* name, auto& dictionary, const char* key) {
    const std::string* const text = record.Find(name);
    return text && !text->empty() && RunGuarded("The decorations from the cloud", [&] {
             dictionary = ReadRecord<std::remove_reference_t<decltype(dictionary)>>(Json::Parse(*text));
             SavedRecord::Save(key, dictionary);
           });
  };
  take("saveIndexDict", saveDressIndexDict, ChosenKey);
  take("placesWithNews", placesWithNews_, NewsKey);
  // Taken last, so that whoever reacts to the event already sees the new choices and news.
  if (take("ownIndexDict", saveOwnIndexDict, OwnedKey)) TellThatOwnedChanged();
  CheckDressSuit();
}

}  // namespace tansy
