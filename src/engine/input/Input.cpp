#include "engine/input/Input.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"
#include "engine/input/PointerEvents.h"

namespace tansy {

namespace {

enum class Act { Press, Move, Release, Cancel };

struct Report {
  Act act;
  int finger;
  Vec2 pixel;
};

struct KeyReport {
  std::string name;
  bool down;
};

/// Input that game code can read during one frame only.
struct Moment {
  float wheel = 0;
  Vec2 wheelPixel{0, 0};
  bool back = false;
  std::string typed;
  std::vector<KeyReport> keys;
};

struct InputState {
  /// What fingers and the mouse have done since the last frame. Also contains earlier reports that `Take` has
  /// put off to the next frame.
  std::vector<Report> reports;
  Moment coming;
  Moment now;
  std::string composed;
  std::vector<Touch> touches;
  Touch newest{.phase = TouchPhase::Ended};
  Vec2 pointer{0, 0};
  bool multiTouch = true;
  bool developerKeys = false;
  Delegate<> touchPass;
};

RunState<InputState> Devices;

bool IsOver(const Touch& touch) {
  return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

/// Whether the finger has been down for longer than a tap lasts, and drags nothing. It is probably the thumb
/// that holds the phone.
bool IsResting(const Touch& touch) {
  return !IsOver(touch) && Clock::UnscaledTime() - touch.startTime > 0.5 &&
         !PointerEvents::IsDragging(touch.id);
}

void Add(Act act, int finger, Vec2 pixel) {
  if (std::isfinite(pixel.x) && std::isfinite(pixel.y)) Devices->reports.push_back({act, finger, pixel});
}

/// Applies a finger's report to its touch. Returns false if the report has to wait for the next frame,
/// because the touch has already begun or ended in this frame.
bool Take(const Report& report) {
  std::vector<Touch>& touches = Devices->touches;
  const auto touch = std::find_if(touches.begin(), touches.end(),
                                  [&report](const Touch& one) { return one.id == report.finger; });
  if (touch == touches.end()) {
    const bool isFree = std::all_of(touches.begin(), touches.end(), IsOver);
    if (isFree) Devices->pointer = report.pixel;
    if (report.act != Act::Press) return true;
    const bool givesWay = !Devices->multiTouch && !isFree && IsResting(touches.front());
    if (givesWay) touches.front().phase = TouchPhase::Cancelled;
    // `Pointer` reports the first touch of the list.
    if (Devices->multiTouch || isFree || givesWay)
      touches.insert(givesWay ? touches.begin() : touches.end(), {.id = report.finger,
                                                                  .position = report.pixel,
                                                                  .seconds = Clock::UnscaledDt(),
                                                                  .startTime = Clock::UnscaledTime()});
    return true;
  }
  if (touch->phase == TouchPhase::Began || IsOver(*touch)) return false;
  if (report.act == Act::Press) {
    // This finger already touches the screen, so the end of its last touch was never reported.
    touch->phase = TouchPhase::Cancelled;
    return false;
  }
  if (report.act == Act::Cancel) {
    touch->phase = TouchPhase::Cancelled;
    return true;
  }
  const Vec2 movement = report.pixel - touch->position;
  touch->delta += movement;
  touch->position = report.pixel;
  if (report.act == Act::Release)
    touch->phase = TouchPhase::Ended;
  else if (movement != Vec2(0, 0))
    touch->phase = TouchPhase::Moved;
  return true;
}

void TakeReports() {
  std::vector<Touch>& touches = Devices->touches;
  std::erase_if(touches, IsOver);
  for (Touch& touch : touches) {
    touch.phase =
        !Devices->multiTouch && &touch != &touches.front() ? TouchPhase::Cancelled : TouchPhase::Stationary;
    touch.delta = {0, 0};
    touch.seconds = Clock::UnscaledDt();
  }
  size_t waiting = 0;
  for (const Report& report : Devices->reports)
    if (!Take(report)) Devices->reports[waiting++] = report;
  Devices->reports.resize(waiting);
  if (!touches.empty()) Devices->pointer = touches.front().position;
  for (const Touch& touch : touches)
    if (touch.phase == TouchPhase::Began || touch.id == Devices->newest.id) Devices->newest = touch;
  // A finger that lets go counts most: a palm may have touched the screen while it tapped.
  for (const Touch& touch : touches)
    if (touch.phase == TouchPhase::Ended) Devices->newest = touch;
}

bool KeyWent(const std::string& name, bool down) {
  const std::vector<KeyReport>& keys = Devices->now.keys;
  return Devices->developerKeys && std::any_of(keys.begin(), keys.end(), [&](const KeyReport& key) {
           return key.down == down && key.name == name;
         });
}

}  // namespace

void Input::Press(int finger, Vec2 pixel) { Add(Act::Press, finger, pixel); }
void Input::Move(int finger, Vec2 pixel) { Add(Act::Move, finger, pixel); }
void Input::Release(int finger, Vec2 pixel) { Add(Act::Release, finger, pixel); }
void Input::Cancel(int finger) { Add(Act::Cancel, finger, Devices->pointer); }

void Input::TurnWheel(Vec2 pixel, float notches) {
  Devices->coming.wheel += notches * 0.1f;
  Devices->coming.wheelPixel = pixel;
}
void Input::PressBack() { Devices->coming.back = true; }
void Input::Type(const std::string& text) { Devices->coming.typed += text; }
const std::string& Input::Typed() { return Devices->now.typed; }
void Input::Compose(std::string text) { Devices->composed = std::move(text); }
const std::string& Input::Composed() { return Devices->composed; }

void Input::ReportKey(std::string name, bool down) {
  Devices->coming.keys.push_back({std::move(name), down});
}
void Input::AllowDeveloperKeys(bool on) { Devices->developerKeys = on; }
bool Input::KeyWentDown(const std::string& name) { return KeyWent(name, true); }
bool Input::KeyWentUp(const std::string& name) { return KeyWent(name, false); }

void Input::SetTouchPass(Delegate<> pass) { Devices->touchPass = std::move(pass); }

void Input::Dispatch() {
  Devices->now = std::exchange(Devices->coming, {});
  TakeReports();
  if (Devices->touchPass.IsLive())
    Devices->touchPass();
  else
    for (const Touch& touch : Devices->touches) PointerEvents::ProcessTouch(touch);
  if (Devices->now.wheel != 0) PointerEvents::Scroll(Devices->now.wheelPixel, {0, Devices->now.wheel});
}

const std::vector<Touch>& Touches::All() { return Devices->touches; }
const Touch& Touches::Newest() { return Devices->newest; }
float Touches::WheelMovement() { return Devices->now.wheel; }
void Touches::SetMultiTouch(bool on) { Devices->multiTouch = on; }

Vec2 Pointer::Position() { return Devices->pointer; }
bool Pointer::IsDown() { return !Devices->touches.empty() && !IsOver(Devices->touches.front()); }
bool Pointer::WentDown() {
  return !Devices->touches.empty() && Devices->touches.front().phase == TouchPhase::Began;
}
bool Pointer::WentUp() { return !Devices->touches.empty() && IsOver(Devices->touches.front()); }
bool Pointer::BackPressed() { return Devices->now.back; }
bool Pointer::OverInterface() { return OverInterface(Position()); }

}  // namespace tansy
