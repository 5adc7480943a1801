#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Curve.h"

namespace tansy {

/// The settings of one run along the curves.
struct CurveTemplateInfo {
  /// Factor for the speed of the run.
  float scale = 1;
  /// If true, the pose is set relative to the one in which the target started. If false, changes are added to
  /// the current pose, so that several runs can move one target.
  bool moveTo = true;
  /// If negative, each axis follows its own curve. Otherwise the target follows the distance and also moves
  /// sideways: in the plane x-y for 0, x-z for 1 and y-z for 2.
  int32_t path = -1;
  /// Factor for the sideways movement of a path.
  float pathRate = 1;
  float delay = 0;
  /// Seconds of one run. If 0 or less, the run is as long as the curves.
  float duration = -1;
  float distanceX = 0;
  float distanceY = 0;
  float distanceZ = 0;
  float scaleX = 1;
  float scaleY = 1;
  /// Degrees of rotation where the value of its curve is 1.
  int32_t rotationZ = 0;
  bool loop = false;
  /// Whether the object of the template is destroyed after the run.
  bool autoDestroy = true;

  MEMBERS(CurveTemplateInfo, scale, moveTo, path, pathRate, delay, duration, distanceX, distanceY, distanceZ,
          scaleX, scaleY, rotationZ, loop, autoDestroy)

  void Reset() { *this = {}; }
  /// Copies everything except `pathRate`.
  void SetInfo(const CurveTemplateInfo& info);
  /// Returns a text such as "[CurveTemplateInfo] scale = 1 moveTo = True ...".
  std::string ToText() const;
};

/// A callback for the moment when a run reaches a certain progress, from 0 to 1.
struct FloatCallBack {
  float floatValue = 0;
  Delegate<> callBack;
};

/// Moves, scales and rotates a node along curves. The curves are defined in a template. A
/// caller creates an instance of it, sets the target and `info`, and starts it. By
/// default it plays once and then destroys its object.
class CurveTemplate : public Component {
 public:
  bool isExecute() const { return _isExecute; }
  /// Starts or stops a run. A run shows its first pose at once.
  void SetIsExecute(bool execute);

  /// Seconds of one run: `Duration` excludes the delay at its start, `Length` includes it.
  float Duration() { return info.duration > 0 ? info.duration : CurveMaxDuration(); }
  float Length() { return Duration() + info.delay; }
  float CurveMaxDuration();
  static float GetDuration(const Curve& curve) { return curve.Length(); }
  /// Returns the seconds since the start. `accoutDelay` includes the delay.
  float TimeCount(bool accoutDelay) const;
  /// Returns 0 while no run is playing.
  float Progress() { return _isExecute ? Share() : 0; }
  Vec3 GetOriginalScale() const { return originalScale; }
  void Reset();

  /// Enabled only during a run, so that it costs no time in other frames.
  void OnCreate() override { SetEnabled(_isExecute); }
  void OnFrame() override;

  Ref<Node> target;
  /// Fraction of the distance that the target has moved on each axis.
  Curve animX, animY, animZ;
  /// For a path: the sideways offset, and the fraction of the distance that the target has moved.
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
  float Share();

  Vec3 originalPos{0, 0, 0}, originalScale{1, 1, 1};
  Vec3 pathDir{0, 0, 0};
  float timeCount = 0;
  float lastProgress = -1;
  float _lastTime = 0;
  bool _isExecute = false;
  /// Number of the current run. It shows whether a callback has started another run.
  int32_t run_ = 0;
  float _curveMaxDuration = -1;
};

}  // namespace tansy
