/*
 * On a key press, replaces the previous drawing with a new one in three steps. `Project` builds
 * temporary nodes, lets their parents' rotations do the geometry, and reads back the corners of
 * the square and of its projection. `Draw` then makes sprites for both outlines, and `Measure`
 * fills the labels and the log. Both later steps rely on the corners having the same order and
 * index in the two arrays. If the projection fails, the old drawing is gone and `resultGo` stays
 * empty.
 */
#include "toolkit/devtools/EditorTransformImage.h"

#include <cmath>

#include "base/Format.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/assets/Assets.h"
#include "engine/core/Camera.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/ui/Renderer.h"

namespace tansy {

COMPONENT(EditorTransformImage)
MEMBERS_OF(EditorTransformImage, PrimitiveTransform, TargetTransform, planeSize, pointInfoArr, LengthInfoArr,
           ChuiLengthInfoArr, WholeAngle)

namespace {

using Corners = EditorTransformImage::Corners;

// The corners go around the square, so neighbours in the array share a side. The index also
// selects the colour and the label of a corner.
constexpr Corners Square{Vec3(5, 0, 5), Vec3(5, 0, -5), Vec3(-5, 0, -5), Vec3(-5, 0, 5)};
const std::array<Color, 4> colorArr{Color(1, 0, 0), Color(0, 1, 0), Color(1, 0.92156863f, 0.015686275f),
                                    Color(0, 0, 1)};

Corners Places(const Node& parent) {
  Corners places;
  for (size_t i = 0; i < places.size(); ++i) places[i] = parent.Child(i)->Position();
  return places;
}

/// Adds a sprite that faces the camera. `size` is in world units.
void AddMarker(const SceneObject& parent, const char* name, const char* sprite, Vec3 place, Vec3 up,
               Vec2 size, Color color) {
  const Ref<SceneObject> marker = Scene::Create(name, parent.GetNode());
  const Ref<SpriteRenderer> picture = marker->Add<SpriteRenderer>();
  picture->SetSprite(Assets::Load<Sprite>(sprite));
  picture->SetColor(color);
  Node& node = marker->GetNode();
  node.SetPosition(place);
  node.LookAlong(Camera::Main()->GetNode().Forward(), up);
  // Divides out the sprite's natural size: one that is 50 pixels wide at 100 pixels per unit needs
  // a scale of 0.2 to become 0.1 units wide.
  if (const auto& shown = picture->GetSprite())
    node.SetLocalScale(Vec3(size * shown->pixelsPerUnit / shown->Size(), 1));
}

/// Returns the angle between two vectors in degrees; 0 if one of them has almost no length.
float Angle(Vec3 a, Vec3 b) {
  const float lengths = glm::length(a) * glm::length(b);
  // Rounding can push the quotient slightly past 1 or -1, where `acos` would return NaN.
  return lengths < 1e-15f ? 0 : glm::degrees(std::acos(glm::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)));
}

void Show(const std::vector<Ref<Text>>& labels, size_t index, const char* what, float value) {
  // Labels are optional: a list that is too short or has gaps just shows fewer values.
  if (index >= labels.size() || !labels[index]) return;
  labels[index]->SetColor(colorArr[index]);
  labels[index]->SetText(what + NumberText(value));
}

}  // namespace

void EditorTransformImage::OnFrame() {
  if (!Input::KeyWentDown("Q")) return;
  if (resultGo) resultGo->Destroy();
  resultGo = Scene::Create("resultGo");
  Corners source, projected;
  if (!Project(source, projected)) return;
  resultGo->GetNode().LookAlong(-Camera::Main()->GetNode().Forward());
  Draw(source, projected);
  Measure(source, projected);
}

bool EditorTransformImage::Project(Corners& source, Corners& projected) const {
  const Vec3 view = Camera::Main()->GetNode().Forward();
  const Ref<SceneObject> square = Scene::Create("plane"), plane = Scene::Create("plane");
  // The square lies in the plane y = 0, so this makes its normal the node's forward axis. The
  // corners are added before the rotation is set, because they have to turn with their parent.
  square->GetNode().LookAlong({0, 1, 0});
  for (const Vec3& corner : Square) Scene::Create("point", square->GetNode())->GetNode().SetPosition(corner);
  square->GetNode().SetRotation(PrimitiveTransform->Rotation());
  plane->GetNode().LookAlong(-TargetTransform->Forward());

  // The corners of the square are projected in the local coordinates of `plane`. There, the plane lies at
  // z = 0.
  const Vec3 along = plane->GetNode().ToLocal(view);
  for (const Vec3& corner : Places(square->GetNode())) {
    const Vec3 from = plane->GetNode().ToLocal(corner);
    // Moves the corner along the view until z is 0. From (1, 2, 4) with a view of (0.5, 0, -1),
    // the factor is -4 and the hit is (3, 2, 0).
    const Vec3 hit = from - along * (from.z / along.z);
    const float reach = planeSize / 2;
    // If the camera looks parallel to the plane, `hit` contains NaN. All comparisons with NaN are false, so
    // the negated condition also ends the loop in this case.
    if (!(std::abs(hit.x) <= reach && std::abs(hit.y) <= reach)) break;
    Scene::Create("rayPoint", plane->GetNode())->GetNode().SetLocalPosition(hit);
  }
  // The loop stops at the first corner that misses, so a full set of children means that all of
  // them hit.
  const bool allHit = plane->GetNode().ChildCount() == Square.size();
  if (allHit) {
    // The children turn with their parents, so the shapes stay the same. The corners must be read
    // after this, or they would still lie in their tilted planes.
    square->GetNode().LookAlong(-view);
    plane->GetNode().LookAlong(-view);
    source = Places(square->GetNode());
    projected = Places(plane->GetNode());
  }
  square->Destroy();
  plane->Destroy();
  return allHit;
}

void EditorTransformImage::Draw(const Corners& source, const Corners& projected) const {
  const Vec3 up = Camera::Main()->GetNode().Up();
  const auto addEdge = [this](Vec3 from, Vec3 to, Color color) {
    constexpr float Across = 0.1f;
    // The marker sits in the middle of the edge with its up axis along it, so its height becomes
    // the length of the edge.
    AddMarker(*resultGo, "ray", "⬜", (from + to) / 2.0f, to - from, {Across, glm::distance(from, to)}, color);
  };
  for (size_t i = 0; i < source.size(); ++i) {
    const size_t next = (i + 1) % source.size();
    AddMarker(*resultGo, "primitve", "⚪", source[i], up, {0.4f, 0.4f}, colorArr[i]);
    AddMarker(*resultGo, "target", "⚪", projected[i], up, {0.7f, 0.7f}, colorArr[i]);
    addEdge(source[i], source[next], Color::Black);
    addEdge(projected[i], projected[next], colorArr[i]);
  }
}

void EditorTransformImage::Measure(const Corners& source, const Corners& projected) const {
  std::array<float, 4> angles, lengths;
  std::string corners;
  for (size_t i = 0; i < projected.size(); ++i) {
    // Adding 3 instead of subtracting 1 keeps the index from going below zero: the corner before 0
    // is 3.
    const Vec3 corner = projected[i], next = projected[(i + 1) % 4], previous = projected[(i + 3) % 4];
    angles[i] = Angle(next - corner, previous - corner);
    lengths[i] = glm::distance(corner, next);
    Show(LengthInfoArr, i, "长度:", lengths[i]);
    Show(pointInfoArr, i, "角度:", angles[i]);
    corners += Format("({0:f2}, {1:f2}, {2:f2})  ", corner.x, corner.y, corner.z);
  }
  // Parallel projection turns the square into a parallelogram, whose angles all have the same
  // sine. A side's length times this sine is the distance between the two sides it connects: 10 at
  // 30 degrees gives 5.
  const float sine = std::sin(glm::radians(angles[0]));
  Log::Info("红黄间距 = " + NumberText(lengths[1] * sine) + " (from red to yellow)");
  Log::Info("蓝绿间距 = " + NumberText(lengths[0] * sine) + " (from blue to green)");
  if (WholeAngle)
    WholeAngle->SetText("转角 = " + NumberText(Angle(source[3] - source[0], projected[0] - projected[3])));
  Log::Info(corners);
}

}  // namespace tansy
