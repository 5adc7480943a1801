#pragma once

#include <functional>

#include "engine/core/Camera.h"
#include "toolkit/actions/CustomAction.h"

// Actions that change one property of their target over their duration. Each
// reads what it needs from the target when it starts. Positions, rotations and
// scales are local unless an action says otherwise; angles are in degrees.

namespace tansy::Tamsinkit::Actions {

/// The base of them all: what a run does to its target for each share of time. This game runs some of them.
class PymIntervalAction : public PymFiniteTimeAction {
 public:
  using PymFiniteTimeAction::PymFiniteTimeAction;
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;

 protected:
  using Change = std::function<void(SceneObject& target, float time)>;
  /// Called once for each run, while the target exists.
  virtual Change Begin(SceneObject& target) const = 0;
  /// Called when a run ends or is stopped by the composite around it.
  virtual std::function<void()> End(SceneObject& /*target*/) const { return nullptr; }
};

// --- Position. Those that lead by a distance add up when several run at once. ---

class PymMoveBy : public PymIntervalAction {
 public:
  PymMoveBy(float duration, Vec3 delta) : PymIntervalAction(duration), PositionDelta(delta) {}
  FiniteAction Reverse() const override { return Make<PymMoveBy>(Duration(), -PositionDelta); }

  Vec3 PositionDelta;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymMoveTo : public PymMoveBy {
 public:
  PymMoveTo(float duration, Vec3 position, bool isWorld)
      : PymMoveBy(duration, position), EndPosition(position), _isWorld(isWorld) {}
  Vec3 PositionEnd() const { return EndPosition; }

  Vec3 EndPosition;
  bool _isWorld;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymJumpBy : public PymIntervalAction {
 public:
  PymJumpBy(float duration, Vec3 position, float height, uint32_t jumps)
      : PymIntervalAction(duration), Jumps(jumps), Height(height), Position(position) {}
  FiniteAction Reverse() const override { return Make<PymJumpBy>(Duration(), -Position, Height, Jumps); }

  uint32_t Jumps;
  float Height;
  Vec3 Position;

 protected:
  Change Begin(SceneObject& target) const override { return Jump(target, Position); }
  Change Jump(SceneObject& target, Vec3 delta) const;
};

class PymJumpTo : public PymJumpBy {
 public:
  using PymJumpBy::PymJumpBy;

 protected:
  Change Begin(SceneObject& target) const override {
    return Jump(target, Position - target.GetNode().LocalPosition());
  }
};

struct TamsinBezierConfig {
  Vec3 ControlPoint1, ControlPoint2, EndPosition;
};

class TamsinBezierBy : public PymIntervalAction {
 public:
  TamsinBezierBy(float duration, TamsinBezierConfig config)
      : PymIntervalAction(duration), BezierConfig(config) {}
  FiniteAction Reverse() const override;

  TamsinBezierConfig BezierConfig;

 protected:
  Change Begin(SceneObject& target) const override { return Fly(target, BezierConfig); }
  static Change Fly(SceneObject& target, TamsinBezierConfig config);
};

class TamsinBezierTo : public TamsinBezierBy {
 public:
  using TamsinBezierBy::TamsinBezierBy;

 protected:
  Change Begin(SceneObject& target) const override;
};

// --- Rotation. The last three go by a clock of their own, not by the time they get. ---

class PymRotateTo : public PymIntervalAction {
 public:
  PymRotateTo(float duration, Quaternion rotation)
      : PymIntervalAction(duration), TargetQuaternion(rotation) {}
  PymRotateTo(float duration, Vec3 degrees);
  PymRotateTo(float duration, float x, float y, float z) : PymRotateTo(duration, Vec3(x, y, z)) {}

  Quaternion TargetQuaternion;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymRotateToTest : public PymIntervalAction {
 public:
  PymRotateToTest(float duration, Vec3 degrees) : PymIntervalAction(duration), TargetAngle(degrees) {}

  Vec3 TargetAngle;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Turns by the rotation it had at the start plus a part of the deltas.
class PymRotateBy : public PymIntervalAction {
 public:
  PymRotateBy(float duration, float x, float y, float z)
      : PymIntervalAction(duration), AngleX(x), AngleY(y), AngleZ(z) {}
  PymRotateBy(float duration, float delta) : PymRotateBy(duration, delta, delta, delta) {}
  FiniteAction Reverse() const override { return Make<PymRotateBy>(Duration(), -AngleX, -AngleY, -AngleZ); }

  float AngleX, AngleY, AngleZ;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Circles around a centre and faces away from it.
class PymRotateRoundTo : public PymIntervalAction {
 public:
  PymRotateRoundTo(float duration, float radius, Vec3 center, float startAngle, float angleDuration)
      : PymIntervalAction(duration),
        Radius(radius),
        StartAngle(startAngle),
        AngleDuration(angleDuration),
        Center(center) {}

  float Radius, StartAngle, AngleDuration;
  Vec3 Center;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// The same, drawn inwards for most of the way and slowly turning to its direction.
class PymRotateMoveRoundTo : public PymIntervalAction {
 public:
  PymRotateMoveRoundTo(float duration, float radius, float startRadius, Vec3 center, float startAngle,
                       float angleDuration)
      : PymIntervalAction(duration),
        Radius(radius),
        RadiusOri(startRadius),
        StartAngle(startAngle),
        AngleDuration(angleDuration),
        Center(center) {}

  float Radius, RadiusOri, StartAngle, AngleDuration;
  Vec3 Center;

 protected:
  Change Begin(SceneObject& target) const override;
};

// --- Scale -----------------------------------------------------------------------

class PymScaleTo : public PymIntervalAction {
 public:
  PymScaleTo(float duration, float x, float y, float z)
      : PymIntervalAction(duration), EndScaleX(x), EndScaleY(y), EndScaleZ(z) {}
  PymScaleTo(float duration, float scale) : PymScaleTo(duration, scale, scale, scale) {}
  PymScaleTo(float duration, Vec3 scale) : PymScaleTo(duration, scale.x, scale.y, scale.z) {}

  float EndScaleX, EndScaleY, EndScaleZ;

 protected:
  Change Begin(SceneObject& target) const override;
  virtual Vec3 EndFor(Vec3 /*start*/) const { return {EndScaleX, EndScaleY, EndScaleZ}; }
};

class PymScaleBy : public PymScaleTo {
 public:
  using PymScaleTo::PymScaleTo;
  FiniteAction Reverse() const override {
    return Make<PymScaleBy>(Duration(), 1 / EndScaleX, 1 / EndScaleY, 1 / EndScaleZ);
  }

 protected:
  Vec3 EndFor(Vec3 start) const override { return start * PymScaleTo::EndFor(start); }
};

class PymScaleParticleTo : public PymIntervalAction {
 public:
  PymScaleParticleTo(float duration, float startScale, float endScale)
      : PymIntervalAction(duration), EndScale(endScale), StartScale(startScale) {}

  float EndScale, StartScale;

 protected:
  Change Begin(SceneObject& target) const override;
};

// --- Opacity and colour ------------------------------------------------------------

class PymFadeIn : public PymIntervalAction {
 public:
  using PymIntervalAction::PymIntervalAction;
  FiniteAction Reverse() const override;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymFadeOut : public PymIntervalAction {
 public:
  using PymIntervalAction::PymIntervalAction;
  FiniteAction Reverse() const override { return Make<PymFadeIn>(Duration()); }

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymFadeTo : public PymIntervalAction {
 public:
  PymFadeTo(float duration, float opacity) : PymIntervalAction(duration), ToOpacity(opacity) {}

  float ToOpacity;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymFontFadeTo : public PymIntervalAction {
 public:
  PymFontFadeTo(float duration, float opacity) : PymIntervalAction(duration), ToOpacity(opacity) {}

  float ToOpacity;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymSkeletalFadeIn : public PymIntervalAction {
 public:
  using PymIntervalAction::PymIntervalAction;
  FiniteAction Reverse() const override;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymSkeletalFadeOut : public PymIntervalAction {
 public:
  using PymIntervalAction::PymIntervalAction;
  FiniteAction Reverse() const override { return Make<PymSkeletalFadeIn>(Duration()); }

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymTintBy : public PymIntervalAction {
 public:
  PymTintBy(float duration, float deltaRed, float deltaGreen, float deltaBlue)
      : PymIntervalAction(duration), DeltaB(deltaBlue), DeltaG(deltaGreen), DeltaR(deltaRed) {}
  FiniteAction Reverse() const override { return Make<PymTintBy>(Duration(), -DeltaR, -DeltaG, -DeltaB); }

  float DeltaB, DeltaG, DeltaR;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymTintTo : public PymIntervalAction {
 public:
  PymTintTo(float duration, float red, float green, float blue)
      : PymIntervalAction(duration), ColorTo(red, green, blue) {}

  Color ColorTo;

 protected:
  Change Begin(SceneObject& target) const override;
};

// --- Interface and camera ------------------------------------------------------------

class PymUIAnchorPositionChangeTo : public PymIntervalAction {
 public:
  PymUIAnchorPositionChangeTo(float duration, Vec2 position)
      : PymIntervalAction(duration), EndPosition(position) {}
  FiniteAction Reverse() const override { return nullptr; }
  Vec2 PositionEnd() const { return EndPosition; }

  Vec2 EndPosition;

 protected:
  Change Begin(SceneObject& target) const override;
};

class PymUISizeChangeTo : public PymIntervalAction {
 public:
  PymUISizeChangeTo(float duration, Vec2 size) : PymIntervalAction(duration), Endsize(size) {}
  FiniteAction Reverse() const override { return nullptr; }
  Vec2 SizeEnd() const { return Endsize; }

  Vec2 Endsize;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Changes the given camera; the target only has to exist.
class TamsinCameraSizeChangeTo : public PymIntervalAction {
 public:
  TamsinCameraSizeChangeTo(float duration, float size, Ref<Camera> camera)
      : PymIntervalAction(duration), _camera(camera), Endsize(size) {}
  FiniteAction Reverse() const override {
    return Make<TamsinCameraSizeChangeTo>(Duration(), -Endsize, _camera);
  }
  float SizeEnd() const { return Endsize; }

  Ref<Camera> _camera;
  float Endsize;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Shows and hides the renderer in turn, and leaves it as it was.
class CCBlink : public PymIntervalAction {
 public:
  CCBlink(float duration, uint32_t times) : PymIntervalAction(duration), Times(times) {}
  FiniteAction Reverse() const override { return Make<CCBlink>(Duration(), Times); }

  uint32_t Times;

 protected:
  Change Begin(SceneObject& target) const override;
  std::function<void()> End(SceneObject& target) const override;
};

/// The base for actions that swing by an amplitude.
class TamsinAmplitudeAction : public PymIntervalAction {
 public:
  TamsinAmplitudeAction(float duration, float amplitude)
      : PymIntervalAction(duration), Amplitude(amplitude) {}

  float Amplitude;
};

}  // namespace tansy::Tamsinkit::Actions
