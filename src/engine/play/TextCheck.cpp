#include "engine/play/TextCheck.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/core/Engine.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/play/Eye.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"

namespace tansy {

namespace {

/// How far a text may exceed its rectangle without a problem, since letters have some empty room around them.
/// The width is in units of the interface, the height is a fraction of the letter size.
constexpr float SpareWidth = 6, SpareHeight = 0.6f;
/// The fraction of a text's visible pixels that other graphics may hide without a problem.
constexpr float SpareInk = 0.1f;
/// The number of frames after which panels have stopped moving, and reward icons that fly across the screen
/// have arrived.
constexpr int FramesToCalm = 120;

/// A rectangle on the screen, in units of the interface.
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

/// Converts a node's own coordinates to positions on the screen, in units of the interface. The node must lie
/// on the same canvas as the component `seen`.
struct View {
  Ref<Camera> camera;

  explicit View(const Component& seen)
      : camera(seen.Object().GetInParents<Canvas>()->Root()->WorldCamera()) {}

  Vec2 Of(const Node& node, Vec2 point) const {
    return Vec2(camera->WorldToScreen(node.ToWorld(Vec3(point, 0)))) / Screen::PixelsPerUnit();
  }
  Box Of(const Node& node, const Area& area) const {
    Box box;
    for (const Vec2 corner : {Vec2(area.x, area.y), Vec2(area.x, area.Top()), Vec2(area.Right(), area.y),
                              Vec2(area.Right(), area.Top())})
      box.Add(Of(node, corner));
    return box;
  }
  /// Returns the part of the area that the masks on the graphic's parents leave visible.
  Box Visible(const Graphic& graphic, const Area& area) const {
    Box box = Of(graphic.GetNode(), area);
    for (Ref<Node> above = graphic.GetNode().Parent(); above; above = above->Parent())
      if (above->Get<Mask>()) box = box.Cut(Of(*above, above->Object().GetRect()->LocalArea()));
    return box;
  }
};

/// Returns the part of the text's rectangle in which its words stand. `extent` is the size of the words.
Area AreaOfWords(const Text& text, Vec2 extent) {
  const Area place = text.GetRect()->LocalArea();
  // Leave out the empty room that a line has above and below its letters.
  const float leading = text.ShownSize() * 0.2f;
  const auto begin = [](float start, float room, float length, int align) {
    return start + (room - length) * static_cast<float>(align) / 2;
  };
  return {begin(place.x, place.width, extent.x, static_cast<int>(text.GetHorizontalAlign())),
          begin(place.y, place.height, extent.y, 2 - static_cast<int>(text.GetVerticalAlign())) + leading,
          extent.x, std::max(extent.y - 2 * leading, 0.0f)};
}

/// Whether the graphic is an image that has no sprite and a transparent fill colour. Such an image doesn't
/// count as covering a text: most are frames around texts, or receive the taps for them.
bool IsClearInside(const Graphic& graphic) {
  const auto* const image = dynamic_cast<const Image*>(&graphic);
  return image && !image->GetSprite() && image->Box().top.a == 0 && image->Box().bottom.a == 0;
}

/// Returns the number of pixels that the text covers in the picture `with`. To find out, compares it with a
/// picture without the text.
int Ink(const Texture& with, Text& text, const Box& words) {
  const LeftOut leftOut({&text});
  const std::shared_ptr<const Texture> without = Interface::Capture();
  const float scale = Screen::PixelsPerUnit();
  const auto pixel = [scale](float units, int most) {
    return std::clamp(static_cast<int>(std::lround(units * scale)), 0, most);
  };
  int ink = 0;
  for (int y = pixel(words.min.y, with.Height()); y < pixel(words.max.y, with.Height()); ++y)
    for (int x = pixel(words.min.x, with.Width()); x < pixel(words.max.x, with.Width()); ++x) {
      const Pixel &a = with.Row(y)[x], &b = without->Row(y)[x];
      if (std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 24) ++ink;
    }
  return ink;
}

/// Checks the texts of an object and of all objects below it. `Read` checks them in the current language, and
/// can be called again after a change of the language.
class Reader {
 public:
  explicit Reader(const SceneObject& branch) : branch_(branch) {}

  std::vector<std::string> Read() {
    problems_.clear();
    inFront_.clear();
    picture_ = nullptr;
    // Go from the topmost graphic down, so that all graphics in front of a text are known when its turn
    // comes.
    const std::vector<Ref<Graphic>> shown = Interface::VisibleGraphics();
    for (auto graphic = shown.rbegin(); graphic != shown.rend(); ++graphic) {
      const View view(**graphic);
      // Stop at the Backdrop of a dialog. It shows only a blurred picture of what lies behind it, so the
      // texts there can't be read.
      if (dynamic_cast<const Backdrop*>(graphic->Get()) && IsInBranch(**graphic)) break;
      if (auto* const text = dynamic_cast<Text*>(graphic->Get())) {
        if (!text->GetText().empty() && IsInBranch(*text)) Look(*text, view);
      } else if (!IsClearInside(**graphic)) {
        inFront_.push_back({*graphic, {}, view.Visible(**graphic, (*graphic)->GetRect()->LocalArea())});
      }
    }
    // For texts in the world, such as signs, check only the size. Other objects in the town may cover them
    // for a moment, which is no problem.
    for (const Ref<Text>& text : branch_.AllInChildren<Text>())
      if (const Ref<Canvas> canvas = text->Object().GetInParents<Canvas>();
          canvas && canvas->Root()->IsInWorld() && !text->GetText().empty())
        Measure(*text);
    return std::move(problems_);
  }

 private:
  enum class Cover { None, Some, All };
  struct Seen {
    Ref<Graphic> graphic;
    /// Null if the graphic is not a text.
    Ref<Text> text;
    Box box;
  };

  bool IsInBranch(const Graphic& graphic) const {
    return &graphic.Object() == &branch_ || graphic.GetNode().IsChildOf(branch_.GetNode());
  }

  void Measure(const Text& text) {
    if (const std::string problem = TextCheck::FindProblem(text); !problem.empty()) Tell(text, problem);
  }

  void Look(Text& text, const View& view) {
    const Vec2 extent = text.ShownExtent();
    const Area area = AreaOfWords(text, extent);
    const Box words = view.Of(text.GetNode(), area), visible = view.Visible(text, area);
    // A scrolling list may move its texts away or fade them at its ends. That is no problem, since the player
    // can scroll them back.
    const Ref<ScrollView> list = text.Object().GetInParents<ScrollView>();
    const bool isWhole = visible.Size() >= words.Size() * 0.9f;
    if (!list && visible.Size() <= 0) return;
    Measure(text);
    if (!list && !isWhole) Tell(text, "is cut off");
    if (!isWhole) return;
    const Box screen{{0, 0}, {Screen::CanvasWidth, Screen::CanvasHeight()}};
    if (!list && words.Cut(screen).Size() < words.Size() * 0.98f) Tell(text, "leaves the screen");

    std::vector<Ref<Graphic>> covers;
    std::vector<Ref<Text>> texts;
    for (const Seen& other : inFront_) {
      const float common = words.Cut(other.box).Size();
      if (common <= std::min(words.Size(), other.text ? other.box.Size() : INFINITY) * 0.15f ||
          (list && !other.graphic->GetNode().IsChildOf(*list->Content())))
        continue;
      if (other.text)
        texts.push_back(other.text);
      else
        covers.push_back(other.graphic);
    }
    const Cover cover = CoverBy(std::move(covers), text, words);
    // A text that is completely hidden is no problem: the panel shows something else in its place.
    if (cover == Cover::All) return;
    if (cover == Cover::Some) Tell(text, "is partly covered");
    for (const Ref<Text>& other : texts) Tell(text, "lies under \"" + other->GetText() + "\"");
    inFront_.push_back({&text, &text, words});
  }

  /// Returns how much of the letters the graphics hide. Compares the screen with and without the graphics.
  /// Their rectangles wouldn't tell, since most graphics have transparent room around what they show.
  Cover CoverBy(std::vector<Ref<Graphic>> graphics, Text& text, const Box& words) {
    // If a graphic was checked with this text before, perhaps in another language, use the result again,
    // unless the words take up more room now.
    Cover found = Cover::None;
    std::erase_if(graphics, [&](const Ref<Graphic>& graphic) {
      const auto known = known_.find({&text, graphic.Get()});
      if (known == known_.end() || known->second.words.Cut(words).Size() < words.Size() * 0.98f) return false;
      found = std::max(found, known->second.cover);
      return true;
    });
    if (found != Cover::None || graphics.empty()) return found;
    if (!picture_) picture_ = Interface::Capture();
    const auto shown = static_cast<float>(Ink(*picture_, text, words));
    const LeftOut leftOut({graphics.begin(), graphics.end()});
    const auto all = static_cast<float>(Ink(*Interface::Capture(), text, words));
    found = shown >= all * (1 - SpareInk) ? Cover::None : shown > all * SpareInk ? Cover::Some : Cover::All;
    for (const Ref<Graphic>& graphic : graphics) known_[{&text, graphic.Get()}] = {found, words};
    return found;
  }

  void Tell(const Text& text, const std::string& problem) {
    problems_.push_back(Texts::Current().code + ", " + text.Object().Path() + ": \"" + text.GetText() +
                        "\" " + problem);
  }

  const SceneObject& branch_;
  std::vector<std::string> problems_;
  std::vector<Seen> inFront_;
  std::shared_ptr<const Texture> picture_;
  struct Known {
    Cover cover;
    Box words;
  };
  /// The results of earlier checks, for each text and each graphic in front of it: how much of the text the
  /// graphic hid, and where the words were.
  std::map<std::pair<const Text*, const Graphic*>, Known> known_;
};

}  // namespace

std::vector<std::string> TextCheck::FindProblems(const SceneObject& branch) { return Reader(branch).Read(); }

std::string TextCheck::FindProblem(const Text& text) {
  const View view(text);
  const float letters = text.ShownSize();
  const Node& node = text.GetNode();
  const float onScreen = glm::distance(view.Of(node, Vec2(0)), view.Of(node, Vec2(0, letters)));
  if (onScreen < SmallestReadable - 0.1f) return Format("has letters of {0} units", onScreen);
  const Vec2 extent = text.ShownExtent(), place = text.GetRect()->Size();
  if (extent.x > place.x + SpareWidth) return Format("is {0} wide in a place of {1}", extent.x, place.x);
  if (extent.y > place.y + letters * SpareHeight)
    return Format("is {0} high in a place of {1}", extent.y, place.y);
  return "";
}

std::vector<std::string> TextCheck::FindProblemsInAllLanguages(const SceneObject& branch) {
  const std::string before = Texts::Current().code;
  const Ref<Node> stays = &branch.GetNode();
  const auto look = [&] {
    std::vector<std::string> problems;
    Reader reader(branch);
    for (const Texts::Language& language : Texts::Languages()) {
      if (!language.enabled) continue;
      Texts::SetLanguage(language.code, Remember::No);
      Engine::Step(1.0f / 60);
      // Stop if the checked object was destroyed during this frame, like a panel that closes by itself.
      if (!stays) break;
      for (std::string& problem : reader.Read()) problems.push_back(std::move(problem));
    }
    return problems;
  };
  std::vector<std::string> problems = look();
  if (!problems.empty()) {
    // Check again after a while, and report only the problems that are still there: things that fly across
    // the screen are gone by then.
    for (int frame = 0; frame < FramesToCalm && stays; ++frame) Engine::Step(1.0f / 60);
    if (stays) problems = look();
  }
  Texts::SetLanguage(before, Remember::No);
  return problems;
}

}  // namespace tansy
