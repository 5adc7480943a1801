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

/// The dark layer over the whole screen during a tutorial. It blocks all touches except those on the target
/// of the step, where it has a hole. The dialog of the guide is shown on it.
class UI_TutorLayer : public Component {
 public:
  /// Darkness of the layer after a step with `NotUseMaskLayer`, which makes the layer transparent.
  static constexpr float DarkAgain = 0.64f;

  void SetAlpha(float alpha) { MaskLayer_->SetAlpha(alpha); }
  const Ref<Image>& Mask() const { return MaskLayer_; }
  const Ref<UI_RayIgnore>& Filter() const { return UI_RayIgnore_; }

  void HideDialog();
  void SetDialogByKey(const std::string& key, float height);
  void SetDialogByContent(const Wording& text, float height);
  /// Removes everything that steps have added.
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

/// A part of a pointer with its own animations for the pointer's entrance and exit.
class UI_TutorShowObject : public Component {
 public:
  /// Plays the enter animations of all parts of the pointer.
  static void Enter(const Ref<SceneObject>& pointer);
  /// Destroys the pointer if `destroys` is true. Otherwise it plays its exit
  /// animations and stays until the tutorial ends.
  static void Leave(const Ref<SceneObject>& pointer, bool destroys);

  void RunEnterAction();
  void RunOutAction();

  HAS_MEMBERS(UI_TutorShowObject)

 private:
  Tween EnterTween_;
  std::optional<OspreyCore::ActionSequence> EnterAction_;
  std::optional<OspreyCore::ActionSequence> OutAction_;
};

/// A hole in the dark layer that stays over its target, together with a ring and a
/// pointer. It lets touches through to the target.
class UI_TudorTouchZoneFollow : public Component {
 public:
  struct Opening {
    /// Returns the target's area in pixels of the screen; nullopt while the target isn't visible.
    std::function<std::optional<Area>()> target;
    /// Size of the hole in units of the layer; 0 uses the size of the target.
    Vec2 size{0, 0};
    /// How far the hole extends beyond the target, as a fraction of the target's size: `grownLow` to the left
    /// and down, `grownHigh` to the right and up.
    Vec2 grownLow{0, 0}, grownHigh{0, 0};
    /// Whether touches pass through. If false, the hole only shows its target.
    bool takesTouches = true;
    /// Seconds until touches pass through.
    float delay = 0;
    /// Whether the hole follows the target. If false, it stays where the target was first visible.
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
  /// Seconds for which the target has not been visible.
  float missing_ = 0;
};

}  // namespace tansy
