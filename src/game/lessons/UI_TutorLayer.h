#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/core/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/tools/UI_RayIgnore.h"
#include "toolkit/ui_animation/ActionSequence.h"

namespace tansy {

/// The dark over the whole screen that a tutorial works with. It catches every touch but those over
/// the step's target, where it has a hole. The guide speaks on it.
class UI_TutorLayer : public Component {
 public:
  /// As dark as a step without the mask leaves the layer.
  static constexpr float DarkAgain = 0.64f;

  void SetAlpha(float alpha) { MaskLayer_->SetAlpha(alpha); }
  const Ref<Image>& Mask() const { return MaskLayer_; }
  const Ref<UI_RayIgnore>& Filter() const { return UI_RayIgnore_; }

  void HideDialog();
  void SetDialogByKey(const std::string& key, float height);
  void SetDialogByContent(const Wording& text, float height);
  /// Everything that steps have put here goes.
  void Clear();

  void OnCreate() override;

  HAS_MEMBERS(UI_TutorLayer)

 private:
  Ref<Image> MaskLayer_;
  Ref<UI_RayIgnore> UI_RayIgnore_;
  Ref<SceneObject> DialogObj;
  Ref<Text> NameText;
  Ref<Text> DialogText;
};

/// A part of a pointer that moves as the pointer comes and goes.
class UI_TutorShowObject : public Component {
 public:
  /// All parts of the pointer come.
  static void Enter(const Ref<SceneObject>& pointer);
  /// It is gone, or else plays its way out and stays until the tutorial is over.
  static void Leave(const Ref<SceneObject>& pointer, bool destroys);

  void RunEnterAction();
  void RunOutAction();

  HAS_MEMBERS(UI_TutorShowObject)

 private:
  Tween EnterTween_;
  std::optional<OspreyCore::ActionSequence> EnterAction_;
  std::optional<OspreyCore::ActionSequence> OutAction_;
};

/// A hole in the dark that stays over what it is for, with its ring and its pointer, and lets the
/// touches through there.
class UI_TudorTouchZoneFollow : public Component {
 public:
  struct Opening {
    /// Where the target is, in pixels of the screen; none while it can't be seen.
    std::function<std::optional<Area>()> target;
    /// Of the hole, in units; 0 for the target's.
    Vec2 size{0, 0};
    /// How much further out it reaches to the left and down, and to the right and up, as shares of
    /// the target's size.
    Vec2 grownLow{0, 0}, grownHigh{0, 0};
    /// Off: it can be seen there, but not touched.
    bool takesTouches = true;
    /// Seconds until touches get through.
    float delay = 0;
    /// Off: it stays where the target was when it was first seen.
    bool follows = true;
    Ref<SceneObject> ring, pointer;
  };
  void Init(Ref<UI_TutorLayer> layer, Opening opening);

  void OnLateFrame() override { Follow(Clock::UnscaledDt()); }

 private:
  void Follow(float seconds);

  Ref<UI_TutorLayer> mUI_TutorLayer_;
  Opening opening_;
  std::optional<Area> first_;
  /// How long there has been nothing to point at.
  float missing_ = 0;
};

}  // namespace tansy
