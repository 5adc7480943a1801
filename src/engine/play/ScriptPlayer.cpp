/*
 * Turns the commands of a script into input and engine frames, and returns from each command only
 * when its frames have been played. Objects are looked up by name anew for each command, and
 * touches are converted to pixels and checked for being reachable before the finger goes down. The
 * finger's position is kept between calls, so a drag that holds must be followed by a release
 * before the next touch can begin. The window size is kept too, since it has to be set again after
 * each restart.
 */
#include "engine/play/ScriptPlayer.h"

#include <cmath>
#include <filesystem>
#include <fstream>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Surroundings.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvents.h"
#include "engine/play/Eye.h"
#include "engine/play/LeaveAndReturn.h"
#include "engine/play/TextCheck.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Text.h"

namespace tansy {

namespace {

// In simulated seconds. The message of `WaitUntilSeen` speaks of a minute, so change both
// together.
constexpr float LongestWait = 60;
/// The number of frames that a drag takes.
constexpr int DragFrames = 10;

std::vector<Ref<SceneObject>> FindSeen(const std::string& name) {
  std::vector<Ref<SceneObject>> objects = Eye::FindAll(name);
  std::erase_if(objects, [](const Ref<SceneObject>& object) { return !Eye::Sees(*object); });
  return objects;
}

// Call this only when no object with this name was seen: it doesn't test that again, and would
// call a visible object covered.
std::string WhyUnseen(const std::string& name) {
  if (!Eye::FindAll(name).empty()) return name + " is there, but covered, clear or beside the screen";
  return Eye::FindAll(name, Search::All).empty() ? "there is no " + name : name + " is not active";
}

// A touch on the label inside a button counts for the button, and a touch on the button counts for
// its label. Two children of the same parent are not one branch.
bool AreOneBranch(const SceneObject& a, const SceneObject& b) {
  return &a == &b || a.GetNode().IsChildOf(b.GetNode()) || b.GetNode().IsChildOf(a.GetNode());
}

}  // namespace

ScriptPlayer::ScriptPlayer(std::string folder, std::function<void()> open)
    : folder_(std::move(folder)),
      open_(std::move(open)),
      width_(Engine::Options().width),
      height_(Engine::Options().height) {}

// Only the last part of `file` is used, so "a/shop.png" also lands directly in the folder. The
// folder is created if it doesn't exist yet.
std::string ScriptPlayer::PathOf(const std::string& file) const {
  std::filesystem::create_directories(folder_);
  return (std::filesystem::path(folder_) / std::filesystem::path(file).filename()).string();
}

// `Played` counts only the frames that pass through here. The frames that `TextCheck` steps by
// itself are not included.
void ScriptPlayer::Frame() {
  Engine::Step(1.0f / FramesPerSecond);
  ++frames_;
}

// --- Waiting and checking ------------------------------------------------------

ScriptPlayer::Problem ScriptPlayer::Wait(double seconds) {
  // Rounds up to whole frames, so 0.01 s still plays one frame. Subtracting 0.01 keeps a tiny
  // floating point excess from adding another: 0.1 s gives 6 - 0.01 = 5.99, and so 6 frames.
  for (int64_t rest = std::llround(std::ceil(seconds * FramesPerSecond - 0.01)); rest > 0; --rest) Frame();
  return {};
}

ScriptPlayer::Problem ScriptPlayer::WaitUntilSeen(const std::string& name) {
  // Looks before it waits, so an object that is already visible costs no frame. After that it
  // looks again every 6 frames.
  for (const double end = Played() + LongestWait; FindSeen(name).empty(); Wait(0.1))
    if (Played() >= end) return "after a minute " + WhyUnseen(name);
  return {};
}

ScriptPlayer::Problem ScriptPlayer::Expect(const std::string& name, const std::optional<std::string>& text) {
  const std::vector<Ref<SceneObject>> objects = FindSeen(name);
  if (objects.empty()) return WhyUnseen(name);
  if (!text) return {};
  std::string shown;
  for (const Ref<SceneObject>& object : objects) {
    // One matching object is enough. An object without a text counts as showing an empty one, and
    // a failure reports what the last object showed.
    const Ref<Text> label = object->GetInChildren<Text>();
    shown = label ? label->GetText() : "";
    if (shown == *text) return {};
  }
  return name + " shows \"" + shown + "\"";
}

ScriptPlayer::Problem ScriptPlayer::CheckTexts(const std::string& name) {
  const std::vector<Ref<SceneObject>> objects = FindSeen(name);
  if (objects.empty()) return WhyUnseen(name);
  Problem problems;
  // Only the first visible object is checked. Each problem starts on a new line of the message.
  for (const std::string& problem : TextCheck::FindProblemsInAllLanguages(*objects.front()))
    problems += "\n" + problem;
  return problems;
}

// --- Touches ---------------------------------------------------------------------

ScriptPlayer::Problem ScriptPlayer::FindPixel(const Place& place, Vec2& pixel) {
  pixel = place.point * Screen::PixelsPerUnit();
  if (place.name.empty()) return {};
  // Takes the first match, wherever it lies. This suffices for the end of a drag, which needn't be
  // reachable.
  const std::vector<Ref<SceneObject>> objects = Eye::FindAll(place.name);
  if (objects.empty()) return WhyUnseen(place.name);
  pixel = Eye::MiddleOf(*objects.front());
  return {};
}

ScriptPlayer::Problem ScriptPlayer::FindTouchablePixel(const Place& place, Vec2& pixel) const {
  if (finger_) return "the finger is still down";
  // A place given as a point is accepted without testing what lies there. For a name, the loop
  // below tries all matches, so one covered object doesn't matter if another can be reached.
  if (const Problem problem = FindPixel(place, pixel); !problem.empty() || place.name.empty()) return problem;
  Ref<SceneObject> inTheWay;
  for (const Ref<SceneObject>& object : Eye::FindAll(place.name)) {
    pixel = Eye::MiddleOf(*object);
    if (!Area{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}.Contains(
            pixel))
      continue;
    // If a touch here hits another object, that object is in the way. If it hits nothing, the place still
    // counts as reached, since the game may handle such touches itself.
    inTheWay = PointerEvents::HitAt(pixel);
    if (!inTheWay || AreOneBranch(*inTheWay, *object)) return {};
  }
  // `inTheWay` is still empty here only if every match lies beside the screen.
  return inTheWay ? place.name + " lies under " + inTheWay->Path() : place.name + " lies beside the screen";
}

ScriptPlayer::Problem ScriptPlayer::Tap(const Place& place) {
  Vec2 pixel;
  if (Problem problem = FindTouchablePixel(place, pixel); !problem.empty()) return problem;
  // `Release` lifts the finger at this position, and fails if none is set. The press and the
  // release each get a frame of their own.
  finger_ = pixel;
  Input::Press(0, pixel);
  Frame();
  return Release();
}

ScriptPlayer::Problem ScriptPlayer::Drag(const Place& from, const Place& to) {
  Problem problem = DragAndHold(from, to);
  return problem.empty() ? Release() : problem;
}

ScriptPlayer::Problem ScriptPlayer::DragAndHold(const Place& from, const Place& to) {
  Vec2 begin, end;
  // Both places are found before the press, so that a failure leaves the finger up.
  if (Problem problem = FindTouchablePixel(from, begin); !problem.empty()) return problem;
  if (Problem problem = FindPixel(to, end); !problem.empty()) return problem;
  Input::Press(0, begin);
  Frame();
  for (int step = 1; step <= DragFrames; ++step) {
    // Moves in equal parts: from x = 100 to 300, the first step reaches 120, the fifth 200 and the
    // tenth 300.
    finger_ = begin + (end - begin) * (static_cast<float>(step) / DragFrames);
    Input::Move(0, *finger_);
    Frame();
  }
  return {};
}

ScriptPlayer::Problem ScriptPlayer::Release() {
  if (!finger_) return "the finger is not down";
  // Empties `finger_` while reading it, which allows the next touch.
  Input::Release(0, *std::exchange(finger_, {}));
  Frame();
  return {};
}

ScriptPlayer::Problem ScriptPlayer::PressBack() {
  // Doesn't ask whether the finger is down, so that a script can press back during a held drag.
  Input::PressBack();
  Frame();
  return {};
}

// --- Runs, scenes and windows ------------------------------------------------------

ScriptPlayer::Problem ScriptPlayer::LeaveFor(double seconds) {
  // A held touch doesn't outlast the restart. The window size is set before `open_` runs, so the
  // game opens in the size that `SetWindow` chose last.
  finger_.reset();
  LeaveAndReturn(seconds);
  Screen::SetSize(width_, height_);
  if (open_) open_();
  Frame();
  return {};
}

ScriptPlayer::Problem ScriptPlayer::OpenScene(const std::string& key) {
  Scene::Load(key);
  while (Scene::IsLoading()) Frame();
  // Success is judged by the scene that is current once loading has ended.
  return Scene::Current() == key ? "" : "there is no scene " + key;
}

ScriptPlayer::Problem ScriptPlayer::SetWindow(int width, int height) {
  width_ = width;
  height_ = height;
  Screen::SetSize(width, height);
  Frame();
  return {};
}

ScriptPlayer::Problem ScriptPlayer::SetLanguage(const std::string& nameOrCode) {
  const int place = Texts::IndexOf(nameOrCode);
  if (place < 0) {
    std::string known;
    for (const Texts::Language& language : Texts::Languages()) known += " " + language.code;
    return "there is no language " + nameOrCode + ", only" + known;
  }
  Texts::SetLanguage(Texts::Languages()[static_cast<size_t>(place)].code, Remember::Yes);
  // Restart the game, since it chooses the pictures and sizes that depend on the language when it starts.
  return LeaveFor(0);
}

ScriptPlayer::Problem ScriptPlayer::TakePicture(const std::string& name) {
  const std::shared_ptr<Texture> view = Interface::Capture();
  // The game is centred in the window, and an odd pixel goes to the top: a window height of 1081
  // and a screen height of 1000 give `below` = 40 and `top` = 41.
  const int width = Screen::Width(), height = Screen::Height(), left = (width_ - width) / 2,
            below = (height_ - height) / 2, top = height_ - height - below;
  Surroundings surroundings(width_, height_, {left, top, left + width, top + height});
  surroundings.BlendTowards(Interface::FramePainter());
  Painter window;
  window.Begin(width_, height_, Color::Black);
  const auto show = [&window](const std::shared_ptr<Texture>& picture, int x, int y, int width, int height) {
    const auto number = [](int value) { return static_cast<float>(value); };
    window.Picture(picture, {0, 0, number(picture->Width()), number(picture->Height())},
                   {number(x), number(y), number(width), number(height)});
  };
  // The surroundings fill the whole window, so they must be painted before the game's view, which
  // then covers their middle.
  show(surroundings.ToTexture(), 0, 0, width_, height_);
  show(view, left, below, width, height);
  window.Finish();
  const std::string path = PathOf(name);
  std::ofstream file(path, std::ios::binary);
  file << window.Capture()->EncodePng();
  // This also reports a file that could not be opened, since the stream stays in its failed state.
  return file.good() ? "" : path + " can't be written";
}

}  // namespace tansy
