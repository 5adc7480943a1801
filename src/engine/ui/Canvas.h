#pragma once

#include <algorithm>
#include <string>

#include "base/Numbers.h"
#include "engine/core/Camera.h"
#include "engine/core/Component.h"

namespace tansy {

/// Makes a branch a layer of the interface. A canvas without another above it
/// covers the whole interface plane and hides its branch while it is disabled;
/// one inside another takes its own place in the drawing order, among all
/// canvases, only while OverrideSorting is on. The masks above it don't cut it then.
///
/// One that is InWorld stays where it stands instead: boxes, pictures and texts of the
/// interface are then parts of the world, seen by the map's camera and sorted like what is
/// around them.
class Canvas final : public Component {
 public:
  /// Drawn in the order of SortingLayers, then by order, then as the hierarchy goes.
  const std::string& SortingLayer() const { return sortingLayer_; }
  void SetSortingLayer(std::string layer) { sortingLayer_ = std::move(layer); }
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int order) { sortingOrder_ = order; }
  bool OverrideSorting() const { return overrideSorting_; }
  void SetOverrideSorting(bool on) { overrideSorting_ = on; }
  bool IsInWorld() const { return inWorld_; }
  /// The one that sees the interface, or the world, unless another was set.
  Ref<Camera> WorldCamera() const {
    if (worldCamera_) return worldCamera_;
    return inWorld_ ? Camera::Main() : Camera::Interface();
  }
  void SetWorldCamera(Ref<Camera> camera) { worldCamera_ = camera; }

  /// Pixels of the screen in one unit of the canvas.
  float ScaleFactor() const;
  bool IsRoot() const;
  /// The outermost canvas above.
  Ref<Canvas> Root() const;

  void OnCreate() override;

  HAS_MEMBERS(Canvas)

 private:
  void FillScreen();

  std::string sortingLayer_ = "Default";
  int sortingOrder_ = 0;
  bool overrideSorting_ = false;
  bool inWorld_ = false;
  Ref<Camera> worldCamera_;
};

/// Switches a whole branch, of the interface or the world: how opaque it is, in what light
/// it stands and whether it can be touched.
class CanvasGroup final : public Component {
 public:
  /// 0 to 1. Panels compare it with exactly 0 and 1.
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha) { alpha_ = ToShare(alpha); }
  /// Multiplies all colours of the branch: the blue of an evening, the dust of a locked place.
  Color GetColor() const { return color_; }
  void SetColor(Color color) { color_ = color; }
  /// How much of their own colours the branch's pictures and boxes keep: 0 is grey, 1 all.
  float Saturation() const { return saturation_; }
  void SetSaturation(float share) { saturation_ = std::max(share, 0.0f); }
  /// Off: touches pass through the branch as if it were not there.
  bool BlocksHits() const { return blocksHits_; }
  void SetBlocksHits(bool on) { blocksHits_ = on; }
  /// Off: the branch still catches touches, but its buttons do nothing.
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool on) { interactable_ = on; }
  /// Groups above have no say here.
  bool IgnoreParents() const { return ignoreParents_; }
  void SetIgnoreParents(bool on) { ignoreParents_ = on; }

  HAS_MEMBERS(CanvasGroup)

 private:
  float alpha_ = 1;
  Color color_ = Color::White;
  float saturation_ = 1;
  bool blocksHits_ = true;
  bool interactable_ = true;
  bool ignoreParents_ = false;
};

}  // namespace tansy
