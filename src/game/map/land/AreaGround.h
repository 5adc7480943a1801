#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Renderer.h"
#include "game/map/land/Sketch.h"

namespace tansy {

/// How an area looks as a whole: closed, a wasteland, on its way, or finished.
enum class GroundState : int32_t { Locked, Ruined, Half, Finished };
ENUM_NAMES(GroundState, Locked, Ruined, Half, Finished)

/// Lets the land of an area turn green with its story: straw before the first task, flowers after
/// the last. Stands above the pieces of land, which ask it.
class AreaGround : public Component {
 public:
  GroundState State() const { return state_; }
  /// Works it out anew.
  void Refresh();

  void OnCreate() override;

  HAS_MEMBERS(AreaGround)

 private:
  void OnTaskFinished(const std::string& /*taskId*/) { Refresh(); }

  std::string areaId_;
  /// What stands in the area; it is seen through mist while the area is closed.
  Ref<CanvasGroup> things_;
  /// Where there is no map, as in a film, it stays as the template says.
  GroundState state_ = GroundState::Finished;
};

/// A piece of the town's land that is drawn by a few numbers: grass, a path, a fence. It is drawn
/// anew when its area changes.
class LandPart : public Renderer {
 public:
  /// The area's, or the finished one where there is no area.
  GroundState Ground() const { return ground_ ? ground_->State() : GroundState::Finished; }
  bool IsOld() const { return Ground() <= GroundState::Ruined; }

  void OnCreate() override;
  void Paint(Painter& painter) override;

 protected:
  virtual void Draw(Sketch& sketch) const = 0;

 private:
  Ref<AreaGround> ground_;
  Sketch sketch_;
  GroundState drawnFor_ = GroundState::Locked;
  bool isDrawn_ = false;
};

}  // namespace tansy
