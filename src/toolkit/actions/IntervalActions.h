#pragma once

#include <functional>

#include "engine/core/Camera.h"
#include "toolkit/actions/CustomAction.h"

// Actions that change a property of their target over their duration. Each
// reads what it needs from the target when it starts. Positions, rotations and
// scales are local unless an action says otherwise; angles are in degrees.

namespace tansy::Tamsinkit::Actions {

/// Base class of the actions in this file. `Begin` of a derived class returns a function that changes the
/// target according to the progress, which goes from 0 to 1.
class PymIntervalAction : public PymFiniteTimeAction {
 public:
  using PymFiniteTimeAction::PymFiniteTimeAction;
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;

 protected:
  using Change = std::function<void(SceneObject& target, float time)>;
  /// Returns the function that changes the target. Called once each time the action is started.
  virtual Change Begin(SceneObject& target) const = 0;
  /// Returns a function to call when the action ends, or when it is stopped by the composite action that
  /// contains it. Returns nullptr if there is nothing to do.
  virtual std::function<void()> End(SceneObject& /*target*/) const { return nullptr; }
};

// --- Position. The movements of several actions on one object add up, except for PymMoveTo. ---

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

/// Unused by this game.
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

/// Unused by this game.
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

/// Unused by this game.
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

/// Unused by this game.
class TamsinBezierTo : public TamsinBezierBy {
 public:
  using TamsinBezierBy::TamsinBezierBy;

 protected:
  Change Begin(SceneObject& target) const override;
};

// --- Rotation --------------------------------------------------------------------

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

/// Like `PymRotateTo`, but can turn the target by more than 180 degrees. Can't be eased, played backwards or
/// run at another speed. Unused by this game.
class PymRotateToTest : public PymIntervalAction {
 public:
  PymRotateToTest(float duration, Vec3 degrees) : PymIntervalAction(duration), TargetAngle(degrees) {}

  Vec3 TargetAngle;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Rotates the target by the given angles, starting from its current rotation. Unused by this game.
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

/// Moves the target in a circle around a centre, by `angleDuration` degrees from `startAngle`. The target
/// always faces away from the centre. Can't be eased, played backwards or run at another speed.
/// Unused by this game.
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

/// Like `PymRotateRoundTo`, but moves the target in a spiral: its distance from the centre shrinks from
/// `startRadius` to `radius`, and grows a little at the end. Meanwhile, the target slowly turns to face away
/// from the centre. Unused by this game.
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

/// Unused by this game.
class PymScaleBy : public PymScaleTo {
 public:
  using PymScaleTo::PymScaleTo;
  FiniteAction Reverse() const override {
    return Make<PymScaleBy>(Duration(), 1 / EndScaleX, 1 / EndScaleY, 1 / EndScaleZ);
  }

 protected:
  Vec3 EndFor(Vec3 start) const override { return start * PymScaleTo::EndFor(start); }
};

/// Unused by this game.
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

/// Unused by this game.
class PymFadeTo : public PymIntervalAction {
 public:
  PymFadeTo(float duration, float opacity) : PymIntervalAction(duration), ToOpacity(opacity) {}

  float ToOpacity;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Unused by this game.
class PymFontFadeTo : public PymIntervalAction {
 public:
  PymFontFadeTo(float duration, float opacity) : PymIntervalAction(duration), ToOpacity(opacity) {}

  float ToOpacity;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Unused by this game.
class PymSkeletalFadeIn : public PymIntervalAction {
 public:
  using PymIntervalAction::PymIntervalAction;
  FiniteAction Reverse() const override;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Unused by this game.
class PymSkeletalFadeOut : public PymIntervalAction {
 public:
  using PymIntervalAction::PymIntervalAction;
  FiniteAction Reverse() const override { return Make<PymSkeletalFadeIn>(Duration()); }

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Unused by this game.
class PymTintBy : public PymIntervalAction {
 public:
  PymTintBy(float duration, float deltaRed, float deltaGreen, float deltaBlue)
      : PymIntervalAction(duration), DeltaB(deltaBlue), DeltaG(deltaGreen), DeltaR(deltaRed) {}
  FiniteAction Reverse() const override { return Make<PymTintBy>(Duration(), -DeltaR, -DeltaG, -DeltaB); }

  float DeltaB, DeltaG, DeltaR;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Unused by this game.
class PymTintTo : public PymIntervalAction {
 public:
  PymTintTo(float duration, float red, float green, float blue)
      : PymIntervalAction(duration), ColorTo(red, green, blue) {}

  Color ColorTo;

 protected:
  Change Begin(SceneObject& target) const override;
};

// --- Interface and camera ------------------------------------------------------------

/// Unused by this game.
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

/// Unused by this game.
class PymUISizeChangeTo : public PymIntervalAction {
 public:
  PymUISizeChangeTo(float duration, Vec2 size) : PymIntervalAction(duration), Endsize(size) {}
  FiniteAction Reverse() const override { return nullptr; }
  Vec2 SizeEnd() const { return Endsize; }

  Vec2 Endsize;

 protected:
  Change Begin(SceneObject& target) const override;
};

/// Changes the orthographic size of the given camera. The target of the action isn't changed, but must exist.
/// Unused by this game.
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

/// Switches the renderer on and off several times. At the end, the renderer is enabled or disabled as it was
/// at the start. Unused by this game.
class CCBlink : public PymIntervalAction {
 public:
  CCBlink(float duration, uint32_t times) : PymIntervalAction(duration), Times(times) {}
  FiniteAction Reverse() const override { return Make<CCBlink>(Duration(), Times); }

  uint32_t Times;

 protected:
  Change Begin(SceneObject& target) const override;
  std::function<void()> End(SceneObject& target) const override;
};

/// Base class of actions with an amplitude, such as swinging or shaking. Unused by this game.
class TamsinAmplitudeAction : public PymIntervalAction {
 public:
  TamsinAmplitudeAction(float duration, float amplitude)
      : PymIntervalAction(duration), Amplitude(amplitude) {}

  float Amplitude;
};

}  // namespace tansy::Tamsinkit::Actions
