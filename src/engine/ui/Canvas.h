#pragma once

#include <algorithm>
#include <string>

#include "base/Numbers.h"
#include "engine/core/Camera.h"
#include "engine/core/Component.h"

namespace tansy {

/// Makes a branch of objects a layer of the interface. A canvas without another canvas
/// above it covers the whole interface and hides its branch while disabled. A canvas
/// inside another one is drawn as a part of it, unless OverrideSorting is on: then it
/// has a place of its own among all canvases, and masks above it don't cut it.
///
/// A canvas that is `inWorld` keeps its own place instead. Its boxes, pictures and texts are parts
/// of the world: the map's camera shows them, and they are sorted like the objects around them.
class Canvas final : public Component {
 public:
  /// Canvases are drawn by layer (see SortingLayers), then by order, then in the order of the hierarchy.
  const std::string& SortingLayer() const { return sortingLayer_; }
  void SetSortingLayer(std::string layer) { sortingLayer_ = std::move(layer); }
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int order) { sortingOrder_ = order; }
  bool OverrideSorting() const { return overrideSorting_; }
  void SetOverrideSorting(bool on) { overrideSorting_ = on; }
  bool IsInWorld() const { return inWorld_; }
  /// Returns the camera that was set, or else the one that shows the interface or the world.
  Ref<Camera> WorldCamera() const {
    if (worldCamera_) return worldCamera_;
    return inWorld_ ? Camera::Main() : Camera::Interface();
  }
  void SetWorldCamera(Ref<Camera> camera) { worldCamera_ = camera; }

  /// Returns the number of screen pixels per canvas unit.
  float ScaleFactor() const;
  bool IsRoot() const;
  /// Returns the outermost canvas above this one, or this canvas if there is none.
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

/// Controls the opacity, the colours and the touches of a whole branch, in the interface or the world.
class CanvasGroup final : public Component {
 public:
  /// The opacity from 0 to 1. Panels compare it with exactly 0 and 1.
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha) { alpha_ = ToShare(alpha); }
  /// Multiplies all colours of the branch, for example by blue in the evening.
  Color GetColor() const { return color_; }
  void SetColor(Color color) { color_ = color; }
  /// The saturation of the branch's pictures and boxes: 0 is grey, 1 keeps their colours.
  float Saturation() const { return saturation_; }
  void SetSaturation(float share) { saturation_ = std::max(share, 0.0f); }
  /// If false, touches pass through the branch as if it were not there.
  bool BlocksHits() const { return blocksHits_; }
  void SetBlocksHits(bool on) { blocksHits_ = on; }
  /// If false, the branch still catches touches, but its buttons do nothing.
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool on) { interactable_ = on; }
  /// If true, the groups above have no effect on this branch.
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
