#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/TextBlock.h"

namespace tansy {

/// Draws all texts with BestFit below its object in the same size: that of the smallest one. Used for the
/// labels in a row of buttons, for example.
class SameTextSize final : public Component {
 public:
  float Size() const;
};

/// A text of the interface, laid out in its rectangle.
class Text final : public Graphic, public TextBlock {
 public:
  void Paint(Painter& painter) override;
  Vec2 PreferredSize() const override { return {PreferredWidth(), PreferredHeight()}; }
  float ShownSize() const override;

  using MembersSelf = Text;
  static void DescribeMembers(MemberDescription<Text>& members) {
    members.AddBase<Graphic>();
    members.AddBase<TextBlock>();
  }

 protected:
  Vec2 Space() const override;
  void OnMeasuresChanged() override { GetNode().LayoutChanged(); }
  void OnStyleChanged() override { TakeOutline(MaterialPointer()); }

 private:
  friend class SameTextSize;
};

}  // namespace tansy
