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

/// The dark layer that covers the screen during a tutorial. It has a hole over the target that the player
/// must tap, and blocks all touches outside it. It also shows the dialog of the guide.
class UI_TutorLayer : public Component {
 public:
  /// Alpha of the layer after a step with `NotUseMaskLayer`. During such a step, the layer is transparent.
  static constexpr float DarkAgain = 0.64f;

  void SetAlpha(float alpha) { MaskLayer_->SetAlpha(alpha); }
  const Ref<Image>& Mask() const { return MaskLayer_; }
  const Ref<UI_RayIgnore>& Filter() const { return UI_RayIgnore_; }

  void HideDialog();
  /// Shows the dialog of the guide. `SetDialogByKey` takes the key of the text, `SetDialogByContent` the text
  /// itself. `height` is how far above the middle of the screen the dialog stands, in interface units.
  void SetDialogByKey(const std::string& key, float height);
  void SetDialogByContent(const Wording& text, float height);
  /// Destroys all objects that the steps of the tutorial have added to the layer, and hides the dialog.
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

/// A part of a pointer, such as the hand that shows the player where to tap. Each part has its own enter and
/// exit animation.
class UI_TutorShowObject : public Component {
 public:
  /// Plays the enter animations of all parts of the pointer.
  static void ShowPointer(const Ref<SceneObject>& pointer);
  /// Destroys the pointer if `destroys` is true. Otherwise, the pointer plays its exit animations, and is
  /// destroyed when the tutorial ends.
  static void HidePointer(const Ref<SceneObject>& pointer, bool destroys);

  void RunEnterAction();
  void RunOutAction();

  HAS_MEMBERS(UI_TutorShowObject)

 private:
  Tween EnterTween_;
  std::optional<OspreyCore::ActionSequence> EnterAction_;
  std::optional<OspreyCore::ActionSequence> OutAction_;
};

/// A hole in the dark layer, through which the player sees and taps the target of a tutorial step. The hole
/// can have a glowing ring and a pointer.
class UI_TudorTouchZoneFollow : public Component {
 public:
  struct Opening {
    /// Returns the target's area on the screen in pixels; nullopt while the target isn't visible.
    std::function<std::optional<Area>()> target;
    /// Size of the hole in interface units. If 0, the hole has the size of the target.
    Vec2 size{0, 0};
    /// How far the hole extends beyond the target, as a fraction of the target's size: `grownLow` on the left
    /// and below, `grownHigh` on the right and above.
    Vec2 grownLow{0, 0}, grownHigh{0, 0};
    /// Whether touches pass through the hole. If false, the hole only makes its target visible.
    bool takesTouches = true;
    /// Seconds from the opening of the hole until touches pass through it.
    float delay = 0;
    /// Whether the hole follows the target. If false, it stays where the target first became visible.
    bool follows = true;
    Ref<SceneObject> ring, pointer;
  };
  void Init(Ref<UI_TutorLayer> layer, Opening opening);

  void OnLateFrame() override { FollowTarget(Clock::UnscaledDt()); }

 private:
  void FollowTarget(float seconds);

  Ref<UI_TutorLayer> mUI_TutorLayer_;
  Opening opening_;
  std::optional<Area> firstArea_;
  /// Seconds since the target was last visible.
  float missingSeconds_ = 0;
};

}  // namespace tansy
