/*
 * Chooses the orthographic size of a camera from the shape of the screen, so that the design fills
 * the view. `OnCreate` checks the settings and subscribes to orientation changes. Activation and
 * each such change then lead through `RefreshCameraAndUI` to `FitTo`, which sets the camera and
 * the optional canvas scaler together.
 */
#include "toolkit/components/CameraFitter.h"

#include <utility>

#include "engine/core/Screen.h"
#include "toolkit/components/DeviceOrientationInfo.h"
#include "toolkit/utils/TransformUtil.h"

namespace tansy {

MEMBERS_OF(CameraFitter, pixelsPerUnit, designWidth, designHeight, canvasScaler)

void CameraFitter::OnCreate() {
  _mainCamera = Get<Camera>();
  if (designWidth == 0 || designHeight == 0 || !_mainCamera) {
    SetEnabled(false);
    return;
  }
  // A design 960 pixels high at 100 pixels per unit gives 4.8.
  _designCameraSize = designHeight * 0.5f / pixelsPerUnit;
  if (canvasScaler) {
    canvasScaler->scaleMode = ScaleMode::ScaleWithScreenSize;
    canvasScaler->referenceResolution = {designWidth, designHeight};
    canvasScaler->screenMatchMode = ScreenMatchMode::MatchWidthOrHeight;
    canvasScaler->referencePixelsPerUnit = pixelsPerUnit;
  }
  if (const Ref<DeviceOrientationInfo> device = DeviceOrientationInfo::instance())
    device->orientationChanged.Add(this, &CameraFitter::RefreshCameraAndUI);
}

void CameraFitter::OnActivate() { RefreshCameraAndUI(false); }

void CameraFitter::OnDispose() {
  if (const Ref<DeviceOrientationInfo> device = DeviceOrientationInfo::instance())
    device->orientationChanged.Remove(this, &CameraFitter::RefreshCameraAndUI);
}

void CameraFitter::RefreshCameraAndUI(bool /*isLandscape*/) {
  FitTo(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
}

void CameraFitter::FitTo(float screenWidth, float screenHeight) {
  // `FitTo` is public and also runs on activation, so it can't rely on the checks in `OnCreate`.
  if (!_mainCamera || designWidth == 0 || designHeight == 0) return;
  constexpr float Widest = 16.0f / 9;
  Vec2 seen(designWidth, designHeight);
  if (screenWidth > screenHeight) std::swap(seen.x, seen.y);
  const float shape = screenWidth / screenHeight;
  // True if the screen is at least as wide in shape as the design. A design of 640 x 960 on a
  // screen of 1536 x 2048 gives 2.4 >= 2.13: the full width stays visible and the height shrinks
  // to 640 / 0.75 = 853. On 1080 x 1920, the height stays 960 and the width shrinks to 540.
  const bool matchesWidth = screenWidth / seen.x >= screenHeight / seen.y;
  if (matchesWidth)
    seen.y = seen.x / std::min(shape, Widest);
  else
    seen.x = seen.y * shape;
  // 0 makes the scaler follow the width and 1 the height, so the interface scales by the same side
  // as the camera.
  if (canvasScaler) canvasScaler->matchWidthOrHeight = matchesWidth ? 0 : 1;
  _mainCamera->SetOrthographicSize(seen.y / pixelsPerUnit * 0.5f);
  _cameraSize = {0, 0, seen.x / pixelsPerUnit, seen.y / pixelsPerUnit};
  OnFitted(_mainCamera);
}

void CameraFitter::SetAdaptedPosBaseScreen(Ref<Node> node, float designY) const {
  // With a design half height of 4.8 and a `designY` of -4.3, the node is 0.5 above the lower
  // edge. If the camera's half height is 4.27, y becomes -3.77, which is again 0.5 above the edge.
  if (node && _mainCamera)
    TransformUtil::SetPositionY(node, _designCameraSize + designY - _mainCamera->OrthographicSize(), true);
}

float CameraFitter::CameraSizeBaseScreen(float width, float height) const {
  const bool matchesWidth = width / designWidth >= height / designHeight;
  return (matchesWidth ? designWidth / (width / height) : designHeight) / pixelsPerUnit / 2;
}

float CameraFitter::cameraScales() const {
  const float screen = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  const float design = designWidth / designHeight;
  return screen < design ? design / screen : 0;
}

}  // namespace tansy
