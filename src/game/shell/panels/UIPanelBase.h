#pragma once

#include "engine/ui/controls/Button.h"
#include "sdk/foundation/ui/UIBase.h"

namespace tansy {

/// The base of all panels of the game. A panel closes when the player taps outside it. Its widgets play their
/// enter and exit animations when it opens and closes.
class UIPanelBase : public Osprey::UI::UIBase {
 public:
  /// Kinds of panels. A new `Tip` opens on top of the current panel. Any other new panel replaces the current
  /// panel, unless the current one is a `BASE` panel.
  enum class UIType { BASE, Popup, Tip };

  UIType uiType = UIType::BASE;
  /// Whether the panel stays open when the player presses the back key, or taps the mask, which is the dark
  /// area around the panel.
  bool isIgnoreMask = false;
  /// The button on the dark area around the panel. It closes the panel. Null before the panel is first shown,
  /// or if `isIgnoreMask` is true.
  Ref<Button> BgCloseBtn;

  void OnInitUI() override;
  /// Starts the enter animations of the panel's widgets. The routine ends while the animations are still
  /// playing. An override first fills the widgets with the data from `RequestAs`, then awaits this function.
  Routine OnShowUI() override;
  /// Plays the exit animations of the panel's widgets. The routine ends when all of them are over.
  Routine OnHideUI() override;
  virtual Routine ShowTween();
  virtual Routine HideTween();
  Routine ResetBtn() { return {}; }

  void SetMaskGroupAlpha(bool show, bool withTween) override;

  HAS_MEMBERS(UIPanelBase)

 protected:
  /// Hides the panel when the button is clicked. Does nothing if `button` is null, since some templates have
  /// no such button.
  void HideBy(const Ref<Button>& button);
  /// Returns the request that opened the panel; nullptr if the request isn't of the type `Request`.
  template <class Request>
  std::shared_ptr<Request> RequestAs() const {
    return std::dynamic_pointer_cast<Request>(UIPanelData);
  }

 private:
  void Close();
  /// Ignores taps for a moment after the panel has opened. The second of two quick taps on the button that
  /// opened the panel must neither press anything on the panel nor close it.
  Routine IgnoreTapsBriefly();
  Routine Routine_ShowTween();
};

ENUM_NAMES(UIPanelBase::UIType, BASE, Popup, Tip)

}  // namespace tansy
