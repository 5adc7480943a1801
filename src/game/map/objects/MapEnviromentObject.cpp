/*
 * Keeps one look of a map object on display: it loads looks from templates on demand, stores them
 * by index and changes which one is active. A method that chooses a look stores the new index
 * first, then switches to a loaded look or loads one with `InstantiateSkin`. `CheckSkinActive`
 * matches visibility and touches to the story, and loads a look that was put off while the object
 * was hidden. Touches arrive from `MapObject`: a long hold can open the skin editor, a tap plays
 * the object's reactions.
 */
#include "game/map/objects/MapEnviromentObject.h"

#include <algorithm>
#include <utility>

#include "base/Numbers.h"
#include "engine/core/SceneObject.h"
#include "engine/input/Pointer.h"
#include "game/map/objects/SkeletalAnimOneByOne.h"
#include "game/map/objects/TownTap.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/map/skins/EditorPressProgress.h"
#include "game/map/skins/MapSkinAnim.h"
#include "game/map/skins/MapSkinObject.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(MapEnviromentObject)
MEMBERS_OF(MapEnviromentObject, SuppotAnimSkin)

namespace {

constexpr float ShownAtOnce = 10000;

// Looks are named by their bare index, such as "0". `InstantiateSkin` gives the looks it loads the
// same kind of name.
int32_t IndexOf(const SceneObject& skin) {
  int32_t index = 0;
  TryParseInt32(skin.Name(), index);
  return index;
}

}  // namespace

void MapEnviromentObject::OnCreate() {
  // Without the child "Skins", `skinHolder_` stays null; then no look is ever loaded and
  // `PlayAnim` does nothing.
  if (const Ref<Node> skins = GetNode().FindChild("Skins")) {
    skinHolder_ = skins->Object().GetOrAdd<MapSkinAnim>();
    if (const Ref<Node> collider = GetNode().FindChild("Collider")) collider_ = collider->Object();
    // Looks that are already in the scene start hidden, until one is chosen. If two have the same
    // index, the first one is kept.
    for (const Ref<Node>& child : skins->Children())
      if (skins_.try_emplace(IndexOf(child->Object()), child->Object()).second)
        child->Object().SetActive(false);
  }
  MapObject::OnCreate();
}

Ref<SceneObject> MapEnviromentObject::GetSkin(int32_t index) const {
  const auto found = skins_.find(index);
  return found == skins_.end() ? Ref<SceneObject>() : found->second;
}

// --- Looks ----------------------------------------------------------------------------

bool MapEnviromentObject::IsShown() {
  // An object without a row in the table counts as hidden. With a row, a `MapManager` must exist,
  // because its user's progress decides.
  const auto item = MapObjectItem();
  return item && item->IsShow_New(*MapManager::Current()->User());
}

void MapEnviromentObject::SetTouchable(bool touchable) {
  if (collider_) collider_->SetActive(touchable);
}

void MapEnviromentObject::CheckSkinActive() {
  // No look is loaded, for example because the story hid the object when the look was chosen.
  // `InstantiateSkin` calls this method again, but `currentSkin_` is set by then, so that call
  // goes on to the lines below instead of loading twice.
  if (!currentSkin_) {
    if (!WillHideCurrSkin()) InstantiateSkin(/*checks=*/true, /*speedsUp=*/false);
    return;
  }
  const bool isShown = IsShown();
  currentSkin_->SetActive(isShown);
  SetTouchable(isShown);
}

bool MapEnviromentObject::WillHideCurrSkin() {
  const bool hides = !IsShown();
  if (hides) SetTouchable(false);
  return hides;
}

void MapEnviromentObject::InstantiateSkin(bool checks, bool speedsUp) {
  // Hide the old look even if no new one is loaded.
  if (currentSkin_) std::exchange(currentSkin_, nullptr)->SetActive(false);
  const auto item = MapObjectItem();
  // Leaving here keeps `currentSkin_` null but `currentSkinIndex_` set, so a later
  // `CheckSkinActive` can still load the look.
  if (!skinHolder_ || !item || (checks && WillHideCurrSkin())) return;
  const AssetSystem& assets = AssetSystem::Instance();
  std::string name = speedsUp ? item->FinishedSkinPath(currentSkinIndex_) : item->SkinPath(currentSkinIndex_);
  // The substitute is stored under the requested index like a real look, so `GetSkin` returns it
  // from then on.
  if (!assets.ContainsKey(name)) name = NoSkin;
  currentSkin_ = assets.Instantiate(name, skinHolder_->GetNode());
  if (!currentSkin_) return;
  currentSkin_->SetName(std::to_string(currentSkinIndex_));
  skins_[currentSkinIndex_] = currentSkin_;
  // Must run before the test of `ActiveInScene`, since it decides whether the new look is active.
  if (checks) CheckSkinActive();
  if (speedsUp && currentSkin_->ActiveInScene())
    for (const Ref<MapSkinObject>& part : currentSkin_->AllInChildren<MapSkinObject>())
      part->SpeedUp(ShownAtOnce);
  OnNewLook();
}

// `skin` must not be null. The old look is hidden before the new one is shown, so passing the
// current look again leaves it visible.
void MapEnviromentObject::SwitchTo(const Ref<SceneObject>& skin) {
  if (currentSkin_) currentSkin_->SetActive(false);
  currentSkin_ = skin;
  currentSkin_->SetActive(true);
  OnNewLook();
}

void MapEnviromentObject::SetSkin(int32_t index) { ShowSkin(index); }

void MapEnviromentObject::RecoverSkin() {
  const int32_t index = Skin();
  const auto item = MapObjectItem();
  // The order matters: if `item` is null, the look counts as known, so the lines below use `item`
  // only when it exists. A negative index is kept as it is, because it means that the story has
  // given no look yet.
  const bool isKnown = index < 0 || !item || GetSkin(index) ||
                       AssetSystem::Instance().ContainsKey(item->FinishedSkinPath(index));
  const auto looks =
      isKnown ? std::vector<SkinConfig::ItemRef>() : SkinConfig::Current().GetItems(item->skinId);
  ShowSkin(looks.empty() ? index : looks.front()->index);
}

void MapEnviromentObject::SetActive(bool active) { Object().SetActive(active); }

void MapEnviromentObject::ShowSkin(int32_t index) {
  // `currentSkinIndex_` starts at the lowest `int32_t`, so the first call counts as a change even
  // for the index -1.
  if (std::exchange(currentSkinIndex_, index) != index) {
    const Ref<SceneObject> skin = GetSkin(index);
    if (!skin) return InstantiateSkin(/*checks=*/true, /*speedsUp=*/true);
    SwitchTo(skin);
  }
  // `SwitchTo` activates the look without asking the story, so the check has to follow it. It also
  // runs if the index is unchanged, which brings the visibility up to date.
  CheckSkinActive();
}

void MapEnviromentObject::SetTaskSkin(int32_t index) {
  if (std::exchange(currentSkinIndex_, index) == index) return;
  // An instance from an earlier use is destroyed, not shown again, so that the entrance animations
  // play on a fresh one.
  if (const Ref<SceneObject> old = GetSkin(index)) {
    if (currentSkin_) currentSkin_->SetActive(false);
    old->Destroy();
  }
  // Without checks, the look is loaded even if the story hides the object at this point.
  InstantiateSkin(/*checks=*/false, /*speedsUp=*/false);
}

void MapEnviromentObject::ChangeDress(int32_t index, bool isDefault) {
  if (std::exchange(currentSkinIndex_, index) == index) return;
  if (const Ref<SceneObject> skin = GetSkin(index)) {
    SwitchTo(skin);
    if (!isDefault)
      for (const Ref<MapSkinObject>& part : skin->AllInChildren<MapSkinObject>()) part->Replay();
  } else if (index != -1) {
    // A default look is loaded in its finished state; another one plays its entrance animations.
    InstantiateSkin(false, isDefault);
  }
  PlayAnim("dressup", /*loop=*/false, /*startTime=*/0);
}

void MapEnviromentObject::PlayAnim(const std::string& name, bool loop, float startTime) {
  if (skinHolder_) skinHolder_->PlayAnim(name, loop, startTime);
}

void MapEnviromentObject::PlayChangeSkinAnim(bool assembles) {
  const auto parts = Object().AllInChildren<SkeletalAnimOneByOne>();
  if (!assembles || parts.empty()) return PlayAnim("", /*loop=*/false, /*startTime=*/0);
  if (!SuppotAnimSkin) {
    for (const Ref<SkeletalAnimOneByOne>& part : parts) part->PlayAnim(part->animName, true, nullptr);
    return;
  }
  // `skins_` gets entries only if `skinHolder_` is set, so the holder exists whenever a look is
  // found.
  const Ref<SceneObject> skin = GetSkin(currentSkinIndex_);
  if (!skin) return;
  // Cloned before the original is hidden, so that the copy doesn't start out inactive.
  const Ref<SceneObject> copy = skin->Clone(skinHolder_->GetNode());
  const auto copied = copy->AllInChildren<SkeletalAnimOneByOne>(Search::All);
  if (copied.empty()) return copy->Destroy();
  skin->SetActive(false);
  // Shared by the callbacks of all parts. With three parts it goes from 3 to 0, and only the third
  // callback passes the test below.
  const auto left = std::make_shared<size_t>(copied.size());
  const auto partDone = [self = Ref<MapEnviromentObject>(this), skin, copy, left](const std::string&) {
    // Continue only when the last part has finished its animation. `left` is already 0 if a part plays its
    // animation again later.
    if (*left == 0 || --*left > 0 || !self) return;
    // If another look was chosen in the meantime, the original stays hidden.
    if (skin && self->CurrSkin() == skin) skin->SetActive(true);
    if (!copy) return;
    copy->SetActive(false);
    copy->Destroy(0.5f);
  };
  for (const Ref<SkeletalAnimOneByOne>& part : copied) part->PlayAnim(part->animName, true, partDone);
}

// --- Other looks ----------------------------------------------------------------------

bool MapEnviromentObject::HasOtherLooks() {
  const auto item = MapObjectItem();
  return item && Skin() >= 0 && SkinConfig::Current().CanEdit(item->skinId);
}

void MapEnviromentObject::EditLooks() {
  Osprey::EventManager::EventManager::ExecuteEvent(
      SkinCustomizePanel::UpdateEditerSkinEvent, MapObjectItem()->skinId, SkinCustomizePanelEntry::LongPress);
  (*BraeEnvController::current)->SetStatus(BraeEnvStatus::Editer);
}

// --- Touches --------------------------------------------------------------------------

void MapEnviromentObject::OnHoldPress(float seconds) {
  const Ref<EditorPressProgress> ring = EditorPressProgress::Current();
  if (seconds < 0) {
    // A press that ends before the ring was shown has nothing to hide.
    if (std::exchange(isHeld_, false) && ring) ring->Hide();
    return;
  }
  // Don't start to open the skin editor if its panel is missing, since the player couldn't leave the editor.
  if (!ring || !SkinCustomizePanel::Current() || !HasOtherLooks()) return;
  // While the player decorates the town, they open the editor with a tap on the mark over the object, not by
  // holding the object.
  if (GameManager::Instance()->uIPanel_LevelSelect->IsDecorating()) return;
  // True only in the first frame of a hold, so the ring is placed once, at the first touch, and
  // doesn't follow the finger.
  if (!std::exchange(isHeld_, true)) {
    showsRing_ = true;
    ring->Show(Touches::All().empty() ? Vec2(0, 0) : Touches::All().front().position);
  }
  // Maps 0.2 to 0.7 seconds onto 0 to 1: after 0.45 seconds the ring is half full, and after 0.7
  // seconds the editor opens.
  const float progress = (seconds - 0.2f) * 2;
  if (!showsRing_) return;
  if (progress < 1) return ring->UpdatePrograss(progress);
  ring->Hide();
  // `isHeld_` stays true until the press ends, so the same press can't show the ring or open the
  // editor a second time.
  showsRing_ = false;
  EditLooks();
}

void MapEnviromentObject::OnClick() {
  const auto item = MapObjectItem();
  if (!item) return;
  if (!item->clickAnim.empty()) PlayAnim(item->clickAnim, /*loop=*/false, /*startTime=*/0);
  const Ref<MapManager> map = MapManager::Current();
  // `MapObject::CanClick` has already made sure that there is a map when a tap leads here.
  if (const Ref<MapPoint> point = map->GetPoint(item->clickPointId)) map->SetNextPoints(point);
  // A reaction is tied to one look: it runs only while the object has exactly that index.
  for (const TownTap& one : AddTownTap::All())
    if (one.thing == ID() && one.look == currentSkinIndex_) one.tap();
}

}  // namespace tansy
