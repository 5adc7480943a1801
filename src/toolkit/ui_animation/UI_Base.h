#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"

namespace tansy::OspreyCore {

/// Gives an element of a panel a scripted enter and exit animation, each named by
/// the description of a `GameAction`. The panel runs them and waits for the longest.
/// Each begins at the element's place: where it was created, or where its layout group
/// has it. An exit leaves the element as it ended, until the next entrance puts all of
/// it back, also one without an animation. What code set meanwhile stays.
class UI_Base : public Component {
 public:
  enum class UIActionType { eEnter, eOut, eEnumCount };

  /// The animation's length in seconds without its loops; 0 when there is none.
  /// What still runs jumps to its end first. With `recursionChildren` every active
  /// element from here down runs its own, and the answer is 0.
  float RunEnterAction(bool recursionChildren) { return RunAction(UIActionType::eEnter, recursionChildren); }
  float RunOutAction(bool recursionChildren) { return RunAction(UIActionType::eOut, recursionChildren); }
  float RunAction(UIActionType type, bool recursionChildren);
  void ResetToInitPosition();

  void OnCreate() override;

  // For the editor.
  bool IsShowSelectComponent() const { return generateMember_; }
  bool IsShowGenerateStandaloneComponent() const;
  std::vector<std::string> GetAllComponentsName() const;
  /// True when a description is set that no animation has.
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
  /// What animations change apart from the place.
  struct Looks {
    Vec3 scale;
    Quaternion rotation;
    float alpha;
  };

  static bool IsUnknown(const std::string& description);
  Looks LooksNow() const;
  void PutLooksBack();
  /// False when the element stands in no layout group.
  bool GoToPlaceInGroup();

  Tween enterAction_, outAction_;
  /// From the first animation on until an entrance has come to its end.
  std::optional<Looks> atRest_;
  /// As the last exit left it.
  std::optional<Looks> left_;
  Vec3 m_initPosition{0, 0, 0}, m_initLocalPosition{0, 0, 0}, m_initAnchoredPosition3D{0, 0, 0};
};

}  // namespace tansy::OspreyCore
