/*
 * Runs the hiding places of an egg hunt. `Refresh` draws places at random, `ShowEggs` makes them
 * visible, and `HitEgg` turns a tap into a found egg, saves it and raises an event.
 * `CurrentEggPoints` holds the state of the hunt and is restored from the preferences on creation.
 */
#include "game/map/eggs/MapEggManager.h"

#include <algorithm>

#include "base/Numbers.h"
#include "base/Random.h"
#include "base/Utf.h"
#include "engine/core/SceneObject.h"
#include "engine/files/Prefs.h"
#include "engine/input/BoxCollider.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(MapEggManager)
MEMBERS_OF(MapEggManager, totalEasyEggCount, totalHardEggCount)

void MapEggManager::OnCreate() {
  *instance = this;
  // The order of the children defines the indices in the saved text, so reordering them would move
  // saved eggs to other places.
  for (const Ref<Node>& child : GetNode().Children()) {
    EggPoints.push_back(child->Object());
    child->Object().SetActive(false);
  }
  // Needs the complete `EggPoints`, since it turns indices back into objects.
  Deserialize();
}

void MapEggManager::OnDispose() {
  // Another manager may have registered itself meanwhile; its entry must stay.
  if (*instance == this) *instance = nullptr;
}

void MapEggManager::Serialize() const {
  std::vector<std::string> eggs;
  for (const auto& [egg, isThere] : CurrentEggPoints) {
    const auto number = std::ranges::find(EggPoints, egg) - EggPoints.begin();
    eggs.push_back(std::to_string(number) + (isThere ? "" : "_"));
  }
  Prefs::SetText(prefsKey, Join(eggs, "|"));
}

void MapEggManager::Deserialize() {
  CurrentEggPoints.Clear();
  for (const std::string& egg : Split(Prefs::GetText(prefsKey), "|")) {
    int32_t number = -1;
    // Drops empty pieces, as from an empty preference, and indices beyond the current places.
    if (TryParseInt32(ReplaceAll(egg, "_", ""), number) && number >= 0 &&
        static_cast<size_t>(number) < EggPoints.size())
      CurrentEggPoints.Set(EggPoints[static_cast<size_t>(number)], egg.find('_') == std::string::npos);
  }
}

void MapEggManager::Refresh() {
  std::vector<Ref<SceneObject>> easy, hard;
  for (const Ref<SceneObject>& place : EggPoints) {
    const bool* const isThere = CurrentEggPoints.Find(place);
    if (isThere && *isThere) continue;
    (place->Name().find("_e_") != std::string::npos ? easy : hard).push_back(place);
  }
  const auto easyCount = static_cast<size_t>(std::max(0, totalEasyEggCount));
  const auto hardCount = static_cast<size_t>(std::max(0, totalHardEggCount));
  // Checked before anything changes, so the old hunt stays intact. With 6 easy places, of which 3
  // still hold eggs, only 3 are left for the default 4, and no new hunt begins.
  if (easy.size() < easyCount || hard.size() < hardCount) return;
  // Must precede `Clear`, because it finds the eggs to hide in `CurrentEggPoints`.
  HideEggs();
  CurrentEggPoints.Clear();
  Random::Shuffle(easy);
  Random::Shuffle(hard);
  for (size_t i = 0; i < easyCount; ++i) CurrentEggPoints.Add(easy[i], true);
  for (size_t i = 0; i < hardCount; ++i) CurrentEggPoints.Add(hard[i], true);
  Serialize();
}

void MapEggManager::ShowEggs() {
  for (const auto& [egg, isThere] : CurrentEggPoints) egg->SetActive(isThere);
}

void MapEggManager::HideEggs() {
  for (const auto& [egg, isThere] : CurrentEggPoints) egg->SetActive(false);
}

void MapEggManager::HitEgg(Vec2 pixel) {
  const Ref<Camera> camera = Camera::Main();
  for (const WorldHit& hit : BoxCollider::HitsAt(*camera, pixel)) {
    // The collider that is hit belongs to a child of the egg's object.
    const Ref<SceneObject> egg = hit.object->Parent();
    bool* const isThere = egg && egg->Name().starts_with("Mapegg") ? CurrentEggPoints.Find(egg) : nullptr;
    // Goes on to the next hit, so other objects under the finger don't block an egg.
    if (!isThere || !*isThere) continue;
    *isThere = false;
    egg->SetActive(false);
    Serialize();
    const std::vector<std::string> parts = Split(egg->Name(), "_");
    // Raised after the egg is marked as found: `EggHunt::OnFound` looks for remaining eggs to
    // recognise the last one.
    Osprey::EventManager::EventManager::ExecuteEvent(FoundAnEggInMapEvent,
                                                     camera->WorldToScreen(egg->GetNode().Position()),
                                                     parts.size() > 2 ? parts[2] : std::string());
    // One tap collects at most one egg, even where several overlap.
    return;
  }
}

void MapEggManager::Reset() {
  HideEggs();
  CurrentEggPoints.Clear();
  Prefs::Delete(prefsKey);
}

}  // namespace tansy
