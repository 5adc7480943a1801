#pragma once

#include "toolkit/ui_animation/ActionBase.h"

// The kinds of steps that scripted animations are made of.

namespace tansy::OspreyCore {

enum class AxisType { X, Y, Z };
ENUM_NAMES(AxisType, X, Y, Z)

/// Waits `delayTime_` seconds.
class Action_Common_DelayTime : public ActionOf<Action_Common_DelayTime> {
 public:
  static constexpr const char* Label = "延时行为";
  Action_Common_DelayTime() : ActionOf(/*showParallel=*/false, /*showEase=*/false, /*showDelay=*/true) {}
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;
  HAS_MEMBERS(Action_Common_DelayTime)
};

class Action_Common_CustomLog : public ActionOf<Action_Common_CustomLog> {
 public:
  static constexpr const char* Label = "自定义LOG行为";
  Action_Common_CustomLog() : ActionOf(/*showParallel=*/true, /*showEase=*/false, /*showDelay=*/false) {}
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;

  std::string logInfo;
  HAS_MEMBERS(Action_Common_CustomLog)
};

/// Activates or deactivates the object. With `reverseSet`, deactivates an active object and activates an
/// inactive one.
class Action_SceneObject_ActivateOrDeActivate : public ActionOf<Action_SceneObject_ActivateOrDeActivate> {
 public:
  static constexpr const char* Label = "SceneObject/激活与解除激活";
  Action_SceneObject_ActivateOrDeActivate()
      : ActionOf(/*showParallel=*/false, /*showEase=*/false, /*showDelay=*/false) {}
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;

  bool activate = true;
  bool reverseSet = false;
  HAS_MEMBERS(Action_SceneObject_ActivateOrDeActivate)
};

/// Base class of the steps that change a property of the object gradually, with a tween to a given value. If
/// `relative_` is true, the value is added to the property's current value. If `from_` is true, the tween
/// runs in the opposite direction: from the given value to the current one.
class ActionTween : public ActionBase {
 public:
  float duration_ = 1;
  bool relative_ = true;
  bool from_ = false;
  HAS_MEMBERS(ActionTween)

 protected:
  Tween Shape(const Tween& tween, const Sequence* parentSequence) const {
    return Shape(tween, parentSequence, actionEaseType_);
  }
  Tween Shape(const Tween& tween, const Sequence* parentSequence, ActionEaseType by) const;
};

class Action_Transform_Move : public ActionOf<Action_Transform_Move, ActionTween> {
 public:
  static constexpr const char* Label = "Transform/移动行为(世界或本地坐标系)";
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;

  bool useWorldCoordinate = false;
  Vec3 position_{0, 0, 0};
  /// If true, the object moves along `axisType_` only, and `separateAxisValue_` replaces `position_`.
  bool separateCoordinateAxis_ = false;
  AxisType axisType_ = AxisType::X;
  float separateAxisValue_ = 0;
  HAS_MEMBERS(Action_Transform_Move)
};

class Action_Transform_Rotate : public ActionOf<Action_Transform_Rotate, ActionTween> {
 public:
  static constexpr const char* Label = "Transform/旋转行为(世界或本地坐标系)";
  Action_Transform_Rotate() { from_ = true; }
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;

  bool useWorldCoordinate = false;
  Vec3 rotation_{0, 0, 0};
  HAS_MEMBERS(Action_Transform_Rotate)
};

class ActionScale : public ActionOf<ActionScale, ActionTween> {
 public:
  static constexpr const char* Label = "Transform/缩放行为";
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;

  Vec3 scale_{1, 1, 1};
  HAS_MEMBERS(ActionScale)
};

class Action_CanvasGroup_Fade : public ActionOf<Action_CanvasGroup_Fade, ActionTween> {
 public:
  static constexpr const char* Label = "CanvasGroup/透明度";
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;
  bool IsApplyToCreate(Ref<SceneObject> obj) const override;

  float opacity_ = 1;
  HAS_MEMBERS(Action_CanvasGroup_Fade)
};

class Action_Common_ChangeScene : public ActionOf<Action_Common_ChangeScene> {
 public:
  static constexpr const char* Label = "场景跳转行为";
  Action_Common_ChangeScene() : ActionOf(/*showParallel=*/false, /*showEase=*/false, /*showDelay=*/false) {}
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;

  std::string scenePath_;
  HAS_MEMBERS(Action_Common_ChangeScene)
};

/// Destroys the object `WillDestorySceneObject_`, `delayTime_` seconds after the step begins.
class Action_SceneObject_Destory : public ActionOf<Action_SceneObject_Destory> {
 public:
  static constexpr const char* Label = "SceneObject/销毁";
  Action_SceneObject_Destory() : ActionOf(/*showParallel=*/false, /*showEase=*/false, /*showDelay=*/true) {}
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;

  Ref<SceneObject> WillDestorySceneObject_;
  HAS_MEMBERS(Action_SceneObject_Destory)
};

}  // namespace tansy::OspreyCore
