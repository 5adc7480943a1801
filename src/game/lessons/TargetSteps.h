#pragma once

#include "engine/ui/controls/Button.h"
#include "game/lessons/UI_TutorData.h"
#include "game/lessons/UI_TutorLayer.h"
#include "game/shell/tools/UI_TutorClick.h"

namespace tansy {

/// The base of the tutorial steps in which the player must tap something, the target. They open a hole over
/// the target in the dark layer, show a pointer and a dialog, and wait for the tap. If the target can't be
/// found, the tutorial is aborted.
class UI_TutorTargetStep : public UI_TutorAtomBaseData {
 public:
  /// Shape of the hole in the dark layer. If nullptr, the hole is a rectangle with round corners and has a
  /// glowing ring.
  std::shared_ptr<const Sprite> MaskImage_;
  ImageType MaskImageType_ = ImageType::Simple;
  std::optional<OspreyCore::ActionSequence> MaskImageEnterAction_;
  std::optional<OspreyCore::ActionSequence> MaskImageOutAction_;
  /// Seconds from the start of the step until the player can tap the target.
  float mDelayTouchVaildTime_ = 0;
  /// Name of the template of the pointer, such as a hand that points at the target. If empty, there is no
  /// pointer.
  std::string templateShowObject_;
  bool FlipTemplateShowX = false;
  bool FlipTemplateShowY = false;
  /// Whether the pointer is destroyed when the step ends. If false, it plays its exit animation instead, and
  /// is destroyed when the tutorial ends.
  bool templateShowObjectAutoDestory_ = true;
  std::optional<UI_TutorDialog> DialogInfo;

  /// Returns the target's area on the screen in pixels, even if something covers the target.
  static Area AreaOf(const SceneObject& target);

  void OnEndTutor(UI_TutorLayer& layer) override;
  MEMBERS(UI_TutorTargetStep, MaskImage_, MaskImageType_, MaskImageEnterAction_, MaskImageOutAction_,
          mDelayTouchVaildTime_, templateShowObject_, FlipTemplateShowX, FlipTemplateShowY,
          templateShowObjectAutoDestory_, DialogInfo)

 protected:
  using Opening = UI_TudorTouchZoneFollow::Opening;
  enum class Pointer { With, Without };
  /// The shape of a hole in the dark layer, and the animations with which the hole opens and closes.
  struct HoleLook {
    std::shared_ptr<const Sprite> image;
    ImageType type = ImageType::Simple;
    std::optional<OspreyCore::ActionSequence> enter, out;
  };
  /// Opens the hole over the target of the step. Its shape and animations are defined by the fields of the
  /// step.
  void Open(UI_TutorLayer& layer, Opening opening, Pointer pointer = Pointer::With) {
    Open(layer, std::move(opening), pointer,
         {MaskImage_, MaskImageType_, MaskImageEnterAction_, MaskImageOutAction_});
  }
  /// Opens a second hole in the dark layer. It only makes something visible: the player can't tap it.
  void OpenSecond(UI_TutorLayer& layer, Opening opening, HoleLook look) {
    opening.takesTouches = false;
    Open(layer, std::move(opening), Pointer::Without, std::move(look));
  }
  /// Returns a function that finds the target's current area on the screen. The function returns nullopt
  /// while the target is inactive or another panel covers it.
  static std::function<std::optional<Area>()> PlaceOf(Ref<SceneObject> target);
  Ref<SceneObject> MakePointer(const UI_TutorLayer& layer) const;
  void ShowDialog(UI_TutorLayer& layer) const;
  /// Calls `tapped` when the target is tapped. Works for buttons and for any other object.
  void ListenForTap(const Ref<SceneObject>& target, std::function<void()> tapped);
  /// Allows another tap to call the callback of `ListenForTap`. Not needed for buttons. On other objects, all
  /// taps after the first are ignored until this function is called.
  void ListenForNextTap() const {
    if (relay_) relay_->ReUseEvent();
  }
  void MakeTouchable(const Ref<SceneObject>& target);

 private:
  void Open(UI_TutorLayer& layer, Opening opening, Pointer pointer, HoleLook look);

  struct Hole {
    Ref<SceneObject> hole, ring, pointer;
    std::optional<OspreyCore::ActionSequence> out;
  };
  std::vector<Hole> holes_;
  std::vector<Ref<Image>> hitImages_;
  Ref<Button> button_;
  Ref<UI_TutorClick> relay_;
  Delegate<> ear_;
};

/// A step in which the player taps a control of an open panel.
class UI_TutorTouchUIObjet : public UI_TutorTargetStep {
 public:
  enum class ControlFindType : int32_t { eName, ePath };
  std::string WindowName_;
  ControlFindType mControlFindType_ = ControlFindType::eName;
  /// Name of the control, anywhere in the panel. Used with `ControlFindType::eName`.
  std::string ControlName_;
  /// Path of the control from the panel's root. Used with `ControlFindType::ePath`.
  std::string ControlPath_;
  /// Whether the control is an item in the storage bag. The player can then only tap it, not drag it.
  bool IsClickStoreItem = false;
  /// Whether the dark layer is invisible during the step.
  bool NotUseMaskLayer = false;
  /// Whether the hole in the dark layer has the size `MaskImageSize_`, in interface units. If false, it has
  /// the size of the control. Parts beyond the control, such as its label, are then dark.
  bool CustomizeSize = false;
  Vec2 MaskImageSize_{100, 100};
  /// Whether the item that is selected on the board stays visible as well, through a second hole in the dark
  /// layer.
  bool FocusMergeSelectedItem = false;
  std::shared_ptr<const Sprite> FocusMaskImage_;
  ImageType FocusMaskImageType_ = ImageType::Simple;
  Vec2 FocusMaskImageSize_{100, 100};
  std::optional<OspreyCore::ActionSequence> FocusMaskImageEnterAction_;
  std::optional<OspreyCore::ActionSequence> FocusMaskImageOutAction_;
  /// Whether the hole in the dark layer follows the control when it moves. If false, the hole stays where the
  /// control first became visible.
  bool mEnableMaskObjectAlwaysFollowControl_ = false;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  HAS_MEMBERS(UI_TutorTouchUIObjet)

 private:
  Ref<SceneObject> FindControl() const;
};
ENUM_NAMES(UI_TutorTouchUIObjet::ControlFindType, eName, ePath)

}  // namespace tansy
