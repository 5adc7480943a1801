#pragma once

#include "engine/tween/Tween.h"
#include "game/lessons/UI_TutorData.h"
#include "game/shell/tools/UI_TutorClick.h"

namespace tansy {

// Tutorial steps in which the player doesn't have to tap a certain target. They start and end a tutorial,
// wait, or show something.

/// The first step of a tutorial. Fades in the dark layer, which covers the screen until the tutorial ends.
class UI_TutorStart : public UI_TutorAtomBaseData {
 public:
  float FadeInTime_ = 0.5f;
  /// Whether the layer keeps its current alpha at the start of the fade. If false, the fade starts from
  /// `StartAlpha_`.
  bool KeepStartAlpha_ = false;
  float StartAlpha_ = 0;
  float EndAlpha_ = 0.8f;
  /// Seconds between the end of the fade and the next step.
  float GoNextTutorTime_ = 0;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  MEMBERS(UI_TutorStart, FadeInTime_, KeepStartAlpha_, StartAlpha_, EndAlpha_, GoNextTutorTime_)

 private:
  Tween fade_;
};

/// The last step of a tutorial: fades out the dark layer, then ends the tutorial.
class UI_TutorEnd : public UI_TutorAtomBaseData {
 public:
  float FadeInTime_ = 0.3f;
  float EndAlpha_ = 0.1f;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  MEMBERS(UI_TutorEnd, FadeInTime_, EndAlpha_)

 private:
  Tween fade_;
};

class UI_TutorDelayTime : public UI_TutorAtomBaseData {
 public:
  float DelayTime_ = 0.5f;
  std::optional<UI_TutorDialog> DialogInfo;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  MEMBERS(UI_TutorDelayTime, DelayTime_, DialogInfo)
};

/// A step that shows an object, a dialog or both. It ends after some time, or when the player taps anywhere.
class UI_TutorShowTips : public UI_TutorAtomBaseData {
 public:
  /// Seconds after which the next step starts automatically. If 0, the step only ends when the player taps.
  float AutoGoNextTutorTime = 0.5f;
  bool CanTouchGoNextTutor = true;
  /// Seconds until a tap can end the step.
  float TouchGoNextTutorDelayTime = 0;
  /// Whether the dark layer is invisible during the step.
  bool NotUseMaskLayer = false;
  /// Name of the template of the object to show. If empty, no object is shown.
  std::string TemplateShowObject_;
  /// Whether the shown object is destroyed when the step ends. If false, it plays its exit animation instead,
  /// and is destroyed when the tutorial ends.
  bool templateShowObjectAutoDestory_ = true;
  std::optional<UI_TutorDialog> DialogInfo;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  MEMBERS(UI_TutorShowTips, AutoGoNextTutorTime, CanTouchGoNextTutor, TouchGoNextTutorDelayTime,
          NotUseMaskLayer, TemplateShowObject_, templateShowObjectAutoDestory_, DialogInfo)

 private:
  Ref<SceneObject> ShowObject_;
  Ref<UI_TutorClick> ControlObject_;
};

}  // namespace tansy
