#pragma once

#include <algorithm>
#include <string>

#include "base/Numbers.h"
#include "engine/core/Camera.h"
#include "engine/core/Node.h"

namespace tansy {

/// Makes a branch of objects a layer of the interface. A canvas that is not inside another canvas covers the
/// whole interface, and hides its branch while it is disabled. A canvas inside another one is drawn as a
/// part of it. If OverrideSorting is on, it is sorted among all canvases by its own layer and order instead,
/// and the masks of its parents don't cut it.
///
/// A canvas with `inWorld` set belongs to the world and stays where its object is. The main camera shows its
/// boxes, pictures and texts, and they are sorted like the objects around them.
class Canvas final : public Component {
 public:
  /// Canvases are drawn by layer (see SortingLayers), then by order, then in the order of the hierarchy.
  const std::string& SortingLayer() const { return sortingLayer_; }
  void SetSortingLayer(std::string layer) { GetNode().SetLook(sortingLayer_, std::move(layer)); }
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int order) { GetNode().SetLook(sortingOrder_, order); }
  bool OverrideSorting() const { return overrideSorting_; }
  void SetOverrideSorting(bool on) { GetNode().SetLook(overrideSorting_, on); }
  bool IsInWorld() const { return inWorld_; }
  /// Returns the camera that shows this canvas. If none was set, this is the main camera for a canvas in the
  /// world, and the interface's camera for any other canvas.
  Ref<Camera> WorldCamera() const {
    if (worldCamera_) return worldCamera_;
    return inWorld_ ? Camera::Main() : Camera::Interface();
  }
  void SetWorldCamera(Ref<Camera> camera) { worldCamera_ = camera; }

  /// Returns the number of screen pixels per canvas unit.
  float ScaleFactor() const;
  bool IsRoot() const;
  /// Returns the outermost canvas around this one, or this canvas if it is not inside another.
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

/// Controls the opacity, the colours and the touches of its object and of all objects below it, in the
/// interface or the world.
class CanvasGroup final : public Component {
 public:
  /// The opacity from 0 to 1. A panel that is hidden or fully shown must have exactly 0 or 1, because
  /// UIBase::SetGroupAlpha compares the opacity with these values.
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha) { GetNode().SetLook(alpha_, ToShare(alpha)); }
  /// A colour that multiplies all colours of the object and of those below it, such as blue in the evening.
  Color GetColor() const { return color_; }
  void SetColor(Color color) { GetNode().SetLook(color_, color); }
  /// The saturation of the object and of those below it: 0 makes them grey, 1 keeps their colours.
  float Saturation() const { return saturation_; }
  void SetSaturation(float share) { GetNode().SetLook(saturation_, std::max(share, 0.0f)); }
  /// Whether touches hit the object and those below it. If not, touches pass through to what lies behind.
  bool BlocksHits() const { return blocksHits_; }
  void SetBlocksHits(bool on) { blocksHits_ = on; }
  /// Whether the buttons on the object and below it work. If not, they still catch touches, but do nothing.
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool on) { interactable_ = on; }
  /// Whether the canvas groups on the object's parents have no effect on the object and those below it.
  bool IgnoreParents() const { return ignoreParents_; }
  void SetIgnoreParents(bool on) { GetNode().SetLook(ignoreParents_, on); }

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
