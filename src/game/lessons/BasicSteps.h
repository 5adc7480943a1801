#pragma once

#include "engine/tween/Tween.h"
#include "game/lessons/UI_TutorData.h"
#include "game/shell/tools/UI_TutorClick.h"

namespace tansy {

// Steps without a target: they start and end a tutorial, wait, or show something.

/// The first step of a tutorial: fades in the dark layer, which stays until the tutorial ends.
class UI_TutorStart : public UI_TutorAtomBaseData {
 public:
  float FadeInTime_ = 0.5f;
  /// Whether the fade starts from the current darkness of the layer instead of `StartAlpha_`.
  bool KeepStartAlpha_ = false;
  float StartAlpha_ = 0;
  float EndAlpha_ = 0.8f;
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

/// Shows an object, a dialog or both, until the time is over or the player taps anywhere.
class UI_TutorShowTips : public UI_TutorAtomBaseData {
 public:
  /// Seconds until the next step; 0 waits for a tap.
  float AutoGoNextTutorTime = 0.5f;
  bool CanTouchGoNextTutor = true;
  float TouchGoNextTutorDelayTime = 0;
  bool NotUseMaskLayer = false;
  /// Name of the template to show. If empty, no object is shown.
  std::string TemplateShowObject_;
  /// Whether the shown object is destroyed when the step ends. If false, it plays its exit animation and
  /// stays until the tutorial ends.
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
