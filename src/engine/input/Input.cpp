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

/// What lasts for one frame.
struct Moment {
  float wheel = 0;
  Vec2 wheelPixel{0, 0};
  bool back = false;
  std::string typed;
  std::vector<KeyReport> keys;
};

struct InputState {
  /// What came since the last frame, and what had to wait.
  std::vector<Report> reports;
  Moment coming;
  Moment now;
  std::vector<Touch> touches;
  Vec2 pointer{0, 0};
  bool multiTouch = true;
  bool developerKeys = false;
  Delegate<> touchPass;
};

RunState<InputState> State;

bool IsOver(const Touch& touch) {
  return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

void Add(Act act, int finger, Vec2 pixel) {
  if (std::isfinite(pixel.x) && std::isfinite(pixel.y)) State->reports.push_back({act, finger, pixel});
}

/// False for a report that has to wait for the next frame.
bool Take(const Report& report) {
  std::vector<Touch>& touches = State->touches;
  const auto touch = std::find_if(touches.begin(), touches.end(),
                                  [&report](const Touch& one) { return one.id == report.finger; });
  if (touch == touches.end()) {
    const bool isFree = std::all_of(touches.begin(), touches.end(), IsOver);
    if (isFree) State->pointer = report.pixel;
    if (report.act == Act::Press && (State->multiTouch || isFree))
      touches.push_back({report.finger, TouchPhase::Began, report.pixel, {0, 0}, Clock::UnscaledDt()});
    return true;
  }
  if (touch->phase == TouchPhase::Began || IsOver(*touch)) return false;
  if (report.act == Act::Press) {
    // The release got lost on its way.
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
  std::vector<Touch>& touches = State->touches;
  std::erase_if(touches, IsOver);
  for (Touch& touch : touches) {
    touch.phase =
        !State->multiTouch && &touch != &touches.front() ? TouchPhase::Cancelled : TouchPhase::Stationary;
    touch.delta = {0, 0};
    touch.seconds = Clock::UnscaledDt();
  }
  size_t waiting = 0;
  for (const Report& report : State->reports)
    if (!Take(report)) State->reports[waiting++] = report;
  State->reports.resize(waiting);
  if (!touches.empty()) State->pointer = touches.front().position;
}

bool KeyWent(const std::string& name, bool down) {
  const std::vector<KeyReport>& keys = State->now.keys;
  return State->developerKeys && std::any_of(keys.begin(), keys.end(), [&](const KeyReport& key) {
           return key.down == down && key.name == name;
         });
}

}  // namespace

void Input::Press(int finger, Vec2 pixel) { Add(Act::Press, finger, pixel); }
void Input::Move(int finger, Vec2 pixel) { Add(Act::Move, finger, pixel); }
void Input::Release(int finger, Vec2 pixel) { Add(Act::Release, finger, pixel); }
void Input::Cancel(int finger) { Add(Act::Cancel, finger, State->pointer); }

void Input::Wheel(Vec2 pixel, float notches) {
  State->coming.wheel += notches * 0.1f;
  State->coming.wheelPixel = pixel;
}
void Input::Back() { State->coming.back = true; }
void Input::Type(const std::string& text) { State->coming.typed += text; }
const std::string& Input::Typed() { return State->now.typed; }

void Input::Key(std::string name, bool down) { State->coming.keys.push_back({std::move(name), down}); }
void Input::AllowDeveloperKeys(bool on) { State->developerKeys = on; }
bool Input::KeyWentDown(const std::string& name) { return KeyWent(name, true); }
bool Input::KeyWentUp(const std::string& name) { return KeyWent(name, false); }

void Input::SetTouchPass(Delegate<> pass) { State->touchPass = std::move(pass); }

void Input::Dispatch() {
  State->now = std::exchange(State->coming, {});
  TakeReports();
  if (State->touchPass.IsLive())
    State->touchPass();
  else
    for (const Touch& touch : State->touches) PointerEvents::Follow(touch);
  if (State->now.wheel != 0) PointerEvents::Scroll(State->now.wheelPixel, {0, State->now.wheel});
}

const std::vector<Touch>& Touches::All() { return State->touches; }
float Touches::Wheel() { return State->now.wheel; }
bool Touches::MultiTouch() { return State->multiTouch; }
void Touches::SetMultiTouch(bool on) { State->multiTouch = on; }

Vec2 Pointer::Position() { return State->pointer; }
bool Pointer::IsDown() { return !State->touches.empty() && !IsOver(State->touches.front()); }
bool Pointer::WentDown() {
  return !State->touches.empty() && State->touches.front().phase == TouchPhase::Began;
}
bool Pointer::WentUp() { return !State->touches.empty() && IsOver(State->touches.front()); }
bool Pointer::BackPressed() { return State->now.back; }
bool Pointer::OverInterface() { return OverInterface(Position()); }

}  // namespace tansy
