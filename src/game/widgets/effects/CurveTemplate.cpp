#include "game/widgets/effects/CurveTemplate.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(CurveTemplate)
MEMBERS_OF(CurveTemplate, target, animX, animY, animZ, path, dir, animScaleX, animScaleY, animRotationZ, info)

void CurveTemplateInfo::SetInfo(const CurveTemplateInfo& info) {
  const float ownRate = pathRate;
  *this = info;
  pathRate = ownRate;
}

std::string CurveTemplateInfo::ToText() const {
  std::string text = "[CurveTemplateInfo]";
  for (const Member& field : MembersOf<CurveTemplateInfo>())
    if (field.name != "pathRate")
      text += " " + field.name + " = " + field.type->write(field.Of(this)).ToText();
  return text;
}

// --- Times -------------------------------------------------------------------------

float CurveTemplate::CurveMaxDuration() {
  if (_curveMaxDuration < 0) UpdateCurveMaxDuration();
  return _curveMaxDuration;
}

void CurveTemplate::UpdateCurveMaxDuration() {
  _curveMaxDuration = 0;
  for (const Curve* curve : {&animX, &animY, &animZ, &animScaleX, &animScaleY, &animRotationZ})
    _curveMaxDuration = std::max(_curveMaxDuration, GetDuration(*curve));
}

float CurveTemplate::TimeCount(bool accoutDelay) const {
  return accoutDelay ? timeCount : std::max(timeCount - info.delay, 0.0f);
}

float CurveTemplate::ElapsedShare() {
  const float seconds = Duration();
  return seconds > 0 ? TimeCount(false) / seconds : 1;
}

// --- Playback ----------------------------------------------------------------------

void CurveTemplate::SetIsExecute(bool execute) {
  if (_isExecute == execute) return;
  if (execute)
    Begin();
  else
    End(info.loop || timeCount < Length() || Object().IsDestroyed());
}

void CurveTemplate::Reset() {
  info.Reset();
  interruptCallBack = endCallBack = nullptr;
  target = nullptr;
  progressCallBacks.clear();
}

void CurveTemplate::Begin() {
  _isExecute = true;
  ++run_;
  SetEnabled(true);
  _lastTime = 0;
  timeCount = 0;
  lastProgress = -1;
  if (target) {
    originalPos = target->LocalPosition();
    originalScale = target->LocalScale();
  }
  // The direction of the sideways movement: the line to the end position, rotated by 90 degrees in the plane
  // of the path.
  if (info.path == 0) pathDir = {-info.distanceY, info.distanceX, 0};
  if (info.path == 1) pathDir = {-info.distanceZ, 0, info.distanceX};
  if (info.path == 2) pathDir = {0, -info.distanceZ, info.distanceY};
  Animation(0);
}

void CurveTemplate::End(bool interrupted) {
  _isExecute = false;
  SetEnabled(false);
  (interrupted ? interruptCallBack : endCallBack)();
  if (!info.autoDestroy) return;
  Reset();
  Object().Destroy();
}

void CurveTemplate::OnFrame() {
  if (!_isExecute) return;
  timeCount += Clock::Dt() * info.scale;
  Animation(timeCount - info.delay);
}

void CurveTemplate::Animation(float time) {
  if (!target) {
    SetIsExecute(false);
    return;
  }
  if (time < 0) return;
  const float seconds = Duration();
  // Ignore `info.loop` if a playback takes no time, since `fmod` below can't divide by 0.
  const bool repeats = info.loop && seconds > 0;
  const bool isOver = time >= seconds && !repeats;
  if (time >= seconds) time = repeats ? std::fmod(time, seconds) : seconds;
  // `info.duration` can differ from the length of the curves. Convert the time, so that the curves end
  // exactly after this duration.
  if (info.duration > 0) time = time / seconds * CurveMaxDuration();
  Pose(time);
  _lastTime = time;
  const int32_t run = run_;
  CallProgress();
  if (isOver && _isExecute && run_ == run) End(false);
}

void CurveTemplate::Pose(float time) const {
  // Returns the current value of a curve. If `info.moveTo` is false, returns how much the value has changed
  // since the last frame.
  const auto value = [&](const Curve& curve) {
    return curve.Evaluate(time) - (info.moveTo ? 0 : curve.Evaluate(_lastTime));
  };
  const Vec3 distance(info.distanceX, info.distanceY, info.distanceZ);

  Vec3 position = target->LocalPosition();
  const Vec3 from = info.moveTo ? originalPos : position;
  if (info.path >= 0) {
    position = from + pathDir * (value(path) * info.pathRate) + distance * value(dir);
  } else {
    const Curve* const axes[] = {&animX, &animY, &animZ};
    for (int axis = 0; axis < 3; ++axis)
      if (!axes[axis]->Empty()) position[axis] = from[axis] + value(*axes[axis]) * distance[axis];
  }

  Vec3 scale = target->LocalScale();
  const auto setScale = [&](int axis, const Curve& curve, float factor) {
    if (!curve.Empty())
      scale[axis] =
          info.moveTo ? value(curve) * factor * originalScale[axis] : scale[axis] + value(curve) * factor;
  };
  setScale(0, animScaleX, info.scaleX);
  setScale(1, animScaleY, info.scaleY);

  if (!animRotationZ.Empty()) {
    const Vec3 turned = target->LocalEuler();
    target->SetLocalEuler(
        {turned.x, turned.y, animRotationZ.Evaluate(time) * static_cast<float>(info.rotationZ)});
  }
  target->SetLocalPosition(position);
  target->SetLocalScale(scale);
}

void CurveTemplate::CallProgress() {
  float now = ElapsedShare();
  if (info.loop && now >= 1) now -= std::floor(now);
  const float before = std::exchange(lastProgress, now);
  const bool passedTheEnd = info.loop && now < before;
  // If a callback stops this playback or starts another one, skip the remaining callbacks. Iterate over a
  // copy of the list, since a callback may change it.
  const int32_t run = run_;
  const std::vector<FloatCallBack> callBacks = progressCallBacks;
  for (const FloatCallBack& one : callBacks) {
    if (!_isExecute || run_ != run) return;
    const float at = one.floatValue;
    if (passedTheEnd ? (at > before && at <= 1) || (at > -1 && at <= now) : at > before && at <= now)
      one.callBack();
  }
}

}  // namespace tansy
