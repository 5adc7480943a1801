#pragma once

#include "engine/ui/controls/Button.h"
#include "sdk/foundation/ui/UIBase.h"

namespace tansy {

/// The base of every panel of the game: it closes when the player taps beside it, and
/// the widgets on it that have enter and exit animations play them as it comes and goes.
class UIPanelBase : public Osprey::UI::UIBase {
 public:
  /// A Popup takes the place of the one below it, a Tip lies on top of anything, and a
  /// BASE panel is never hidden by another.
  enum class UIType { BASE, Popup, Tip };

  UIType uiType = UIType::BASE;
  /// The mask does not close the panel, and neither does the back key.
  bool isIgnoreMask = false;
  /// The mask's button, once the panel was shown.
  Ref<Button> BgCloseBtn;

  void OnInitUI() override;
  /// Ends while the enter animations still play. A panel fills its widgets first, from
  /// `RequestAs`, and then waits for this one.
  Routine OnShowUI() override;
  /// Ends after the exit animations.
  Routine OnHideUI() override;
  virtual Routine ShowTween();
  virtual Routine HideTween();
  Routine ResetBtn() { return {}; }

  void SetMaskGroupAlpha(bool show, bool withTween) override;

  HAS_MEMBERS(UIPanelBase)

 protected:
  /// A tap on the button hides the panel. Some templates do without one.
  void HideBy(const Ref<Button>& button);
  /// The request of the present show; none when it is of another kind.
  template <class Request>
  std::shared_ptr<Request> RequestAs() const {
    return std::dynamic_pointer_cast<Request>(UIPanelData);
  }

 private:
  void Close();
  /// The second of two quick taps on the button that opened the panel lands on it or beside it, and shall
  /// neither press anything there nor close it again.
  Routine RestFromTaps();
  Routine Routine_ShowTween();
};

ENUM_NAMES(UIPanelBase::UIType, BASE, Popup, Tip)

}  // namespace tansy
