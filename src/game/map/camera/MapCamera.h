#pragma once

#include <deque>
#include <functional>
#include <set>

#include "base/Members.h"
#include "engine/core/Camera.h"
#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "game/map/camera/MapCameraViewPointInfo.h"

namespace tansy {

class MapCameraViewPoint;
struct Touch;

/// Moves the camera over the town. The player drags the map with one finger; after the release, the map
/// glides on and slows down. Two fingers or the wheel zoom. Cut scenes and panels move the camera from code.
/// The view never goes beyond the edges of the map. The camera itself is a child of this object.
class MapCamera : public Component {
 public:
  static constexpr const char* DragStartEvent = "MapCameraDragStart";
  static constexpr const char* DragEndEvent = "MapCameraDragEnd";
  static constexpr const char* ScaleStartEvent = "MapCameraScaleStart";
  static constexpr const char* ScaleEndEvent = "MapCameraScaleEnd";
  /// Raised after a frame in which the camera has zoomed, so that its orthographic size has changed.
  static constexpr const char* OrthographicUpdateEvent = "OrthographicUpdate";

  static constexpr float cameraDefaultOrthographicSize = 5.5f;
  /// Seconds that a zoom takes for each unit by which the orthographic size changes. Used if the caller gives
  /// no duration.
  static constexpr float cameraOrthographicActionDefaultSpeed = 0.8f;
  /// Pixels that fingers have to move before they drag or zoom the map. A finger that moves as far in the
  /// frame of its release doesn't tap the map.
  static constexpr float operationAgility = 5;
  /// Change of the orthographic size for each pixel by which the distance between two fingers changes.
  static constexpr float scaleMultiple = 0.01f;
  /// Maximum number of seconds that the map glides on after a drag.
  static constexpr float inchAcceleratedTime = 0.8f;

  /// The part of the map that the camera may show, relative to the camera's parent.
  struct ViewSize {
    float viewWidthMin = 0, viewWidthMax = 0, viewHeightMin = 0, viewHeightMax = 0;
    float cameraZ = 0;
    float cameraMinOrthographicSize = 0, cameraMaxOrthographicSize = 0;

    /// Returns the smallest orthographic size, to which the player can zoom in. If it isn't set, sets it to
    /// 5.
    float cameraMinSize() { return SetIfMissing(cameraMinOrthographicSize, 5); }
    /// Returns the largest orthographic size, to which the player can zoom out. If it isn't set, sets it to
    /// 15.
    float cameraMaxSize() { return SetIfMissing(cameraMaxOrthographicSize, 15); }
    MEMBERS(ViewSize, viewWidthMin, viewWidthMax, viewHeightMin, viewHeightMax, cameraZ,
            cameraMinOrthographicSize, cameraMaxOrthographicSize)

   private:
    static float SetIfMissing(float& size, float standard) {
      return size = size > 0.00001f ? size : standard;
    }
  };
  const ViewSize& GetViewSize() const { return viewSize; }
  void SetViewSize(const ViewSize& size) { viewSize = size; }

  /// Whether the player may move the camera.
  bool Operable() const { return _operable; }
  void SetOperable(bool operable);
  /// Whether the player is dragging or zooming the map.
  bool IsOperating() const { return _dragAction || _scaleAction; }
  /// Whether the current touch has moved too far for a tap. Its release must then not tap the object under
  /// the finger.
  bool WasMoved() const;
  /// Returns how far the camera is zoomed out: 0 when the player can't zoom in any further, and about 0.6
  /// when they can't zoom out any further.
  float CurrOrthographicSizePercent();
  /// Returns the position of a point relative to the camera, but with `ViewSize::cameraZ` as its z.
  /// Unused by this game.
  Vec3 WorldToCameraPoint(Vec3 world) const;
  const Ref<Camera>& GetCamera() const { return mapCamera; }

  /// How the camera flies. `Eased` begins and ends slowly. If the distance is long, the camera flies a part
  /// of the way, jumps close to the target and flies the rest. `Steady` has the same speed all the way.
  enum class Pace { Eased, Steady };

  void SetOrthographicSize(float size);
  void SetOrthographicSizeToDefault() { SetOrthographicSize(cameraDefaultOrthographicSize); }
  /// Zooms to an orthographic size over `time` seconds. If `time` is negative, the duration depends on how
  /// much the size changes. If `time` is 0, the size stays as it is.
  void SetOrthographicSizeByMoveToAction(float size, float time, Pace pace = Pace::Eased);
  /// Zooms to the default orthographic size over `time` seconds. If `time` is negative, the duration depends
  /// on how much the size changes.
  void SetOrthographicSizeToDefaultByMoveToAction(float time) {
    SetOrthographicSizeByMoveToAction(cameraDefaultOrthographicSize, time);
  }

  // Each of these functions starts a flight of the camera, which replaces the previous flight. The player
  // can't interrupt it. A size of 0 or less keeps the current size. If the time is 0 or less, the camera
  // moves immediately, and `endSize` is ignored.
  void MoveToLocalPosition(Vec3 start, Vec3 end, float startSize, float endSize, float time,
                           Pace pace = Pace::Eased);
  void MoveToLocalPosition(Vec3 end, float time, Pace pace = Pace::Eased) {
    MoveToLocalPosition(Place(), end, -1, -1, time, pace);
  }
  void ViewPosition(Vec3 world, float time, Pace pace = Pace::Eased);
  void ViewTarget(Ref<Node> target, float time, Pace pace = Pace::Eased);
  /// Unused by this game.
  void ViewViewPoint(const MapCameraViewPoint& point);
  /// Ends the camera's flight. The camera stays where it is.
  void FinishViewInfo();
  /// Whether the camera is flying. A flight pauses while a panel covers the town.
  bool IsFlying() const { return !_viewInfo.empty(); }
  /// Makes the camera follow the target until the next call; nullptr ends it. `speed` is the camera's maximum
  /// speed, in world units per second. If `speed` is 0 or less, the camera jumps to the target and doesn't
  /// follow it. `finished` is called when the camera has caught up with the target, or when the target is
  /// destroyed.
  void FollowTarget(Ref<Node> target, float speed, std::function<void()> finished = nullptr);

  void OnCreate() override;
  void OnLateFrame() override { Step(); }

 private:
  void Step();
  /// Whether the touch is on the map, not on a button above it.
  static bool IsOnMap(const Touch& touch);
  /// Sets `_moveSpeed`, with which the caller then moves the camera towards the followed target. `before` is
  /// the camera's position at the start of the frame. Returns true if the camera has jumped to the target.
  /// The caller must not move it then.
  bool UpdateFollowSpeed(Vec3 before, float dt);
  /// Handles drags and zooms. If the touch reports how many seconds its last movement took, sets `dt` to
  /// this duration, so that the caller can compute the camera's speed from it.
  void CheckOperation(float& dt);
  bool Drag(const Touch& touch, float& dt);
  /// Taps what lies on the map at the place where the touch has ended, such as an egg.
  void TapMap(const Touch& touch);
  /// Whether the touch ends in this frame and was a swipe so quick that no earlier frame has seen it move.
  bool IsSwipe(const Touch& touch) const;
  bool Scale(float change);
  void SetActions(bool drag, bool scale);
  void MoveBy(Vec2 pixels);
  void NoteMovement(float pixels);
  void StepViewInfo(float dt);
  void ResetFollowInfo();
  /// Computes the camera's speed from its movement from `before` to the current position in `dt` seconds.
  void MeasureSpeed(Vec3 before, float dt);
  void RunDown(float dt);
  void StopSpeed() { _moveSpeed = _inchAccelerated = Vec3(0); }
  void FixCamera();
  void FixPos();

  Vec3 Place() const { return mapCamera->GetNode().LocalPosition(); }
  void SetPlace(Vec3 place) { mapCamera->GetNode().SetLocalPosition(place); }
  float Size() const { return mapCamera->OrthographicSize(); }
  static float SceneRate();

  Ref<Camera> mapCamera;
  ViewSize viewSize;
  bool _operable = true;
  bool _dragAction = false;
  bool _scaleAction = false;
  /// Pixels that a single finger has moved since it touched the screen.
  Vec2 dragDistance_{0, 0};
  /// Pixels by which the distance between two fingers has changed since both touched the screen.
  float spread_ = 0;
  /// The fingers that have dragged or zoomed the map since they touched the screen.
  std::set<int> movedFingers_;
  Vec3 _moveSpeed{0};
  Vec3 _inchAccelerated{0};
  float _lastCameraOrthographicSize = 0;
  Ref<Node> _followTarget;
  float _followSpeed = -1;
  std::function<void()> _followFinished;
  std::deque<MapCameraViewPointInfo> _viewInfo;
};

}  // namespace tansy
