#pragma once

#include "engine/core/Camera.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasScaler.h"

namespace tansy {

/// Fits the camera of its object to the screen. The camera shows the area for which the scene was designed
/// (the "design"). If the screen has another shape, two opposite edges of the design may be cut off.
/// Unused by this game.
class CameraFitter : public Component {
 public:
  float pixelsPerUnit = 100;
  /// The size of the design in pixels on an upright screen. In landscape, width and height are swapped.
  float designWidth = 0;
  float designHeight = 0;
  /// A canvas scaler that is adjusted together with the camera; may be null.
  Ref<CanvasScaler> canvasScaler;

  /// Returns the area that the camera shows, in world units.
  const Area& cameraSize() const { return _cameraSize; }
  /// Returns half the height of the design in world units.
  float designCameraSize() const { return _designCameraSize; }

  /// Fits the camera to the current size of the screen. `isLandscape` is ignored.
  void RefreshCameraAndUI(bool isLandscape);
  void FitTo(float screenWidth, float screenHeight);
  /// Moves a node vertically, so that it has the same distance from the lower edge on every screen. `designY`
  /// is its y coordinate in the design, in world units; 0 is the middle.
  void SetAdaptedPosBaseScreen(Ref<Node> node, float designY) const;
  /// Returns half the visible height in world units for a screen of this size. If the screen has a wider
  /// shape than the design, this is less than half the height of the design.
  float CameraSizeBaseScreen(float width, float height) const;
  /// Returns how many times wider the design is than the screen, if both are scaled to the same height.
  /// Returns 0 if the screen is not narrower than the design.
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
