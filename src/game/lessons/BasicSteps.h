#pragma once

#include "engine/tween/Tween.h"
#include "game/lessons/UI_TutorData.h"
#include "game/shell/tools/UI_TutorClick.h"

namespace tansy {

// The steps that need no target: they begin and end a tutorial, wait and show.

/// The dark comes. It stays until the tutorial is over.
class UI_TutorStart : public UI_TutorAtomBaseData {
 public:
  float FadeInTime_ = 0.5f;
  /// As dark as it is, or from `StartAlpha_`.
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

/// The dark goes, and the tutorial with it.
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

/// Shows something, until its time is over or the player taps anywhere.
class UI_TutorShowTips : public UI_TutorAtomBaseData {
 public:
  /// 0 waits for a tap.
  float AutoGoNextTutorTime = 0.5f;
  bool CanTouchGoNextTutor = true;
  float TouchGoNextTutorDelayTime = 0;
  bool NotUseMaskLayer = false;
  /// A template.
  std::string TemplateShowObject_;
  /// Off: it plays its way out and stays until the tutorial is over.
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
