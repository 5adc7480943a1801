/*
 * Selects a group's looks as soon as the status is constructed; until the set holds three indexes,
 * a later `CheckUnlockSkins` tries again.
 */
#include "game/map/skins/SkinGroupStatus.h"

#include "game/map/skins/SkinConfig.h"

namespace tansy {

SkinGroupStatus::SkinGroupStatus(Ref<UserModel> user, std::string id) : _user(user), _id(std::move(id)) {
  CheckUnlockSkins();
}

void SkinGroupStatus::CheckUnlockSkins() {
  if (_unlockSkins.size() == 3) return;
  if (const auto group = SkinConfig::Current().GetGroupItems(_id)) group->RandomIndexGroups(_unlockSkins);
}

}  // namespace tansy
