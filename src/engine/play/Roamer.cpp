/*
 * Plays at random: it draws one short script after another from the seeded generator, writes it to
 * the step file and runs it on the player, until the time is over or a step fails or logs an
 * error. Targets come from the components that listen for touches, and earlier choices influence
 * later ones. All random choices share one sequence of numbers, so an added or removed draw
 * changes every later step of a seed.
 */
#include "engine/play/Roamer.h"

#include <deque>
#include <fstream>

#include "base/Format.h"
#include "base/Log.h"
#include "engine/core/Engine.h"
#include "engine/core/Screen.h"
#include "engine/input/PointerEvents.h"
#include "engine/play/Eye.h"
#include "engine/play/PlayScript.h"
#include "engine/play/ScriptPlayer.h"

namespace tansy {

namespace {

/// Records the first error that is logged while it exists.
class ErrorWatch {
 public:
  // The listener captures `this`, so a watch must not be copied. It passes each message on to the
  // listener that was set before, and the destructor puts that one back.
  ErrorWatch() {
    before_ = Log::SetListener([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error && first_.empty()) first_ = text;
      if (before_) before_(level, text);
    });
  }
  ~ErrorWatch() { Log::SetListener(before_); }
  ErrorWatch(const ErrorWatch&) = delete;

  const std::string& First() const { return first_; }

 private:
  Log::Listener before_;
  std::string first_;
};

constexpr size_t StepsToTell = 12;

std::string InUnits(Vec2 pixel) {
  const Vec2 point = pixel / Screen::PixelsPerUnit();
  return Format("{0} {1}", std::lround(point.x), std::lround(point.y));
}

}  // namespace

std::string Roamer::Play(ScriptPlayer& player, double seconds) {
  const std::string name = Format("roam-{0}", seed_);
  // Each step is written immediately, so that the file is complete after a crash.
  std::ofstream steps(player.PathOf(name + ".txt"));
  const ErrorWatch errors;
  std::deque<std::string> last;
  // The time is checked only between steps, so the last step may run past `end`.
  for (const double begin = player.Played(), end = begin + seconds; player.Played() < end;) {
    last.push_back(NextStep());
    if (last.size() > StepsToTell) last.pop_front();
    steps << last.back() << std::flush;
    PlayScript script(last.back());
    if (script.Run(player) && errors.First().empty()) continue;

    player.TakePicture(name + ".png");
    std::string problem =
        Format("seed {0} met an error after {1:f1} s:\n{2}\n", seed_, player.Played() - begin,
               errors.First().empty() ? script.Problem() : errors.First());
    problem += "All steps stand in " + player.PathOf(name + ".txt") + ", the last ones were:\n";
    for (const std::string& step : last) problem += step;
    return problem;
  }
  return {};
}

std::string Roamer::NextStep() {
  // If the game has asked to quit, close it and open it again a minute later.
  if (Engine::QuitRequested()) return "away 60\n";
  std::string step = NextTouch();
  // Most pauses are so short that the next touch comes during an animation. Some are long enough for every
  // animation to end.
  const uint64_t pause = Draw(4);
  // A draw of 0 adds no pause, 1 and 2 add 0 to 0.29 s, and 3 adds 0 to 1.99 s.
  if (pause > 0) step += Format("wait {0:f2}\n", static_cast<double>(Draw(pause == 3 ? 200 : 30)) / 100);
  return step;
}

std::string Roamer::NextTouch() {
  // Of 100 numbers, 5 press back, 5 tap any point, 60 tap a target, 20 drag, and 10 drag and keep
  // holding while the script presses back or waits.
  const uint64_t kind = Draw(100);
  if (kind < 5) return "back\n";
  if (kind < 10) return "tap " + AnyPoint() + "\n";
  if (kind < 70) return "tap " + AnyTarget() + "\n";
  const std::string from = AnyTarget();
  const std::string to = Draw(4) ? AnyTarget() : AnyPoint();
  // AnyTarget returns a point, followed by a comment. Remove the comment from `from`. Otherwise the script
  // would ignore " to ..." as a part of the comment.
  const std::string drag = from.substr(0, from.find("  #")) + " to " + to + "\n";
  if (kind < 90) return "drag " + drag;
  return "hold " + drag + (Draw(2) ? "back\n" : "wait 0.7\n") + "release\n";
}

std::string Roamer::AnyPoint() {
  return Format("{0} {1}", Draw(static_cast<uint64_t>(Screen::CanvasWidth)),
                Draw(static_cast<uint64_t>(Screen::CanvasHeight())));
}

std::string Roamer::AnyTarget() {
  constexpr uint32_t Touched = Callback::Press | Callback::Tap | Callback::DragBegin | Callback::DragMove;
  std::vector<const Component*> listeners;
  for (const ComponentType* type : ComponentType::All())
    if (type->callbacks & Touched)
      listeners.insert(listeners.end(), type->active.begin(), type->active.end());

  std::string best, bestPath;
  int tries = listeners.empty() ? 0 : 30;
  // At most 30 tries collect up to three reachable candidates. The one chosen least often wins,
  // and on a tie the earlier one stays: with counts of 2, 0 and 0, the second is taken.
  for (int found = 0; tries > 0 && found < 3; --tries) {
    const SceneObject& object = listeners[Draw(listeners.size())]->Object();
    Vec2 pixel;
    if (!FindPoint(object, pixel)) continue;
    ++found;
    if (std::string path = object.Path(); best.empty() || chosen_[path] < chosen_[bestPath]) {
      best = InUnits(pixel) + "  # " + path;
      bestPath = std::move(path);
    }
  }
  if (best.empty()) return AnyPoint();
  ++chosen_[bestPath];
  return best;
}

bool Roamer::FindPoint(const SceneObject& object, Vec2& pixel) {
  pixel = Eye::MiddleOf(object);
  // Half of the time, the middle is replaced by a random point of the rectangle, measured from
  // corner 0 along its two edges. Shares of 0.25 and 0.5 give a point a quarter along and halfway
  // up.
  if (const Ref<Rect> rect = object.GetRect(); rect && Draw(2)) {
    const auto corners = rect->WorldCorners();
    const Vec3 along = corners[3] - corners[0], up = corners[1] - corners[0];
    const auto share = [this] { return static_cast<float>(Draw(100)) / 100; };
    const float right = share(), above = share();
    pixel = Vec2(Camera::Interface()->WorldToScreen(corners[0] + along * right + up * above));
  }
  const Area screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  if (!screen.Contains(pixel)) return false;
  // The touch must hit the object itself or something below it. A point that hits nothing is
  // refused here, although `ScriptPlayer` accepts it for a tap.
  const Ref<SceneObject> hit = PointerEvents::HitAt(pixel);
  return hit && (hit == object.GetNode().Object() || hit->GetNode().IsChildOf(object.GetNode()));
}

}  // namespace tansy
