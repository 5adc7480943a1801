/*
 * Keeps the sets of owned, unlocked and new looks in step with the current one, and converts them
 * to and from JSON. Each path that makes a look owned also unlocks it. `GotSkin` builds on
 * `UnlockSkin` and `SetCurrSkin`, and of these methods only `SetCurrSkin` marks the user data for
 * syncing.
 */
#include "game/map/skins/SkinStatus.h"

#include <algorithm>

#include "base/Format.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"

namespace tansy {

namespace {

CustomJSONObject ToJson(const std::set<int32_t>& indexes) {
  return std::vector<int32_t>(indexes.begin(), indexes.end());
}

std::string ToText(const std::set<int32_t>& indexes) {
  std::string text;
  for (const int32_t index : indexes) text += std::to_string(index) + ";";
  return text;
}

}  // namespace

void SkinStatus::SetCurrSkin(int32_t index) {
  if (index < 0) return;
  _currSkin = index;
  _newUnlockSkins.erase(index);
  // Changes to the state of a user other than the current one don't mark the data.
  if (const Ref<GameManager> game = GameManager::Instance(); game && _user->IsCurrUser())
    game->MarkUserDataSyncIsDirty();
}

bool SkinStatus::UnlockSkin(int32_t index, TrackGotSource /*gotSource*/, bool newSkin) {
  const bool wasLocked = _unlockSkins.insert(index).second;
  if (wasLocked && newSkin) _newUnlockSkins.insert(index);
  return wasLocked;
}

bool SkinStatus::GotSkin(int32_t index, TrackGotSource gotSource, bool newSkin) {
  UnlockSkin(index, gotSource, newSkin);
  // Has to follow `UnlockSkin`, since it takes away the "new" mark that `UnlockSkin` may just have
  // set.
  SetCurrSkin(index);
  return _ownSkins.insert(index).second;
}

void SkinStatus::GetFreeSkins() {
  const bool isInGroup = !SkinConfig::Current().GetGroupIdBySkinId(_id).empty();
  for (const SkinConfig::ItemRef& skin : SkinConfig::Current().GetItems(_id)) {
    if (skin->coinCost > 0 || (isInGroup && _user->IsLockSkin(_id, skin->index))) continue;
    // A look becomes new only if it was neither owned nor unlocked before. One that was unlocked
    // but not owned is given without the mark, and a repeated call changes nothing.
    if (_ownSkins.insert(skin->index).second && _unlockSkins.insert(skin->index).second)
      _newUnlockSkins.insert(skin->index);
  }
}

bool SkinStatus::IsInitFree() const {
  const auto group = _user->GetSkinGroupStatus(SkinConfig::Current().GetGroupIdBySkinId(_id));
  // Also true for a group whose set of offered looks is still empty.
  return group &&
         std::ranges::none_of(group->UnlockSkins(), [this](int32_t index) { return IsOwnSkin(index); });
}

void SkinStatus::Reset() {
  _currSkin = -1;
  _ownSkins.clear();
  _unlockSkins.clear();
  _newUnlockSkins.clear();
}

CustomJSONObject SkinStatus::SerializeToJson() const {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Set("ownSkins", ToJson(_ownSkins));
  json.Set("unlockedSkins", ToJson(_unlockSkins));
  json.Set("currSkin", _currSkin);
  json.Set("newUnlockSkins", ToJson(_newUnlockSkins));
  return json;
}

void SkinStatus::DeserializeFromJson(const CustomJSONObject& json) {
  Reset();
  for (const CustomJSONObject& index : json["unlockedSkins"]) _unlockSkins.insert(index.i());
  for (const CustomJSONObject& index : json["ownSkins"]) {
    _ownSkins.insert(index.i());
    _unlockSkins.insert(index.i());
  }
  _currSkin = json.GetInt("currSkin", -1);
  // Keeps the current look unlocked even if the saved lists lack it: `unlockedSkins` [0],
  // `ownSkins` [1] and `currSkin` 2 give the unlocked looks 0, 1 and 2.
  if (_currSkin != -1) _unlockSkins.insert(_currSkin);
  for (const CustomJSONObject& index : json["newUnlockSkins"]) _newUnlockSkins.insert(index.i());
}

std::string SkinStatus::ToString() const {
  return Format("[SkinStatus: Id={0}, CurrSkin={1}, OwnSkin = {2}, UnlockSkins = {3}]", _id, _currSkin,
                ToText(_ownSkins), ToText(_unlockSkins));
}

}  // namespace tansy
