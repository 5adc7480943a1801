/*
 * Calls `RunTutorWithName` only while the saved flag "Tutorial_" plus the name is unset, then sets
 * that flag.
 */
#include "game/story/tutorials/UI_TutorManager.h"

#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

bool UI_TutorManager::RunOnce(const std::string& name) {
  using Osprey::SaveData::SaveUtils;
  const std::string key = "Tutorial_" + name;
  if (SaveUtils::GetBool(key)) return false;
  RunTutorWithName(name);
  SaveUtils::SetBool(key, true);
  return true;
}

}  // namespace tansy
