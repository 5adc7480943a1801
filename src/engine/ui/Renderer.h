#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Assets.h"
#include "engine/ui/Drawable.h"
#include "engine/ui/TextBlock.h"

namespace tansy {

/// The sorting layers, from bottom to top: "Background", "Default", "Foreground", "Tutor". Unknown
/// names count as "Default". "Tutor" lies above everything else, in the interface and the world.
class SortingLayers {
 public:
  static int IndexOf(std::string_view name);
};

/// A drawable of the world, such as a sprite, a text or a skeletal animation. Renderers are sorted by layer,
/// then by order, then by distance, the farthest first. A renderer inside a canvas of the interface is drawn
/// in the order of the hierarchy instead, unless it sets a layer or an order.
class Renderer : public Drawable {
 public:
  const std::string& SortingLayer() const { return sortingLayer_; }
  void SetSortingLayer(std::string layer) { GetNode().SetLook(sortingLayer_, std::move(layer)); }
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int order) { GetNode().SetLook(sortingOrder_, order); }

  HAS_MEMBERS(Renderer)

 private:
  std::string sortingLayer_ = "Default";
  int sortingOrder_ = 0;
};

/// Draws the renderers of its object and of all objects below it as one group. They are sorted only among
/// one another, and no renderer from outside the group is drawn between them.
class SortingGroup final : public Component {
 public:
  const std::string& SortingLayer() const { return sortingLayer_; }
  void SetSortingLayer(std::string layer) { GetNode().SetLook(sortingLayer_, std::move(layer)); }
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int order) { GetNode().SetLook(sortingOrder_, order); }

  HAS_MEMBERS(SortingGroup)

 private:
  std::string sortingLayer_ = "Default";
  int sortingOrder_ = 0;
};

/// A sprite in the world, with its pivot at the object's position.
class SpriteRenderer final : public Renderer {
 public:
  const std::shared_ptr<const Sprite>& GetSprite() const { return sprite_; }
  void SetSprite(std::shared_ptr<const Sprite> sprite) { GetNode().SetLook(sprite_, std::move(sprite)); }

  void Paint(Painter& painter) override;

  HAS_MEMBERS(SpriteRenderer)

 private:
  std::shared_ptr<const Sprite> sprite_;
};

/// A text in the world, aligned to the object's position. Its sizes are in interface
/// units, so that the same font size looks the same in the world and in the interface.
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
  void OnMeasuresChanged() override { GetNode().LookChanged(); }
  void OnStyleChanged() override { TakeOutline(MaterialPointer()); }
};

}  // namespace tansy
