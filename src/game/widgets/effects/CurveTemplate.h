#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Curve.h"

namespace tansy {

/// How one run along the curves goes.
struct CurveTemplateInfo {
  /// How fast game time passes for it.
  float scale = 1;
  /// True sets the pose from where the target began; false adds to wherever it is, so
  /// that several runs can move one target.
  bool moveTo = true;
  /// Negative: each axis has a curve of its own. 0, 1 and 2 follow the distance and
  /// swing sideways in the plane x-y, x-z or y-z.
  int32_t path = -1;
  /// How far a path swings.
  float pathRate = 1;
  float delay = 0;
  /// Seconds of one run; 0 or less takes the curves' own length.
  float duration = -1;
  float distanceX = 0;
  float distanceY = 0;
  float distanceZ = 0;
  float scaleX = 1;
  float scaleY = 1;
  /// Degrees at the height 1 of the rotation's curve.
  int32_t rotationZ = 0;
  bool loop = false;
  /// The template's object goes when the run is over.
  bool autoDestroy = true;

  MEMBERS(CurveTemplateInfo, scale, moveTo, path, pathRate, delay, duration, distanceX, distanceY, distanceZ,
          scaleX, scaleY, rotationZ, loop, autoDestroy)

  void Reset() { *this = {}; }
  /// Everything but `pathRate`.
  void SetInfo(const CurveTemplateInfo& info);
  /// "[CurveTemplateInfo] scale = 1 moveTo = True ..."
  std::string ToText() const;
};

/// Called when a run has come so far, from 0 to 1.
struct FloatCallBack {
  float floatValue = 0;
  Delegate<> callBack;
};

/// Moves, scales and turns a node along curves that were drawn for it. A template holds
/// the curves; whoever instantiates it names the target, fills in `info` and starts it.
/// By default it plays once and destroys its object.
class CurveTemplate : public Component {
 public:
  bool isExecute() const { return _isExecute; }
  /// Starts a run, which shows its first pose at once, or stops it.
  void SetIsExecute(bool execute);

  /// Seconds of one run, without and with the delay before it.
  float Duration() { return info.duration > 0 ? info.duration : CurveMaxDuration(); }
  float Length() { return Duration() + info.delay; }
  float CurveMaxDuration();
  static float GetDuration(const Curve& curve) { return curve.Length(); }
  /// Seconds since the start, with or without the delay.
  float TimeCount(bool accoutDelay) const;
  /// 0 while nothing plays.
  float Progress() { return _isExecute ? Share() : 0; }
  Vec3 GetOriginalScale() const { return originalScale; }
  void Reset();

  /// Enabled only while it plays: at rest it costs no frame anything.
  void OnCreate() override { SetEnabled(_isExecute); }
  void OnFrame() override;

  Ref<Node> target;
  /// How much of the distance each axis has gone.
  Curve animX, animY, animZ;
  /// Of a path: how far it is off sideways, and how much of the distance it has gone.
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
  /// Tells a run from the next one, which a callback may start.
  int32_t run_ = 0;
  float _curveMaxDuration = -1;
};

}  // namespace tansy
