#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"

namespace tansy::OspreyCore {

/// Animates an element of a panel when the panel opens and when it closes. The animations are defined in
/// `content/data/GameActions.json`. `enterActionDescription_` and `outActionDescription_` contain the
/// descriptions of the two that the element uses, such as "pops in". Before each animation, the element is
/// moved back to the place where it was created, or where its layout group puts it. The panel starts the
/// animations of all its elements, and waits for the longest one.
class UI_Base : public Component {
 public:
  enum class UIActionType { eEnter, eOut, eEnumCount };

  /// Plays the enter animation and returns the length of one repetition in seconds; 0 if there is no
  /// animation. If an animation of the element is still running, it is ended first. If `recursionChildren` is
  /// true, the element and all active elements below it play their own animations, and the result is 0.
  float RunEnterAction(bool recursionChildren) { return RunAction(UIActionType::eEnter, recursionChildren); }
  /// Plays the exit animation, with the same rules and result as `RunEnterAction`.
  float RunOutAction(bool recursionChildren) { return RunAction(UIActionType::eOut, recursionChildren); }
  float RunAction(UIActionType type, bool recursionChildren);
  void ResetToInitPosition();

  void OnCreate() override;

  // Functions for design tools. Unused by this game.
  bool IsShowSelectComponent() const { return generateMember_; }
  bool IsShowGenerateStandaloneComponent() const;
  std::vector<std::string> GetAllComponentsName() const;
  /// Returns whether the enter animation is invalid: its description is set, but no animation has that
  /// description.
  bool isEnterActionInvaild() const { return IsUnknown(enterActionDescription_); }
  /// Returns whether the exit animation is invalid: its description is set, but no animation has that
  /// description. The function's name says the opposite.
  bool isOutActionVaild() const { return IsUnknown(outActionDescription_); }
  static const std::vector<std::string>& GetActionsDescription();

  bool generateMember_ = false;
  std::string componentName_;
  bool generateStandaloneComponent_ = false;
  std::string componentDescription_;
  bool notActive_ = false;
  std::string enterActionDescription_;
  std::string outActionDescription_;

  HAS_MEMBERS(UI_Base)

 private:
  /// The properties of the element that animations change, except for its position.
  struct Looks {
    Vec3 scale;
    Quaternion rotation;
    float alpha;
  };

  static bool IsUnknown(const std::string& description);
  Looks LooksNow() const;
  void PutLooksBack();
  /// Moves the element to its place in its parent's layout group. Returns false if there is no such group, or
  /// if the group has no place for the element.
  bool GoToPlaceInGroup();

  Tween enterAction_, outAction_;
  /// The properties that the element had before its animations changed them. The next `RunEnterAction`
  /// restores them. Empty if there is nothing to restore.
  std::optional<Looks> looksAtRest_;
  /// The properties that the element had at the end of its last exit animation. If one of them is different
  /// at the next `RunEnterAction`, other code has changed it since then, and it is not restored.
  std::optional<Looks> looksAfterExit_;
  Vec3 m_initPosition{0, 0, 0}, m_initLocalPosition{0, 0, 0}, m_initAnchoredPosition3D{0, 0, 0};
};

}  // namespace tansy::OspreyCore
