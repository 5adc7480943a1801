/*
 * Keeps the list of unseen levels in the save and reads it afresh for each use, with no copy in
 * memory. ShowMissed queues the panels without removing anything; only SetSeen takes a level out,
 * so a celebration that is cut short again comes back at the next start.
 */
#include "game/goals/experience/LevelFeasts.h"

#include <memory>
#include <vector>

#include "game/board/player/AtNewLevel.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/UIPanelData_LevelUp.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* UnseenKey = "PlayerData_UnseenLevels";

std::vector<int32_t> Unseen() {
  std::vector<int32_t> levels;
  SavedRecord::Load(UnseenKey, levels);
  return levels;
}

// Nothing refers to this object by name: constructing it during static initialization is what
// hands over the function.
const AtNewLevel FeastOfLevel({.turn = 5, .take = [](int32_t level) {
                                 std::vector<int32_t> levels = Unseen();
                                 levels.push_back(level);
                                 SavedRecord::Save(UnseenKey, levels);
                               }});

}  // namespace

void LevelFeasts::ShowMissed() {
  for (const int32_t level : Unseen()) {
    // The rewards for reaching a level stand in the entry of the level before: level 7 takes them
    // from entry 6. Without such an entry the list is empty.
    const MergeLevelDefinition* const before = MergeLevelDefinition::LevelDefinitionDict->Find(level - 1);
    UISystem::Instance().AddToWaitShowList(
        std::make_shared<UIPanelData_LevelUp>(
            level, before ? before->levelRewardList : std::vector<MergeRewardItem>()),
        true);
  }
}

void LevelFeasts::SetSeen(int32_t level) {
  std::vector<int32_t> levels = Unseen();
  // Removes duplicates of the level too, and skips the write if it wasn't listed.
  if (std::erase(levels, level) > 0) SavedRecord::Save(UnseenKey, levels);
}

void LevelFeasts::Clear() { SaveUtils::DeleteKey(UnseenKey); }

}  // namespace tansy
