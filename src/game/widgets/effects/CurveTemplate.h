#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Curve.h"

namespace tansy {

/// The settings for one playback of a `CurveTemplate`.
struct CurveTemplateInfo {
  /// Playback speed; 1 is normal. `delay` and `duration` are in seconds at normal speed.
  float scale = 1;
  /// Whether each pose of the target is calculated from its pose at the start. If false, the change since the
  /// last frame is added to the current pose, so that several templates can move the same target at once.
  bool moveTo = true;
  /// Selects the curves of the `CurveTemplate` that move the target. If -1, each axis has its own curve:
  /// `animX`, `animY` and `animZ`. Otherwise, the curve `dir` moves the target to its end position, and the
  /// curve `path` moves it sideways: in the plane x-y for 0, x-z for 1, and y-z for 2.
  int32_t path = -1;
  /// Factor for the sideways movement. Only used if `path` is not negative.
  float pathRate = 1;
  float delay = 0;
  /// Seconds that one playback takes. If 0 or less, the playback takes as long as the longest curve other
  /// than `path` and `dir`.
  float duration = -1;
  /// Distance from the start to the end position on each axis, in local units of the target's parent.
  float distanceX = 0;
  float distanceY = 0;
  float distanceZ = 0;
  float scaleX = 1;
  float scaleY = 1;
  /// Rotation of the target, in degrees, when `animRotationZ` has the value 1.
  int32_t rotationZ = 0;
  bool loop = false;
  /// Whether the object that has the `CurveTemplate` is destroyed after the playback.
  bool autoDestroy = true;

  MEMBERS(CurveTemplateInfo, scale, moveTo, path, pathRate, delay, duration, distanceX, distanceY, distanceZ,
          scaleX, scaleY, rotationZ, loop, autoDestroy)

  void Reset() { *this = {}; }
  /// Copies all settings from `info` except `pathRate`.
  void SetInfo(const CurveTemplateInfo& info);
  /// Returns a text such as "[CurveTemplateInfo] scale = 1 moveTo = True ...".
  std::string ToText() const;
};

/// A callback, and the progress of the playback at which it is called, from 0 to 1.
struct FloatCallBack {
  float floatValue = 0;
  Delegate<> callBack;
};

/// Moves, scales and rotates a node along curves. The curves are defined in a template. A caller creates an
/// instance of the template, sets `target` and `info`, and calls `SetIsExecute(true)`. By default, the
/// animation plays once, and then the instance is destroyed.
class CurveTemplate : public Component {
 public:
  bool isExecute() const { return _isExecute; }
  /// Starts or stops the animation. When it starts, the target immediately gets its first pose.
  void SetIsExecute(bool execute);

  /// Seconds that one playback takes at normal speed, without the delay at its start.
  float Duration() { return info.duration > 0 ? info.duration : CurveMaxDuration(); }
  /// Seconds that one playback takes at normal speed, including the delay at its start.
  float Length() { return Duration() + info.delay; }
  float CurveMaxDuration();
  static float GetDuration(const Curve& curve) { return curve.Length(); }
  /// Returns the seconds since the animation was started. If `accoutDelay` is false, the delay at the start
  /// isn't included.
  float TimeCount(bool accoutDelay) const;
  /// Returns the progress from 0 to 1; 0 if nothing is playing. In a loop, it continues to grow above 1.
  float Progress() { return _isExecute ? ElapsedShare() : 0; }
  Vec3 GetOriginalScale() const { return originalScale; }
  void Reset();

  /// Disables the component until an animation starts, so that `OnFrame` isn't called for nothing.
  void OnCreate() override { SetEnabled(_isExecute); }
  void OnFrame() override;

  Ref<Node> target;
  /// Curves for the movement on each axis. The value 1 means that the target has moved by the whole distance
  /// in `info`.
  Curve animX, animY, animZ;
  /// Curves for the movement if `info.path` is not negative: `dir` towards the end position, `path` sideways.
  /// Their values are fractions of the distance to the end position. At least one of the other curves must be
  /// set, too, because the animation ends when the longest of them ends.
  Curve path, dir;
  Curve animScaleX, animScaleY, animRotationZ;
  CurveTemplateInfo info;
  Delegate<> interruptCallBack;
  Delegate<> endCallBack;
  std::vector<FloatCallBack> progressCallBacks;

  HAS_MEMBERS(CurveTemplate)

 private:
  void Begin();
  void End(bool interrupted);
  void UpdateCurveMaxDuration();
  void Animation(float time);
  void Pose(float time) const;
  void CallProgress();
  float ElapsedShare();

  Vec3 originalPos{0, 0, 0}, originalScale{1, 1, 1};
  Vec3 pathDir{0, 0, 0};
  float timeCount = 0;
  float lastProgress = -1;
  float _lastTime = 0;
  bool _isExecute = false;
  /// Number of playbacks started so far. If it changes while a progress callback runs, the callback has
  /// started another playback.
  int32_t run_ = 0;
  float _curveMaxDuration = -1;
};

}  // namespace tansy
