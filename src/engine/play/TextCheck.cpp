#include "engine/play/TextCheck.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "engine/play/Eye.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"

namespace tansy {

namespace {

/// How much of a measure may be beyond its place unnoticed: the room around letters.
constexpr float SpareWidth = 6, SpareHeight = 0.6f;

struct Box {
  Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};

  void Add(Vec2 point) {
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  Box Cut(const Box& other) const {
    return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
            {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
  }
  float Width() const { return std::max(max.x - min.x, 0.0f); }
  float Height() const { return std::max(max.y - min.y, 0.0f); }
  float Size() const { return Width() * Height(); }
};

/// An area of the node, in units of the canvas.
Box On(const Canvas& canvas, const Node& node, const Area& area) {
  Box box;
  for (const Vec2 corner : {Vec2(area.x, area.y), Vec2(area.x, area.Top()), Vec2(area.Right(), area.y),
                            Vec2(area.Right(), area.Top())})
    box.Add(Vec2(canvas.GetNode().ToLocal(node.ToWorld(Vec3(corner, 0)))));
  return box;
}

/// Where the words stand in the text's rectangle.
Area AreaOfWords(const Text& text, Vec2 extent) {
  const Area place = text.GetRect()->LocalArea();
  // Lines are higher than their letters.
  const float leading = text.ShownSize() * 0.2f;
  const auto begin = [](float start, float room, float length, int align) {
    return start + (room - length) * static_cast<float>(align) / 2;
  };
  return {begin(place.x, place.width, extent.x, static_cast<int>(text.GetHorizontalAlign())),
          begin(place.y, place.height, extent.y, 2 - static_cast<int>(text.GetVerticalAlign())) + leading,
          extent.x, std::max(extent.y - 2 * leading, 0.0f)};
}

struct Seen {
  const Text* text;
  Box box;
};

/// What the masks above leave of it; nothing of a text that is clear.
Box Visible(const Canvas& canvas, const Text& text, Box box) {
  float alpha = text.Alpha();
  for (Ref<Node> node = &text.GetNode(); node; node = node->Parent()) {
    if (const Ref<CanvasGroup> group = node->Get<CanvasGroup>()) alpha *= group->Alpha();
    if (node->Get<Mask>()) box = box.Cut(On(canvas, *node, node->Object().GetRect()->LocalArea()));
  }
  return alpha > 0.1f ? box : Box();
}

/// What comes later in a branch is painted on top.
bool IsInFront(const Node& one, const Node& other) {
  for (const Node* branch = &one; branch->ParentPointer(); branch = branch->ParentPointer())
    if (const Node* const common = branch->ParentPointer(); other.IsChildOf(*common)) {
      const Node* beside = &other;
      while (beside->ParentPointer() != common) beside = beside->ParentPointer();
      return branch->Index() > beside->Index();
    }
  return false;
}

/// Whether something lies on it that takes its taps, such as another button in the same place.
bool IsCovered(const Text& text) {
  const std::vector<Ref<Graphic>> hits = Interface::HitsAt(Eye::MiddleOf(text.Object()));
  return !hits.empty() && IsInFront(hits.front()->GetNode(), text.GetNode());
}

std::string Problem(const Canvas& canvas, const Text& text, Vec2 extent, const Box& words) {
  const float scale = text.GetNode().WorldScale().x / canvas.GetNode().WorldScale().x;
  const float letters = text.ShownSize();
  const Vec2 place = text.GetRect()->Size();
  if (letters * scale < TextCheck::SmallestReadable) return Format("has letters of {0} units", letters * scale);
  if (extent.x > place.x + SpareWidth) return Format("is {0} wide in a place of {1}", extent.x, place.x);
  if (extent.y > place.y + letters * SpareHeight)
    return Format("is {0} high in a place of {1}", extent.y, place.y);
  const Box screen = On(canvas, canvas.GetNode(), canvas.GetRect()->LocalArea());
  if (words.Cut(screen).Size() < words.Size() * 0.98f) return "leaves the screen";
  return "";
}

}  // namespace

std::vector<std::string> TextCheck::FindProblems(const SceneObject& branch) {
  std::vector<std::string> problems;
  std::vector<Seen> seen;
  for (const Ref<Text>& text : branch.AllInChildren<Text>()) {
    const Ref<Canvas> near = text->Object().GetInParents<Canvas>();
    if (text->GetText().empty() || !near) continue;
    const Canvas& canvas = *near->Root();
    const Vec2 extent = text->ShownExtent();
    const Box words = On(canvas, text->GetNode(), AreaOfWords(*text, extent));
    const Box visible = Visible(canvas, *text, words);
    // What a list has scrolled half away comes back.
    if (visible.Size() <= 0 || visible.Size() < words.Size() * 0.9f) continue;
    const auto tell = [&](const std::string& problem) {
      problems.push_back(text->Object().Path() + ": \"" + text->GetText() + "\" " + problem);
    };
    if (const std::string problem = Problem(canvas, *text, extent, words); !problem.empty()) tell(problem);
    for (const Seen& other : seen)
      if (visible.Cut(other.box).Size() > std::min(visible.Size(), other.box.Size()) * 0.15f &&
          !IsCovered(*text) && !IsCovered(*other.text))
        tell("lies on \"" + other.text->GetText() + "\"");
    seen.push_back({text.Get(), visible});
  }
  return problems;
}

}  // namespace tansy
