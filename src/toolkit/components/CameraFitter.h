#pragma once

#include "engine/core/Camera.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasScaler.h"

namespace tansy {

/// Fits the camera of its object to the screen, so that all of the design is seen
/// whatever shape the screen has. Acts where a scene holds it. None of this game's does.
class CameraFitter : public Component {
 public:
  float pixelsPerUnit = 100;
  /// In pixels, of an upright screen; a lying one takes them the other way round.
  float designWidth = 0;
  float designHeight = 0;
  /// Follows the camera; none is allowed.
  Ref<CanvasScaler> canvasScaler;

  /// What is seen, in world units.
  const Area& cameraSize() const { return _cameraSize; }
  /// Half the height of the design, in world units.
  float designCameraSize() const { return _designCameraSize; }

  /// The screen's size tells how it lies.
  void RefreshCameraAndUI(bool isLandscape);
  void FitTo(float screenWidth, float screenHeight);
  /// Keeps the node as far from the lower edge as the design has it.
  void SetAdaptedPosBaseScreen(Ref<Node> node, float designY) const;
  /// Half the height that shows the design's width on such a screen, if that is the wider one.
  float CameraSizeBaseScreen(float width, float height) const;
  /// How much narrower than the design the screen is; 0 when it is not.
  float cameraScales() const;

  void OnCreate() override;
  void OnActivate() override;
  void OnDispose() override;

  HAS_MEMBERS(CameraFitter)

 protected:
  virtual void OnFitted(Ref<Camera> /*camera*/) {}

 private:
  Area _cameraSize;
  float _designCameraSize = 0;
  Ref<Camera> _mainCamera;
};

}  // namespace tansy
