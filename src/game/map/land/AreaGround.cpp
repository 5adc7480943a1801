/*
 * Derives the state of an area's land from the player's finished tasks and repaints the land when
 * it changes. `AreaGround` recalculates the state on creation and after each finished task, then
 * notifies its `LandPart`s, which redraw their cached sketches on the next paint.
 */
#include "game/map/land/AreaGround.h"

#include <algorithm>
#include <utility>

#include "engine/core/SceneObject.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/scene/MapManager.h"
#include "game/story/tasks/TaskInfo.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(AreaGround)
MEMBERS_OF(AreaGround, areaId_, things_, state_)

void AreaGround::OnCreate() {
  Osprey::EventManager::EventManager::RegisterEvent(osprey::game::TaskInfo::FinishTaskEvent, this,
                                                    &AreaGround::OnTaskFinished);
  Refresh();
}

void AreaGround::Refresh() {
  const auto area = AreaConfig::Current().GetItem(areaId_);
  const Ref<MapManager> map = MapManager::Current();
  if (!area || !map) return;
  UserModel& user = *map->User();
  const auto isFinished = [&user](const std::string& task) { return user.IsFinished(task); };
  // The order matters, as each test assumes that the earlier ones failed. With 1 of 3 tasks
  // finished, an open area is `Half`; with none, `Ruined`.
  const GroundState state = !area->IsActive(user)                                ? GroundState::Locked
                            : area->IsFinished(user)                             ? GroundState::Finished
                            : std::ranges::any_of(area->finishTasks, isFinished) ? GroundState::Half
                                                                                 : GroundState::Ruined;
  // Stores the new state before the parts are told, and skips them if nothing changed.
  if (std::exchange(state_, state) != state)
    for (const Ref<LandPart>& part : Object().AllInChildren<LandPart>()) part->GetNode().LookChanged();
  if (!things_) return;
  const bool isClosed = state_ == GroundState::Locked;
  things_->SetColor(isClosed ? Hex(0xdfe6d6) : Color::White);
  things_->SetSaturation(isClosed ? 0.3f : 1);
}

void LandPart::OnCreate() { ground_ = Object().GetInParents<AreaGround>(); }

void LandPart::Paint(Painter& painter) {
  // `isDrawn_` forces the first drawing. `drawnState_` starts as `Locked`, so in a locked area the
  // comparison alone would leave the sketch empty.
  if (!std::exchange(isDrawn_, true) || drawnState_ != AreaState()) {
    drawnState_ = AreaState();
    sketch_.Clear();
    Draw(sketch_);
  }
  TintOwn(painter);
  sketch_.Paint(painter);
}

}  // namespace tansy
