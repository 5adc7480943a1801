#pragma once

#include <string>

#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "support/EngineTest.h"

namespace tansy {

/// The base of tests that check colours on the screen. Points are in units of the interface, measured from
/// the middle of the screen.
class InterfaceTest : public EngineTest {
 protected:
  Ref<SceneObject> AddCanvas(std::string name, int order = 0) {
    const Ref<SceneObject> object = Scene::Create(std::move(name));
    object->Add<Canvas>()->SetSortingOrder(order);
    return object;
  }

  Ref<Image> AddBox(std::string name, Ref<SceneObject> parent, Color color, Vec2 middle = {0, 0},
                    Vec2 size = {200, 200}) {
    const Ref<Image> image = Scene::Create(std::move(name), parent->GetNode())->Add<Image>();
    image->SetColor(color);
    image->GetRect()->SetAnchoredPos(middle);
    image->GetRect()->SetSizeDelta(size);
    return image;
  }

  static Vec2 PixelOf(Vec2 point) {
    return point * Screen::PixelsPerUnit() + Vec2(Screen::Width(), Screen::Height()) * 0.5f;
  }

  /// Returns the colour channels that are bright at a point of the screen, such as "red" or "redgreen".
  std::string SeenAt(Vec2 point) { return SeenIn(*Interface::Capture(), point); }
  static std::string SeenIn(const Texture& picture, Vec2 point) {
    const Vec2 pixel = PixelOf(point);
    const Pixel seen = picture.Get(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
    std::string name;
    if (seen.r > 127) name += "red";
    if (seen.g > 127) name += "green";
    if (seen.b > 127) name += "blue";
    return name.empty() ? "black" : name;
  }

  static std::string TopmostAt(Vec2 point) {
    const std::vector<Ref<Graphic>> hits = Interface::HitsAt(PixelOf(point));
    return hits.empty() ? "nothing" : hits.front()->Name();
  }

  static constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1};
};

}  // namespace tansy
