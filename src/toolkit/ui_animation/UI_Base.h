#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"

namespace tansy::OspreyCore {

/// Gives an element of a panel scripted enter and exit animations, each chosen by the
/// description of a `GameAction`. The panel runs them and waits for the longest. Both begin at
/// the element's resting place: where it was created, or where its layout group puts it. After
/// an exit, the element stays as the animation left it. The next entrance restores it, even if
/// there is no enter animation, except for values that other code has changed in the meantime.
class UI_Base : public Component {
 public:
  enum class UIActionType { eEnter, eOut, eEnumCount };

  /// Returns the length of the animation in seconds without its repetitions; 0 if there is
  /// none. An animation that is still running jumps to its end first. With `recursionChildren`,
  /// every active element from here down runs its own animation, and the result is 0.
  float RunEnterAction(bool recursionChildren) { return RunAction(UIActionType::eEnter, recursionChildren); }
  float RunOutAction(bool recursionChildren) { return RunAction(UIActionType::eOut, recursionChildren); }
  float RunAction(UIActionType type, bool recursionChildren);
  void ResetToInitPosition();

  void OnCreate() override;

  // For the editor.
  bool IsShowSelectComponent() const { return generateMember_; }
  bool IsShowGenerateStandaloneComponent() const;
  std::vector<std::string> GetAllComponentsName() const;
  /// True if a description is set but belongs to no animation.
  bool isEnterActionInvaild() const { return IsUnknown(enterActionDescription_); }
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
  /// The properties that animations change, apart from the position.
  struct Looks {
    Vec3 scale;
    Quaternion rotation;
    float alpha;
  };

  static bool IsUnknown(const std::string& description);
  Looks LooksNow() const;
  void PutLooksBack();
  /// Returns false if the element is not in a layout group.
  bool GoToPlaceInGroup();

  Tween enterAction_, outAction_;
  /// The looks before the first animation. Empty once an entrance has come to its end.
  std::optional<Looks> atRest_;
  /// The looks after the last exit.
  std::optional<Looks> left_;
  Vec3 m_initPosition{0, 0, 0}, m_initLocalPosition{0, 0, 0}, m_initAnchoredPosition3D{0, 0, 0};
};

}  // namespace tansy::OspreyCore
