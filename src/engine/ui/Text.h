#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/TextBlock.h"

namespace tansy {

/// A text of the interface, laid out in its rectangle.
class Text final : public Graphic, public TextBlock {
 public:
  void Paint(Painter& painter) override;
  Vec2 PreferredSize() const override { return {PreferredWidth(), PreferredHeight()}; }

  using MembersSelf = Text;
  static void DescribeMembers(MemberDescription<Text>& members) {
    members.AddBase<Graphic>();
    members.AddBase<TextBlock>();
  }

 protected:
  Vec2 Space() const override;
  void OnMeasuresChanged() override { GetNode().LayoutChanged(); }
  void OnLookChanged() override { TakeOutline(MaterialPointer()); }
};

}  // namespace tansy
