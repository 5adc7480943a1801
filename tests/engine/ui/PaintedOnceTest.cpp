/*
 * Checks that a branch with `PaintedOnce` looks like its parts drawn one by one, and that its
 * stored tiles aren't painted again without need. Tests compare colours on the screen or watch
 * `PaintedTiles`, whose growth tells how many tiles a step has painted. Where a single frame
 * matters, they call `Interface::Draw` and read what it painted from `FramePainter`. Many loops
 * draw unchanged frames first, so that a change meets a branch at rest. The last tests cover the
 * snapshots of `Backdrop`, the resolution during a zoom and the capture of a camera.
 */
#include <functional>
#include <future>
#include <memory>
#include <string>

#include "base/Background.h"
#include "engine/effects/Particles.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/input/Input.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Mask.h"
#include "engine/ui/PaintedOnce.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"

namespace tansy {

// The map combines what a stored picture must reproduce: a fractional position and scale, turned
// boxes with soft shadows, texts, a second material and a mask. `PaintedOnce` isn't added here, so
// each test chooses the object that gets it. Tests that would be disturbed by the map switch it or
// the canvas off.
class PaintedOnceTest : public InterfaceTest {
 protected:
  PaintedOnceTest() {
    canvas = AddCanvas("Main");
    map = AddBox("map", canvas, Blue, {13.7f, -21.3f}, {1400, 1000});
    map->GetRect()->SetLocalScale(0.73f);
    // The houses form six columns and five rows around the map's middle, with factors from -2.5 to
    // 2.5 and from -2 to 2. House 15 is red, is turned by 45 degrees and stands at x = 0.5 *
    // 210.3, about 105. No house covers the exact middle, so the blue map is visible there.
    for (int i = 0; i < 30; ++i) {
      const Ref<Image> house = AddBox("house", map->Object(), i % 2 ? Red : Green,
                                      Vec2(i % 6 - 2.5f, i / 6 - 2) * Vec2(210.3f, 170.7f), {120, 90});
      house->SetBox({.radius = 20, .shadow = {0, 0, 0, 0.5f}, .shadowOffset = {0, -8}, .shadowBlur = 20});
      house->GetRect()->SetLocalEuler({0, 0, static_cast<float>(i * 3)});
      const Ref<Text> sign = Scene::Create("sign", house->GetNode())->Add<Text>();
      sign->SetText("Nr. " + std::to_string(i));
    }
    const Ref<Image> window = AddBox("window", map->Object(), {1, 0.8f, 0.3f, 0.6f}, {100, 80}, {300, 40});
    window->SetMaterial(Material::Find("Materials/Light"));
    const Ref<Image> pond = AddBox("pond", map->Object(), Blue, {-300, -200}, {200, 200});
    // A radius of half the size makes the pond a circle. The wave reaches from 40 to 140 in both
    // directions, so the mask has to cut off its outer part.
    pond->SetBox({.radius = 100});
    pond->Object().Add<Mask>();
    AddBox("wave", pond->Object(), Green, {90, 90}, {100, 100});
  }
  /// Captures the screen twice: with the map's `PaintedOnce` component, which draws the map as a stored
  /// picture, and without it. Returns the largest difference of any colour channel.
  int DifferenceToParts() {
    // The map must already have the component. It is switched on again at the end, so the next
    // call compares with a stored picture too.
    const std::shared_ptr<Texture> once = Interface::Capture();
    const Ref<PaintedOnce> component = map->Object().Get<PaintedOnce>();
    component->SetEnabled(false);
    const std::shared_ptr<Texture> parts = Interface::Capture();
    component->SetEnabled(true);
    return Difference(*once, *parts);
  }

  Ref<SceneObject> canvas;
  Ref<Image> map;
};

TEST_F(PaintedOnceTest, LooksTheSameAsPaintedPartByPart) {
  map->Object().Add<PaintedOnce>();
  EXPECT_LE(DifferenceToParts(), 3);
  // The picture is already stored when the map moves by a fraction of a unit, and later when it is
  // scaled and turned.
  map->GetRect()->SetAnchoredPos({200.4f, 300.9f});
  EXPECT_LE(DifferenceToParts(), 3);
  map->GetRect()->SetLocalScale(1.9f);
  map->GetRect()->SetLocalEuler({0, 0, 20});
  EXPECT_LE(DifferenceToParts(), 3);
}

TEST_F(PaintedOnceTest, ChangesInsideAreShown) {
  map->Object().Add<PaintedOnce>();
  // Scaled by 0.73, the cart is about 44 units wide and covers the middle of the map.
  const Ref<Image> cart = AddBox("cart", map->Object(), Red, {0, 0}, {60, 60});
  const Vec2 middle(13.7f, -21.3f);
  EXPECT_EQ(SeenAt(middle), "red");
  cart->SetColor(Green);
  EXPECT_EQ(SeenAt(middle), "green");
  // The material's colour multiplies the image's, so green turns black. The image's own colour
  // doesn't change here, yet the stored picture must be renewed.
  cart->OwnMaterial().SetColor({0, 0, 0, 1});
  EXPECT_EQ(SeenAt(middle), "black");
  cart->GetRect()->SetAnchoredPos({0, 300});
  EXPECT_EQ(SeenAt(middle), "blue") << "The cart is still visible at its previous position.";
  cart->Object().Destroy();
  map->Object().Add<CanvasGroup>()->SetAlpha(0);
  EXPECT_EQ(SeenAt(middle), "black");

  // If a button inside the map is pressed, its animation is visible.
  map->Get<CanvasGroup>()->SetAlpha(1);
  // The gate reaches 0.73 * 100 = 73 units from the middle, so it covers the points at 70 and 71.
  // Pressing it must shrink it enough to uncover the point at 71, where the red house 15 lies.
  const Ref<Image> gate = AddBox("gate", map->Object(), Green, {0, 0}, {200, 200});
  gate->Object().Add<Button>();
  EXPECT_EQ(SeenAt(middle + Vec2(70, 0)), "green");
  Input::Press(0, PixelOf(middle));
  Run(0.5f);
  EXPECT_EQ(SeenAt(middle + Vec2(71, 0)), "red") << "The pressed button still covers the house below it.";
}

TEST_F(PaintedOnceTest, MovingPaintsOnlyNewlyVisibleTiles) {
  const Ref<PaintedOnce> once = map->Object().Add<PaintedOnce>();
  Painter painter;
  const auto painted = [&] { return once->Picture(0).Tiles().PaintedTiles(); };
  // The first capture paints the visible tiles, so that later growth of the counter can come only
  // from the movement.
  Interface::Capture();
  const size_t before = painted();
  EXPECT_GT(before, 0u);
  // The map goes up by 10 pixels and down again, twice. Steps of whole pixels keep the stored
  // tiles aligned with the screen, so they can be reused.
  for (int i = 0; i < 40; ++i) {
    // Move the map up or down by one pixel of the screen, converted into units of the interface.
    map->GetRect()->SetAnchoredPos(map->GetRect()->AnchoredPos() +
                                   Vec2(0, i % 20 < 10 ? 1 : -1) / Screen::PixelsPerUnit());
    Interface::Capture();
  }
  EXPECT_EQ(painted(), before);
}

TEST_F(PaintedOnceTest, ReactivatedBranchShowsItsChanges) {
  const Ref<PaintedOnce> once = map->Object().Add<PaintedOnce>();
  const Vec2 middle(13.7f, -21.3f);
  const Ref<Image> cart = AddBox("cart", map->Object(), Red, {0, 0}, {60, 60});
  // Changes the cart while the map is hidden and returns how many tiles were painted until the map
  // is back. The draw in between gives the screen a frame without the map.
  const auto comeBack = [&] {
    Interface::Draw();
    const size_t before = once->Picture(0).Tiles().PaintedTiles();
    map->Object().SetActive(false);
    cart->SetColor(cart->GetColor() == Red ? Green : Red);
    Interface::Draw();
    map->Object().SetActive(true);
    Interface::Draw();
    return once->Picture(0).Tiles().PaintedTiles() - before;
  };
  // The cart is smaller than a tile, so it can touch at most 2 by 2 tiles. The others must be
  // reused.
  EXPECT_LE(comeBack(), 4u) << "Parts of the picture that have not changed were painted again.";
  EXPECT_EQ(SeenIn(*Interface::FramePainter().Capture(), middle), "green");
}

TEST_F(PaintedOnceTest, AfterAZoomEachFrameRepaintsOnePicture) {
  map->Object().SetActive(false);
  std::vector<Ref<PaintedOnce>> grounds;
  for (int i = 0; i < 2; ++i)
    grounds.push_back(
        AddBox("ground", canvas, {1, 0, 0, 0.5f}, {0, 0}, {1080, 1920})->Object().Add<PaintedOnce>());
  Interface::Draw();
  const auto painted = [&](int i) { return grounds[i]->Picture(0).Tiles().PaintedTiles(); };
  const size_t first = painted(0), second = painted(1);
  // Both pictures become outdated at once. The first draw may renew just one of them and the next
  // draw the other, which spreads the work over two frames.
  for (const Ref<PaintedOnce>& ground : grounds) ground->Object().GetRect()->SetLocalScale(1.45f);
  Interface::Draw();
  EXPECT_GT(painted(0), first);
  EXPECT_EQ(painted(1), second);
  Interface::Draw();
  EXPECT_GT(painted(1), second);
}

TEST_F(PaintedOnceTest, ChangesInABranchThatHasRestedShowAtOnce) {
  map->Object().Add<PaintedOnce>();
  const Vec2 middle(13.7f, -21.3f);
  const Ref<SceneObject> cart = Scene::Create("cart", map->GetNode());
  const Ref<CanvasGroup> light = cart->Add<CanvasGroup>();
  const Ref<Image> load = AddBox("load", cart, Red, {0, 0}, {60, 60});
  AddBox("tank", cart, Green, {0, 100}, {60, 60});
  const Ref<Particles> sparks = Scene::Create("sparks", map->GetNode())->Add<Particles>();
  // The particles would cover the colours of the earlier changes, so they start with the last one.
  sparks->Stop(true);
  sparks->SetStartSize(300);
  sparks->SetColor(Red);
  const auto material = std::make_shared<Material>("shared");
  const auto seen = [&] {
    Interface::Draw();
    return SeenIn(*Interface::FramePainter().Capture(), middle);
  };
  // The changes run in this order and add up: each expected colour depends on the rows before it.
  // For example, the shared material brings back green because the load still has its green colour
  // and loses its black material.
  const struct {
    const char* seen;
    std::function<void()> change;
  } changes[] = {
      {"green", [&] { load->SetColor(Green); }},
      {"black",
       [&] {
         load->OwnMaterial().SetColor({0, 0, 0, 1});
       }},
      {"green", [&] { load->SetMaterial(material); }},
      {"blue", [&] { load->SetAlpha(0); }},
      {"green",
       [&] {
         // The tank is 100 units above the load and 60 high. Moved down by 73, it spans -3 to 57
         // and covers the map's middle, where the load is now invisible.
         cart->GetNode().SetLocalPosition({0, -73, 0});
       }},
      {"black",
       [&] {
         light->SetColor({0, 0, 0, 1});
       }},
      {"blue", [&] { cart->GetNode().SetLocalScale(0.1f); }},
      {"black", [&] { cart->GetNode().SetLocalScale(1); }},
      {"blue", [&] { light->SetAlpha(0); }},
      {"red",
       [&] {
         sparks->Play();
         Run(0.2f);
       }},
  };
  for (const auto& [color, change] : changes) {
    // 40 unchanged frames let the branch come to rest before each change. The change must then
    // show in the very next frame.
    for (int i = 0; i < 40; ++i) seen();
    change();
    EXPECT_EQ(seen(), color) << &change - &changes[0].change;
  }
}

TEST_F(PaintedOnceTest, PictureShowsAsSoonAsItsFileIsUnpacked) {
  const std::string file = PersistentFolder() + "/white.png";
  Files::Write(file, Texture(8, 8, Pixel{255, 255, 255, 255}).EncodePng());
  map->Object().Add<PaintedOnce>();
  std::promise<void> otherJob;
  // This job holds up the background work until the promise is fulfilled, so the picture isn't
  // unpacked during the first 40 frames. It must be queued before the load.
  Background::Run([&] { otherJob.get_future().wait(); });
  AddBox("cart", map->Object(), Red)
      ->SetSprite(Sprite::Whole(Texture::LoadLater(file, Texture::Unpacking::Beside)));
  const auto seen = [] {
    Interface::Draw();
    return SeenIn(*Interface::FramePainter().Capture(), {13.7f, -21.3f});
  };
  for (int i = 0; i < 40; ++i) EXPECT_EQ(seen(), "blue");
  // The job must be released before `WaitForAll`, which would otherwise wait forever. The cart
  // must then appear although no setter has been called.
  otherJob.set_value();
  Background::WaitForAll();
  EXPECT_EQ(seen(), "red");
}

TEST_F(PaintedOnceTest, TilesOfASingleShapeDiffer) {
  const Ref<Image> land = AddBox("land", canvas, Color::White, {0, 0}, {1080, 1920});
  // The gradient gives the tiles of one shape different colours. At y = 100 the land is (100 +
  // 960) / 1920 = 55 percent red, about 141 of 255, and green stays below the threshold of 127.
  land->SetBox({.top = Red, .bottom = Green});
  land->Object().Add<PaintedOnce>();
  const auto seen = [] {
    Interface::Draw();
    return SeenIn(*Interface::FramePainter().Capture(), {0, 100});
  };
  EXPECT_EQ(seen(), "red");
  // Move the land by exactly one tile, so that another tile appears in the place of the first.
  land->GetRect()->SetAnchoredPos({0, 256 / Screen::PixelsPerUnit()});
  // With one pixel per unit, the point now shows the land at 100 - 256 = -156, in its greener
  // half. A tile remembered by its shape and its place on the screen alone would still be red.
  EXPECT_EQ(seen(), "green");
}

TEST_F(PaintedOnceTest, PartsThatComeIntoViewShowAtOnce) {
  map->Object().Add<PaintedOnce>();
  for (int i = 0; i < 40; ++i) Interface::Draw();
  const Vec2 start = map->GetRect()->AnchoredPos();
  for (int i = 1; i < 8; ++i) {
    // Each step is measured from the start, so the offset grows to (-140, 210) pixels and new
    // parts of the map enter the screen.
    map->GetRect()->SetAnchoredPos(start + Vec2(-20, 30) * static_cast<float>(i) / Screen::PixelsPerUnit());
    Interface::Draw();
    // The drawn frame is read before `Interface::Capture` runs, so the comparison judges what
    // `Draw` alone has painted.
    const std::shared_ptr<Texture> quiet = Interface::FramePainter().Capture();
    EXPECT_LE(Difference(*quiet, *Interface::Capture()), 3) << i;
  }
}

TEST_F(PaintedOnceTest, ChildOfADistantBranchShowsAsSoonAsItIsSwitchedOn) {
  map->Object().SetActive(false);
  // The hill is far outside the screen, but the balloon's offset of -3000 puts it in the middle.
  // The position of the root alone can't tell whether a branch is visible.
  const Ref<Image> hill = AddBox("hill", canvas, Red, {3000, 0});
  hill->Object().Add<PaintedOnce>();
  const Ref<Image> balloon = AddBox("balloon", hill->Object(), Green, {-3000, 0});
  balloon->Object().SetActive(false);
  const auto draw = [this] {
    Frame();
    Interface::Draw();
  };
  for (int i = 0; i < 50; ++i) draw();
  balloon->Object().SetActive(true);
  draw();
  EXPECT_EQ(SeenIn(*Interface::FramePainter().Capture(), {0, 0}), "green");
}

TEST_F(PaintedOnceTest, InTheWorldItIsSortedAsOneObject) {
  canvas->SetActive(false);
  const auto sprite = Sprite::Whole(std::make_shared<Texture>(100, 100, Pixel{255, 255, 255, 255}));
  // `SetPosition` sets the position in the world after the parent is known, so "near" has the
  // depth 1 although its parent is at 5.
  const auto stand = [&](const char* name, Color color, float depth, Ref<Node> parent = nullptr) {
    const Ref<SpriteRenderer> renderer = Scene::Create(name, parent)->Add<SpriteRenderer>();
    renderer->SetSprite(sprite);
    renderer->SetColor(color);
    renderer->GetNode().SetPosition({0, 0, depth});
  };
  const Ref<SceneObject> hill = Scene::Create("hill");
  hill->GetNode().SetPosition({0, 0, 5});
  stand("near", Red, 1, hill->GetNode());
  stand("middle", Green, 3);
  // Smaller depths are in front, so red at 1 hides green at 3.
  EXPECT_EQ(SeenAt({0, 0}), "red");
  // The branch now counts as one object at the hill's depth of 5, so green at 3 covers it.
  hill->Add<PaintedOnce>();
  EXPECT_EQ(SeenAt({0, 0}), "green");
}

TEST_F(PaintedOnceTest, FlyingParticlesLeaveThePictureOfAHouseAlone) {
  canvas->SetActive(false);
  const Ref<SpriteRenderer> house = Scene::Create("house")->Add<SpriteRenderer>();
  house->SetSprite(Sprite::Whole(std::make_shared<Texture>(100, 100, Pixel{255, 0, 0, 255})));
  const Ref<PaintedOnce> once = house->Object().Add<PaintedOnce>();
  // The particles are part of the house's branch but move in each frame. Painting them into the
  // stored picture would make the counter grow all the time.
  const Ref<Particles> smoke = Scene::Create("smoke", house->GetNode())->Add<Particles>();
  smoke->Play();
  const auto painted = [&] {
    Frame();
    Interface::Draw();
    return once->Picture(0).Tiles().PaintedTiles();
  };
  const size_t before = painted();
  EXPECT_GT(before, 0u);
  for (int i = 0; i < 10; ++i) EXPECT_EQ(painted(), before);
  const std::shared_ptr<Texture> shown = Interface::Capture();
  // Without this comparison, the test would also pass if the particles weren't drawn at all.
  smoke->Stop(true);
  EXPECT_GT(Difference(*shown, *Interface::Capture()), 50) << "The particles aren't visible.";
}

TEST_F(PaintedOnceTest, NewPicturesArePaintedAFewPerFrame) {
  map->Object().SetActive(false);
  for (int i = 0; i < 8; ++i) {
    const Ref<Image> cell = AddBox("cell", canvas, Red, {0, 100.0f * static_cast<float>(i)}, {80, 80});
    cell->Object().Add<PaintedOnce>();
    // Only a few cells are painted for the first time in each frame. The first three cells have the scale 0
    // and are invisible, so they must not count towards this limit.
    if (i < 3) cell->GetRect()->SetLocalScale(0);
  }
  const auto shown = [this] {
    Frame();
    Interface::Draw();
    const std::shared_ptr<Texture> picture = Interface::FramePainter().Capture();
    int count = 0;
    for (int i = 0; i < 8; ++i) count += SeenIn(*picture, {0, 100.0f * static_cast<float>(i)}) == "red";
    return count;
  };
  // Five cells have a size that can be seen. Three of them appear in the first frame and the
  // remaining two in the second.
  EXPECT_EQ(shown(), 3);
  EXPECT_EQ(shown(), 5);
}

TEST_F(PaintedOnceTest, BackdropBlursASingleSnapshot) {
  map->Object().SetActive(false);
  AddBox("left", canvas, Red, {-270, 0}, {540, 1920});
  const Ref<Image> right = AddBox("right", canvas, Green, {270, 0}, {540, 1920});
  // `Parent` returns the canvas here, so the backdrop becomes a sibling of the three boxes and
  // lies above them.
  const Ref<SceneObject> glass = AddBox("glass", canvas, Blue)->Object().Parent();
  const Ref<Backdrop> backdrop = Scene::Create("backdrop", glass->GetNode())->Add<Backdrop>();
  backdrop->GetRect()->SetSizeDelta({1080, 1000});
  const auto at = [](Vec2 point) {
    const Vec2 pixel = PixelOf(point);
    return Interface::Capture()->Get(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
  };
  EXPECT_EQ(at({-10, 800}), (Pixel{255, 0, 0, 255})) << "The picture is blurred outside the backdrop.";
  // Red and green meet at x = 0, so the blur mixes them to about half of 255 each. The point at x
  // = 300 is too far from this border to change.
  EXPECT_NEAR(at({0, 400}).r, 128, 20);
  EXPECT_NEAR(at({0, 400}).g, 128, 20);
  EXPECT_EQ(at({300, 400}).g, 255);
  // The backdrop must keep its snapshot, so the green remains after the box below has turned blue.
  right->SetColor(Blue);
  Frame();
  EXPECT_EQ(at({300, 400}).g, 255);
  // The backdrop is invisible for a few frames only, which is too short to give up its snapshot.
  backdrop->SetAlpha(0);
  Frame();
  at({0, 0});
  Frame();
  backdrop->SetAlpha(1);
  EXPECT_EQ(at({300, 400}).g, 255) << "The backdrop lost its picture while it was invisible.";
}

TEST_F(PaintedOnceTest, BackdropTakesANewSnapshotWhenReopenedOrResized) {
  map->Object().SetActive(false);
  const Ref<Image> below = AddBox("below", canvas, Red, {0, 0}, {4000, 4000});
  // The sky begins at 1600 - 1000 = 600 units above the middle.
  AddBox("sky", below->Object(), Green, {0, 1600}, {4000, 2000});
  const Ref<SceneObject> glass = AddBox("glass", canvas, Color::Clear)->Object();
  const Ref<Rect> pane = Scene::Create("pane", glass->GetNode())->Add<Backdrop>()->GetRect();
  pane->SetSizeDelta({4000, 4000});
  EXPECT_EQ(SeenAt({0, 0}), "red");
  below->SetColor(Blue);
  Frame();
  EXPECT_EQ(SeenAt({0, 0}), "red");
  // No frame is drawn while the panel is closed, so the backdrop must react to the switching
  // itself.
  glass->SetActive(false);
  glass->SetActive(true);
  Frame();
  EXPECT_EQ(SeenAt({0, 0}), "blue")
      << "The backdrop shows the old picture after the panel was closed and opened in one frame.";

  // The first snapshot is 1920 units high. Stretched to 2400, it would show its height of 680 *
  // 1920 / 2400 = 544 at the tested point, which is below the sky. Green therefore proves that
  // there is a new snapshot.
  Screen::SetSize(1080, 2400);
  Frame();
  EXPECT_EQ(SeenAt({0, 680}), "green") << "The picture was stretched instead of showing more of the scene.";
}

TEST_F(PaintedOnceTest, BackdropIsReadyBeforeItFadesIn) {
  map->Object().SetActive(false);
  const Ref<Image> below = AddBox("below", canvas, Red, {0, 0}, {1080, 1920});
  const Ref<Backdrop> glass = Scene::Create("glass", canvas->GetNode())->Add<Backdrop>();
  glass->GetRect()->SetSizeDelta({1080, 1920});
  // Reopens the backdrop above a red scene, keeps it clear for some frames, then turns the scene
  // blue and shows the backdrop. Red means that the snapshot was taken while it was clear, blue
  // that it was taken later. Switching it off and on drops the snapshot of the previous call.
  const auto seenAfter = [&](int clearFrames) {
    below->SetColor(Red);
    glass->Object().SetActive(false);
    glass->Object().SetActive(true);
    glass->SetAlpha(0);
    for (int i = 0; i < clearFrames; ++i) {
      Frame();
      Interface::Draw();
    }
    below->SetColor(Blue);
    glass->SetAlpha(1);
    Frame();
    return SeenAt({0, 0});
  };
  EXPECT_EQ(seenAfter(1), "red");
  EXPECT_EQ(seenAfter(2), "red")
      << "The backdrop took a second picture although the first one is only a frame old.";
  EXPECT_EQ(seenAfter(10), "blue") << "The backdrop shows a picture that is too old.";
}

TEST_F(PaintedOnceTest, OnlyAZoomingCameraLowersTheResolution) {
  Screen::SetSize(1440, 2560);
  const Ref<Camera> camera = Scene::Create("town")->Add<Camera>();
  // Draws some frames and returns the width of the last one. Ten frames without a change are
  // enough to restore the full resolution.
  const auto columns = [](int frames) {
    for (int i = 0; i < frames; ++i) Interface::Draw();
    return Interface::FramePainter().Width();
  };
  EXPECT_EQ(columns(10), 1440);
  camera->GetNode().SetPosition({1, 0, 0});
  EXPECT_EQ(columns(1), 1440) << "The town loses its sharpness when it only moves.";
  // A zoom without a touch uses three quarters of the resolution: 1440 * 0.75 = 1080 and 2560 *
  // 0.75 = 1920.
  camera->SetOrthographicSize(6);
  EXPECT_EQ(columns(1), 1080) << "The resolution is wrong while the camera zooms by itself.";
  EXPECT_EQ(Interface::FramePainter().Height(), 1920);
  EXPECT_EQ(Interface::Capture()->Width(), 1440) << "`Capture` returned a picture with a lower resolution.";
  EXPECT_EQ(columns(10), 1440);
  // The touch alone changes nothing. Only together with a zoom does it halve the width to 720.
  Input::Press(0, {700, 900});
  Frame();
  EXPECT_EQ(columns(1), 1440);
  camera->SetOrthographicSize(7);
  EXPECT_EQ(columns(1), 720) << "The resolution is wrong while the player zooms the map.";
  Input::Release(0, {700, 900});
  Frame();
  // Moving the camera kept the full resolution before, but here it follows a zoom directly. The
  // lower one must stay until the camera rests.
  camera->GetNode().SetPosition({3, 0, 0});
  EXPECT_EQ(columns(1), 720) << "The resolution is wrong while the map glides on after a zoom.";
  EXPECT_EQ(columns(10), 1440);
}

TEST_F(PaintedOnceTest, CapturingACameraLeavesTheScreensPictureAlone) {
  Interface::Capture();
  const auto shown = [] {
    const auto pixels = Interface::FramePainter().Pixels();
    return std::vector<uint32_t>(pixels.begin(), pixels.end());
  };
  // The pixels are copied, so the values from before the capture remain for the comparison.
  const std::vector<uint32_t> before = shown();
  const std::shared_ptr<Texture> taken = Interface::Capture(Camera::Interface(), 1080, 2160);
  EXPECT_EQ(shown(), before);
  EXPECT_EQ(taken->Width(), 1080);
  // The captured picture shows the whole height of the screen, which is 1920 units. The map covers 730 of
  // them: it is 1000 units high and scaled by 0.73.
  int rows = 0;
  // Counts the rows of one column that aren't black. At 2160 / 1920 = 1.125 pixels per unit, the
  // picture shows 480 units to each side, and the map's left edge is at 13.7 - 511, about -497.
  // Column 5 therefore crosses the full height of the map, about 821 rows.
  for (int y = 0; y < taken->Height(); ++y) rows += taken->Get(5, y) != Pixel{0, 0, 0, 255};
  EXPECT_NEAR(rows, 730 * 2160 / 1920, 3);
}

}  // namespace tansy
