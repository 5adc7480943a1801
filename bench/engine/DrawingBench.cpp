// Measures the drawing of a frame in a large window, for a board with moving items and for a town that is
// dragged. The budget is 16 ms for each frame.

#include <cmath>

#include "Compare.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Image.h"
#include "engine/ui/PaintedOnce.h"

namespace tansy {
namespace {

constexpr int Rows = 1280;

/// A running engine with a canvas. `Draw` paints a frame of the canvas without a window.
class Drawing {
 public:
  Drawing() {
    Engine::Start({.width = Rows * 9 / 16, .height = Rows});
    canvas = Scene::Create("canvas");
    canvas->Add<Canvas>();
    for (int i = 0; i < 64; ++i) pictures_.push_back(Sprite::Whole(Figure(i)));
  }
  ~Drawing() { Engine::Quit(); }

  Ref<Image> Add(Ref<SceneObject> parent, Vec2 middle, Vec2 size) {
    const Ref<Image> image = Scene::Create("image", parent->GetNode())->Add<Image>();
    image->GetRect()->SetAnchoredPos(middle);
    image->GetRect()->SetSizeDelta(size);
    return image;
  }
  Ref<Image> AddPicture(Ref<SceneObject> parent, Vec2 middle, float size, int number) {
    const Ref<Image> image = Add(parent, middle, {size, size});
    image->SetSprite(pictures_[static_cast<size_t>(number) % pictures_.size()]);
    return image;
  }
  void Draw() {
    painter_.Begin(Screen::Width(), Screen::Height(), Color::Black);
    list_.Collect();
    list_.Paint(painter_);
    painter_.Finish();
  }

  Ref<SceneObject> canvas;

 private:
  /// Returns a picture of a disc with a smooth edge, 256 pixels wide. Its colour depends on `number`.
  static std::shared_ptr<Texture> Figure(int number) {
    auto texture = std::make_shared<Texture>(256, 256);
    const auto shade = static_cast<uint8_t>(number * 4);
    for (int y = 0; y < 256; ++y)
      for (int x = 0; x < 256; ++x) {
        const float inside = 120 - std::hypot(static_cast<float>(x) - 128, static_cast<float>(y) - 128);
        texture->Set(x, y,
                     {shade, static_cast<uint8_t>(y), static_cast<uint8_t>(x),
                      static_cast<uint8_t>(std::clamp(inside, 0.0f, 1.0f) * 255)});
      }
    return texture;
  }

  std::vector<std::shared_ptr<const Sprite>> pictures_;
  DrawList list_;
  Painter painter_;
};

constexpr Color Light(1, 0.95f, 0.85f), Dark(0.6f, 0.4f, 0.25f), Grass(0.6f, 0.85f, 0.4f);

/// Draws a full board of 63 items, the first `moving` of which move.
void DrawBoard(benchmark::State& state, size_t moving) {
  Drawing drawing;
  drawing.Add(drawing.canvas, {0, 0}, {1080, 1920})->SetBox({.top = {0.5f, 0.8f, 1}, .bottom = Grass});
  drawing.Add(drawing.canvas, {0, -131}, {1078, 1374})
      ->SetBox({.top = Dark, .bottom = Dark, .radius = 30, .border = Color::Black, .borderWidth = 5});
  const auto placeOf = [](int i) { return Vec2(i % 7 - 3, i / 7 - 4) * 150.0f - Vec2(0, 131); };
  for (int i = 0; i < 63; ++i)
    drawing.Add(drawing.canvas, placeOf(i), {150, 150})->SetColor(i % 2 ? Light : Light * Light);
  std::vector<Ref<Image>> things;
  for (int i = 0; i < 63; ++i) {
    things.push_back(drawing.AddPicture(drawing.canvas, placeOf(i), 134, i));
    drawing.Add(things.back()->Object(), {0, -55}, {90, 20})
        ->SetBox({.top = Dark, .bottom = Dark, .radius = 10});
    const Ref<Image> mark = drawing.Add(things.back()->Object(), {45, 45}, {48, 48});
    mark->SetBox({.radius = 24, .border = Dark, .borderWidth = 4, .shadow = Dark, .shadowBlur = 6});
  }
  float time = 0;
  for (auto _ : state) {
    time += 0.1f;
    for (size_t i = 0; i < moving; ++i)
      things[i]->GetRect()->SetAnchoredPos(placeOf(static_cast<int>(i)) +
                                           20.0f * Vec2(std::sin(time), std::cos(time)));
    drawing.Draw();
  }
}
void BoardAtRest(benchmark::State& state) { DrawBoard(state, 0); }
void BoardWithTenMoving(benchmark::State& state) { DrawBoard(state, 10); }
void BoardWithAllMoving(benchmark::State& state) { DrawBoard(state, 63); }
BENCHMARK(BoardAtRest)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(BoardWithTenMoving)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(BoardWithAllMoving)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Drags a town up and down. It has 1,800 boxes and 450 pictures in 45 groups. If `paintsOnce` is true, each
/// group has the component `PaintedOnce`, which draws it from a cached picture.
void DragTown(benchmark::State& state, bool paintsOnce) {
  Drawing drawing;
  const Ref<SceneObject> town = Scene::Create("town", drawing.canvas->GetNode());
  const auto addBranch = [&](Vec2 middle) {
    const Ref<SceneObject> branch = drawing.Add(town, middle, {1, 1})->Object();
    if (paintsOnce) branch->Add<PaintedOnce>();
    return branch;
  };
  // Add five terraces of stones and grass, and then the 40 objects that stand on them.
  for (int ground = 0; ground < 5; ++ground) {
    const Ref<SceneObject> branch = addBranch({0, 1600 - ground * 800});
    drawing.Add(branch, {0, 0}, {2400, 1000})
        ->SetBox({.top = Grass, .bottom = Grass, .radius = 400, .shadow = Dark, .shadowBlur = 60});
    for (int i = 0; i < 199; ++i)
      drawing.Add(branch, {(i % 40 - 20) * 60, -(i / 40) * 45 - 250}, {58, 40})
          ->SetBox({.top = Light, .bottom = Dark, .radius = 14, .shadow = Dark, .shadowBlur = 8});
  }
  for (int thing = 0; thing < 40; ++thing) {
    const Ref<SceneObject> branch = addBranch({(thing % 5 - 2) * 380, (thing / 5 - 4) * 480});
    for (int i = 0; i < 20; ++i)
      drawing.Add(branch, {(i % 5 - 2) * 40, (i / 5 - 2) * 40}, {60, 60})
          ->SetBox({.top = Light, .bottom = Dark, .radius = 12, .border = Dark, .borderWidth = 3});
    for (int i = 0; i < (thing < 10 ? 12 : 11); ++i)
      drawing.AddPicture(branch, {(i % 4 - 1.5f) * 60, (i / 4 - 1) * 60}, i == 0 ? 260 : 60, thing + i);
  }
  float way = 0, step = 9 / Screen::PixelsPerUnit();
  for (auto _ : state) {
    if (std::abs(way + step) > 900) step = -step;
    way += step;
    town->GetRect()->SetAnchoredPos({0, way});
    drawing.Draw();
  }
}
void DraggedTownInParts(benchmark::State& state) { DragTown(state, false); }
void DraggedTownPaintedOnce(benchmark::State& state) { DragTown(state, true); }
BENCHMARK(DraggedTownInParts)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(DraggedTownPaintedOnce)->Unit(benchmark::kMillisecond)->UseRealTime();
COMPARE(DraggedTownPaintedOnce, DraggedTownInParts);

}  // namespace
}  // namespace tansy
