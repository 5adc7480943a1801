#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Assets.h"
#include "engine/ui/Drawable.h"
#include "engine/ui/TextBlock.h"

namespace tansy {

/// The layers of the drawing order, the lowest first. A name that is not among
/// them counts as "Default"; "Tutor" lies above everything, interface and map.
class SortingLayers {
 public:
  static int IndexOf(std::string_view name);
};

/// What draws itself in the world: sprites, texts, skeletal animations. Sorted by
/// layer, by order, then the farther ones first. Below a canvas it takes its
/// place in the hierarchy, unless it names a layer or an order.
class Renderer : public Drawable {
 public:
  const std::string& SortingLayer() const { return sortingLayer_; }
  void SetSortingLayer(std::string layer) { sortingLayer_ = std::move(layer); }
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int order) { sortingOrder_ = order; }

  HAS_MEMBERS(Renderer)

 private:
  std::string sortingLayer_ = "Default";
  int sortingOrder_ = 0;
};

/// Sorts the renderers of its branch among one another, and against all others
/// as one.
class SortingGroup final : public Component {
 public:
  const std::string& SortingLayer() const { return sortingLayer_; }
  void SetSortingLayer(std::string layer) { sortingLayer_ = std::move(layer); }
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int order) { sortingOrder_ = order; }

  HAS_MEMBERS(SortingGroup)

 private:
  std::string sortingLayer_ = "Default";
  int sortingOrder_ = 0;
};

/// A sprite that stands in the world with its pivot at the object's place.
class SpriteRenderer final : public Renderer {
 public:
  const std::shared_ptr<const Sprite>& GetSprite() const { return sprite_; }
  void SetSprite(std::shared_ptr<const Sprite> sprite) { sprite_ = std::move(sprite); }

  void Paint(Painter& painter) override;

  HAS_MEMBERS(SpriteRenderer)

 private:
  std::shared_ptr<const Sprite> sprite_;
};

/// A text that stands in the world, around the object's place. Its sizes are units
/// of the interface, so that one size looks the same in both.
class WorldText final : public Renderer, public TextBlock {
 public:
  void Paint(Painter& painter) override;

  using MembersSelf = WorldText;
  static void DescribeMembers(MemberDescription<WorldText>& members) {
    members.AddBase<Renderer>();
    members.AddBase<TextBlock>();
  }

 protected:
  Vec2 Space() const override { return {0, 0}; }
  void OnLookChanged() override { TakeOutline(MaterialPointer()); }
};

}  // namespace tansy
