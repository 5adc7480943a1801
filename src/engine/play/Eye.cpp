#include "engine/play/Eye.h"

#include <cstdlib>

#include "engine/core/Camera.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Drawable.h"
#include "engine/ui/Interface.h"

namespace tansy {

namespace {

enum class Steps { Direct, Any };

/// Whether the path leads to the node: the node has the last name of the path, its parent the name before,
/// and so on. With `Steps::Any`, other nodes may lie between them.
bool LeadsTo(const Node& end, std::string_view path, Steps steps) {
  const Node* node = &end;
  for (bool isEnd = true;; isEnd = false) {
    const size_t slash = path.rfind('/');
    const std::string_view name = path.substr(slash + 1);
    while (node && node->Name() != name) {
      if (isEnd || steps == Steps::Direct) return false;
      node = node->ParentPointer();
    }
    if (!node) return false;
    if (slash == std::string_view::npos) return true;
    path = path.substr(0, slash);
    node = node->ParentPointer();
  }
}

/// Whether the pictures differ visibly: faint traces of soft edges don't count.
bool Differ(const Texture& one, const Texture& other) {
  constexpr int LeastStep = 12;
  const auto differ = [](int a, int b) { return std::abs(a - b) >= LeastStep; };
  for (int y = 0; y < one.Height(); ++y)
    for (int x = 0; x < one.Width(); ++x) {
      const Pixel &a = one.Row(y)[x], &b = other.Row(y)[x];
      if (differ(a.r, b.r) || differ(a.g, b.g) || differ(a.b, b.b)) return true;
    }
  return false;
}

}  // namespace

LeftOut::LeftOut(std::vector<Ref<Drawable>> drawables) : drawables_(std::move(drawables)) {
  for (const Ref<Drawable>& drawable : drawables_) {
    colors_.push_back(drawable->GetColor());
    drawable->SetColor(Color::Clear);
  }
}

LeftOut::~LeftOut() {
  for (size_t i = 0; i < drawables_.size(); ++i) drawables_[i]->SetColor(colors_[i]);
}

std::vector<Ref<SceneObject>> Eye::FindAll(std::string_view path, Search search) {
  std::vector<Ref<SceneObject>> found;
  for (const Steps steps : {Steps::Direct, Steps::Any}) {
    for (const Ref<SceneObject>& root : Scene::Roots())
      VisitBranch(*root, search, [&](const SceneObject& object) {
        if (LeadsTo(object.GetNode(), path, steps)) found.push_back(object.GetNode().Object());
        return true;
      });
    if (!found.empty()) break;
  }
  return found;
}

Vec2 Eye::MiddleOf(const SceneObject& object) {
  const Ref<Rect> rect = object.GetRect();
  const Vec3 middle = rect ? rect->ToWorld(Vec3(rect->LocalArea().Center(), 0)) : object.GetNode().Position();
  const Ref<Canvas> canvas = object.GetInParents<Canvas>();
  const Ref<Camera> camera = canvas ? canvas->WorldCamera() : rect ? Camera::Interface() : Camera::Main();
  return Vec2(camera->WorldToScreen(middle));
}

bool Eye::Sees(const SceneObject& object) {
  // Compare a picture with the object to one without it. If they look the same, the player can't see it.
  std::vector<Ref<Drawable>> drawables = object.AllInChildren<Drawable>();
  if (drawables.empty()) return false;
  const std::shared_ptr<const Texture> with = Interface::Capture();
  const LeftOut leftOut(std::move(drawables));
  return Differ(*with, *Interface::Capture());
}

}  // namespace tansy
