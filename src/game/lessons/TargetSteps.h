#pragma once

#include "engine/ui/controls/Button.h"
#include "game/lessons/UI_TutorData.h"
#include "game/lessons/UI_TutorLayer.h"
#include "game/shell/tools/UI_TutorClick.h"

namespace tansy {

/// What the steps have in common that point at something: a hole over it, a pointer, words, and an
/// ear for the tap. A target that can't be found ends the tutorial.
class UI_TutorTargetStep : public UI_TutorAtomBaseData {
 public:
  /// The shape of the hole; a box with round corners and a ring of light without one.
  std::shared_ptr<const Sprite> MaskImage_;
  ImageType MaskImageType_ = ImageType::Simple;
  std::optional<OspreyCore::ActionSequence> MaskImageEnterAction_;
  std::optional<OspreyCore::ActionSequence> MaskImageOutAction_;
  /// Seconds until touches get through.
  float mDelayTouchVaildTime_ = 0;
  /// A template, such as a pointing hand.
  std::string templateShowObject_;
  bool FlipTemplateShowX = false;
  bool FlipTemplateShowY = false;
  /// Off: it plays its way out and stays until the tutorial is over.
  bool templateShowObjectAutoDestory_ = true;
  std::optional<UI_TutorDialog> DialogInfo;

  /// In pixels, whatever lies over it.
  static Area AreaOf(const SceneObject& target);

  void OnEndTutor(UI_TutorLayer& layer) override;
  MEMBERS(UI_TutorTargetStep, MaskImage_, MaskImageType_, MaskImageEnterAction_, MaskImageOutAction_,
          mDelayTouchVaildTime_, templateShowObject_, FlipTemplateShowX, FlipTemplateShowY,
          templateShowObjectAutoDestory_, DialogInfo)

 protected:
  using Opening = UI_TudorTouchZoneFollow::Opening;
  enum class Pointer { With, Without };
  /// How a hole looks, comes and goes.
  struct HoleLook {
    std::shared_ptr<const Sprite> image;
    ImageType type = ImageType::Simple;
    std::optional<OspreyCore::ActionSequence> enter, out;
  };
  /// The step's own hole.
  void Open(UI_TutorLayer& layer, Opening opening, Pointer pointer = Pointer::With) {
    Open(layer, std::move(opening), pointer,
         {MaskImage_, MaskImageType_, MaskImageEnterAction_, MaskImageOutAction_});
  }
  /// One more, which takes no touches.
  void OpenSecond(UI_TutorLayer& layer, Opening opening, HoleLook look) {
    opening.takesTouches = false;
    Open(layer, std::move(opening), Pointer::Without, std::move(look));
  }
  /// Follows the object over the screen. It can't be seen while another panel lies over it.
  static std::function<std::optional<Area>()> PlaceOf(Ref<SceneObject> target);
  Ref<SceneObject> MakePointer(const UI_TutorLayer& layer) const;
  void Speak(UI_TutorLayer& layer) const;
  /// A button's click, or a tap on anything else.
  void Listen(const Ref<SceneObject>& target, std::function<void()> tapped);
  /// A relay hears each tap only after this.
  void ListenOn() const {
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

/// A control of an open panel.
class UI_TutorTouchUIObjet : public UI_TutorTargetStep {
 public:
  enum class ControlFindType : int32_t { eName, ePath };
  std::string WindowName_;
  ControlFindType mControlFindType_ = ControlFindType::eName;
  /// Anywhere in the panel, or step by step from its root.
  std::string ControlName_;
  std::string ControlPath_;
  bool IsClickStoreItem = false;
  bool NotUseMaskLayer = false;
  bool CustomizeSize = false;
  Vec2 MaskImageSize_{100, 100};
  /// A second hole shows what is selected on the board.
  bool FocusMergeSelectedItem = false;
  std::shared_ptr<const Sprite> FocusMaskImage_;
  ImageType FocusMaskImageType_ = ImageType::Simple;
  Vec2 FocusMaskImageSize_{100, 100};
  std::optional<OspreyCore::ActionSequence> FocusMaskImageEnterAction_;
  std::optional<OspreyCore::ActionSequence> FocusMaskImageOutAction_;
  /// Off: the hole stays where the control was when it was first seen.
  bool mEnableMaskObjectAlwaysFollowControl_ = false;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  HAS_MEMBERS(UI_TutorTouchUIObjet)

 private:
  Ref<SceneObject> FindControl() const;
  Opening OpeningFor(const Ref<SceneObject>& control) const;
};
ENUM_NAMES(UI_TutorTouchUIObjet::ControlFindType, eName, ePath)

}  // namespace tansy
