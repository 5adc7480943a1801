#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Renderer.h"
#include "game/map/land/Sketch.h"

namespace tansy {

/// State of an area's land. `Locked`: the area is closed. `Ruined`: it is open, but none of its tasks is
/// finished. `Half`: some tasks are finished. `Finished`: all tasks are finished.
enum class GroundState : int32_t { Locked, Ruined, Half, Finished };
ENUM_NAMES(GroundState, Locked, Ruined, Half, Finished)

/// Determines the state of an area's land from the finished tasks. Each `LandPart` below this object draws
/// itself in the colours of this state, from yellow for `Ruined` to green for `Finished`.
class AreaGround : public Component {
 public:
  GroundState State() const { return state_; }
  /// Updates the state of the land to match the story. Makes the objects in `things_` pale if the area
  /// is locked, and restores their colours otherwise.
  void Refresh();

  void OnCreate() override;

  HAS_MEMBERS(AreaGround)

 private:
  void OnTaskFinished(const std::string& /*taskId*/) { Refresh(); }

  std::string areaId_;
  /// Everything that stands in the area. Pale while the area is locked.
  Ref<CanvasGroup> things_;
  /// The state of the land. In a scene without a map, it is never updated and keeps the value from the
  /// template.
  GroundState state_ = GroundState::Finished;
};

/// The base class of the pieces of the town's land, such as grass, paths and stairs. They are drawn by code,
/// not from pictures, and drawn again when the state of their area changes.
class LandPart : public Renderer {
 public:
  /// Returns the state of the area, or `Finished` outside any area.
  GroundState AreaState() const { return ground_ ? ground_->State() : GroundState::Finished; }
  bool IsOld() const { return AreaState() <= GroundState::Ruined; }

  void OnCreate() override;
  void Paint(Painter& painter) override;

 protected:
  virtual void Draw(Sketch& sketch) const = 0;

 private:
  Ref<AreaGround> ground_;
  Sketch sketch_;
  GroundState drawnState_ = GroundState::Locked;
  bool isDrawn_ = false;
};

}  // namespace tansy
