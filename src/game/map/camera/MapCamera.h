#pragma once

#include <deque>
#include <functional>

#include "base/Members.h"
#include "engine/core/Camera.h"
#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "game/map/camera/MapCameraViewPointInfo.h"

namespace tansy {

class MapCameraViewPoint;
struct Touch;

/// Moves the camera over the town. The player drags it with one finger, it glides on when he
/// lets go, and two fingers or the wheel bring it nearer. Story and screens move it by script.
/// It never shows what lies beside the map. Stands in the map's scene, with the camera below it.
class MapCamera : public Component {
 public:
  static constexpr const char* DragStartEvent = "MapCameraDragStart";
  static constexpr const char* DragEndEvent = "MapCameraDragEnd";
  static constexpr const char* ScaleStartEvent = "MapCameraScaleStart";
  static constexpr const char* ScaleEndEvent = "MapCameraScaleEnd";
  /// After a frame in which the view grew or shrank.
  static constexpr const char* OrthographicUpdateEvent = "OrthographicUpdate";

  static constexpr float cameraDefaultOrthographicSize = 5.5f;
  /// Seconds for each unit that the size changes.
  static constexpr float cameraOrthographicActionDefaultSpeed = 0.8f;
  /// Pixels that a finger moves before it drags or zooms.
  static constexpr float operationAgility = 5;
  static constexpr float scaleMultiple = 0.01f;
  /// Seconds in which a released drag runs down.
  static constexpr float inchAcceleratedTime = 0.8f;

  /// What of the map may be shown, in the units of the camera's parent.
  struct ViewSize {
    float viewWidthMin = 0, viewWidthMax = 0, viewHeightMin = 0, viewHeightMax = 0;
    float cameraZ = 0;
    float cameraMinOrthographicSize = 0, cameraMaxOrthographicSize = 0;

    // What nobody has set gets its default here.
    float cameraMinSize() { return Known(cameraMinOrthographicSize, 5); }
    float cameraMaxSize() { return Known(cameraMaxOrthographicSize, 15); }
    MEMBERS(ViewSize, viewWidthMin, viewWidthMax, viewHeightMin, viewHeightMax, cameraZ,
            cameraMinOrthographicSize, cameraMaxOrthographicSize)

   private:
    static float Known(float& size, float standard) { return size = size > 0.00001f ? size : standard; }
  };
  const ViewSize& GetViewSize() const { return viewSize; }
  void SetViewSize(const ViewSize& size) { viewSize = size; }

  /// Whether the player may move it.
  bool Operable() const { return _operable; }
  void SetOperable(bool operable);
  /// A drag or a zoom is under way.
  bool IsOperating() const { return _dragAction || _scaleAction; }
  /// The fingers on the screen have moved it farther than a tap wobbles. What lies under them when
  /// they leave came along with the map, and nobody tapped it.
  bool WasMoved() const { return wasMoved_; }
  /// How far out it is, from 0. It is measured against the largest size, so it stays below 1.
  float CurrOrthographicSizePercent();
  /// The point as the camera sees it, at its depth.
  Vec3 WorldToCameraPoint(Vec3 world) const;
  const Ref<Camera>& GetCamera() const { return mapCamera; }

  void SetOrthographicSize(float size);
  void SetOrthographicSizeToDefault() { SetOrthographicSize(cameraDefaultOrthographicSize); }
  // A negative time takes as long as the change is large.
  void SetOrthographicSizeByMoveToAction(float size, float time);
  void SetOrthographicSizeToDefaultByMoveToAction(float time) {
    SetOrthographicSizeByMoveToAction(cameraDefaultOrthographicSize, time);
  }

  // Each of these replaces the move before it, and ends where the player drags or zooms the map. Far
  // away it flies off, jumps over the middle and arrives. Sizes of 0 or less stay; a time of 0 or
  // less is a jump.
  void MoveToLocalPosition(Vec3 start, Vec3 end, float startSize, float endSize, float time);
  void MoveToLocalPosition(Vec3 end, float time) { MoveToLocalPosition(Place(), end, -1, -1, time); }
  void ViewPosition(Vec3 world, float time);
  void ViewTarget(Ref<Node> target, float time);
  void ViewViewPoint(const MapCameraViewPoint& point);
  void FinishViewInfo();
  /// One of these moves is under way. It rests while a panel lies over the town.
  bool IsFlying() const { return !_viewInfo.empty(); }
  /// Goes after the target until the next call; none ends it. `finished` runs once it has caught
  /// up. A speed of 0 or less jumps there and is done.
  void FollowTarget(Ref<Node> target, float speed, std::function<void()> finished = nullptr);

  void OnCreate() override;
  void OnLateFrame() override { Step(); }

 private:
  void Step();
  /// No guide and no scene of the story leads the player.
  bool ObeysFingers() const;
  /// A finger on a button leaves the map alone.
  static bool IsOnMap(const Touch& touch);
  /// Whether the player drags or zooms the map, which ends a flight.
  bool IsGrabbed();
  /// Whether it jumped there, and stays.
  bool Follow(Vec3 before, float dt);
  /// The time of the frame becomes that of the touch, if there is one.
  void CheckOperation(float& dt);
  bool Drag(const Touch& touch, float& dt);
  bool Scale(float change);
  void SetActions(bool drag, bool scale);
  void MoveBy(Vec2 pixels);
  void NoteMovement(float pixels);
  void StepViewInfo(float dt);
  void ResetFollowInfo();
  /// The speed that led here from where it was.
  void TakeSpeed(Vec3 before, float dt);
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
  /// How far one finger has come since it was alone, and two have come apart.
  Vec2 dragged_{0, 0};
  float spread_ = 0;
  bool wasMoved_ = false;
  Vec3 _moveSpeed{0};
  Vec3 _inchAccelerated{0};
  float _lastCameraOrthographicSize = 0;
  Ref<Node> _followTarget;
  float _followSpeed = -1;
  std::function<void()> _followFinished;
  std::deque<MapCameraViewPointInfo> _viewInfo;
};

}  // namespace tansy
