#include "engine/assets/Placement.h"

#include <algorithm>
#include <span>

namespace tansy {

namespace {

/// A value that templates can give for "at", such as "top left": a place in the parent's rectangle, with the
/// anchors and the pivot that put an object there.
struct Spot {
  std::string_view name;
  Vec2 min, max, pivot;
};
constexpr float Mid = 0.5f;
constexpr Spot Spots[] = {
    {"center", {Mid, Mid}, {Mid, Mid}, {Mid, Mid}}, {"stretch", {0, 0}, {1, 1}, {Mid, Mid}},
    {"left", {0, Mid}, {0, Mid}, {0, Mid}},         {"right", {1, Mid}, {1, Mid}, {1, Mid}},
    {"top", {Mid, 1}, {Mid, 1}, {Mid, 1}},          {"bottom", {Mid, 0}, {Mid, 0}, {Mid, 0}},
    {"top left", {0, 1}, {0, 1}, {0, 1}},           {"top right", {1, 1}, {1, 1}, {1, 1}},
    {"bottom left", {0, 0}, {0, 0}, {0, 0}},        {"bottom right", {1, 0}, {1, 0}, {1, 0}},
    {"top row", {0, 1}, {1, 1}, {Mid, 1}},          {"bottom row", {0, 0}, {1, 0}, {Mid, 0}},
    {"middle row", {0, Mid}, {1, Mid}, {Mid, Mid}}, {"left column", {0, 0}, {0, 1}, {0, Mid}},
    {"right column", {1, 0}, {1, 1}, {1, Mid}},     {"middle column", {Mid, 0}, {Mid, 1}, {Mid, Mid}},
};

constexpr std::string_view RectWords[] = {"at", "anchors", "pivot", "size", "pos", "margins"};
constexpr std::string_view NodeWords[] = {"position", "rotation", "scale"};

bool Has(std::span<const std::string_view> words, std::string_view name) {
  return std::find(words.begin(), words.end(), name) != words.end();
}

class Reader {
 public:
  Reader(const Json& json, const Placement::Report& report) : json_(json), report_(report) {}

  /// Reads the vector that stands under `word` in the description: a list with a number for each component,
  /// or a single number for all. Returns false if the word is missing or its value is wrong.
  template <class T>
  bool Read(const char* word, T& value) const {
    const Json* const found = json_.Find(word);
    if (!found) return false;
    try {
      const size_t count = static_cast<size_t>(T::length());
      if (found->IsList() && found->Count() != count)
        throw JsonError(found->ToText() + " has " + std::to_string(found->Count()) + " numbers instead of " +
                        std::to_string(count));
      T read;
      for (size_t i = 0; i < count; ++i)
        read[static_cast<int>(i)] = static_cast<float>((found->IsList() ? (*found)[i] : *found).ToDouble());
      value = read;
      return true;
    } catch (const JsonError& error) {
      report_(word, error.Message());
      return false;
    }
  }

  void PlaceRect(Rect& rect) const {
    if (const Json* const at = json_.Find("at")) {
      const auto spot = std::find_if(std::begin(Spots), std::end(Spots),
                                     [name = at->ToText()](const Spot& one) { return one.name == name; });
      if (spot != std::end(Spots))
        Put(rect, *spot);
      else
        report_("at", "\"" + at->ToText() + "\" is no place");
    }
    if (Vec4 edges; Read("anchors", edges)) rect.SetAnchors({edges.x, edges.y}, {edges.z, edges.w});
    if (Vec2 pivot; Read("pivot", pivot)) rect.SetPivot(pivot);
    if (Vec2 size; Read("size", size)) {
      // If the two anchors differ along an axis, the object is stretched with its parent along this axis.
      // "margins" then determines its size there, and "size" is ignored.
      const Vec2 span = rect.AnchorMax() - rect.AnchorMin();
      rect.SetSizeDelta({span.x > 0 ? rect.SizeDelta().x : size.x, span.y > 0 ? rect.SizeDelta().y : size.y});
    }
    if (Vec2 position; Read("pos", position)) rect.SetAnchoredPos(position);
    if (Vec4 edges; Read("margins", edges)) {
      const Vec2 span = rect.AnchorMax() - rect.AnchorMin(), min = rect.OffsetMin(), max = rect.OffsetMax();
      rect.SetOffsetMin({span.x > 0 ? edges.x : min.x, span.y > 0 ? edges.y : min.y});
      rect.SetOffsetMax({span.x > 0 ? -edges.z : max.x, span.y > 0 ? -edges.w : max.y});
    }
  }

 private:
  static void Put(Rect& rect, const Spot& spot) {
    const Vec2 size = rect.SizeDelta();
    rect.SetAnchors(spot.min, spot.max);
    rect.SetPivot(spot.pivot);
    rect.SetAnchoredPos({0, 0});
    rect.SetSizeDelta({spot.min.x == spot.max.x ? size.x : 0, spot.min.y == spot.max.y ? size.y : 0});
  }

  const Json& json_;
  const Placement::Report& report_;
};

}  // namespace

bool Placement::IsWord(std::string_view name) { return Has(RectWords, name) || Has(NodeWords, name); }

void Placement::Apply(SceneObject& object, const Json& json, const Report& report) {
  const Reader reader(json, report);
  if (object.GetRect() || std::any_of(json.Members().begin(), json.Members().end(),
                                      [](const JsonMember& member) { return Has(RectWords, member.name); }))
    reader.PlaceRect(object.MakeRect());

  Node& node = object.GetNode();
  if (Vec3 position; reader.Read("position", position)) node.SetLocalPosition(position);
  // A single number is a rotation about the z axis.
  const Json& rotation = json["rotation"];
  if (Vec3 degrees; reader.Read("rotation", degrees))
    node.SetLocalEuler(rotation.IsList() ? degrees : Vec3(0, 0, degrees.z));
  if (Vec3 scale; reader.Read("scale", scale)) node.SetLocalScale(scale);
}

}  // namespace tansy
