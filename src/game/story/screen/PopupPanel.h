#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/core/SceneObject.h"
#include "game/story/screen/PopupPanelAnimInfo.h"
#include "game/story/screen/UserInfoParams.h"

namespace tansy {

class CanvasGroupFade;
class CurveTemplate;
class UIElementEffect;

/// The base of popups outside `UISystem`. A subclass plays its own entrance and exit, and calls the four
/// `On...Effect...` functions around them. They play the sounds, switch the bars of a cut scene and the top
/// bar, and notify the listeners. Unused by this game.
class PopupPanel : public Component {
 public:
  // Raised with the popup's name. `SkinCustomizePanel` raises `ShowFinishedEvent`, too.
  static constexpr const char* ShowStartEvent = "UI_VIEW_SHOW_START";
  static constexpr const char* ShowFinishedEvent = "UI_VIEW_SHOW_FINISHED";

  using OnDoneHandler = Delegate<>;
  Multicast<> OnShowDone;
  Multicast<> OnHideDone;

  /// The node that the effects move; by default that of the popup.
  Ref<Node> mainContent;
  /// Tag of the actions that run on `mainContent`.
  int32_t animActionTag = 2000001;
  /// The counters that the top bar shows while the popup is open.
  std::shared_ptr<UserInfoParams> userInfoParams = std::make_shared<UserInfoParams>();

  /// Whether the back key closes it.
  virtual bool CanEscape() { return false; }
  virtual void BoxOverlayClick() {}
  virtual float GetExtraYoffset() { return 0; }

  virtual void OnShowEffectStart();
  virtual void PlayShowEffectSound();
  virtual void OnShowEffectDone();
  virtual void OnHideEffectStart();
  virtual void PlayHideEffectSound();
  /// Destroys the popup, unless `UIManager` holds a shared one of its type.
  virtual void OnHideEffectDone();

  void SetUserInfo(bool show);
  void SetAnimInfo(PopupPanelAnimInfo info);
  /// Stores the current position of the content as its position at rest.
  void UpdateOriginalPos() { _originalPos = mainContent->LocalPosition(); }
  /// Stores the current scale of the content as its scale at rest.
  void UpdateOriginalScale() { _originalScale = mainContent->LocalScale(); }

  bool IsShowing() const { return _showing; }
  bool IsHiding() const { return _hiding; }
  bool IsShowingOrHiding() const { return _showing || _hiding; }
  /// Ends a running effect early, and completes the showing or hiding.
  void StopAnim();

  void OnCreate() override;
  void OnDispose() override;

  HAS_MEMBERS(PopupPanel)

 protected:
  Ref<CanvasGroupFade> _canvasGroupFade;
  /// Curve of the running entrance or exit; null if there is none.
  Ref<CurveTemplate> _popupJellyCurve;
  /// Effects of the running entrance or exit.
  std::vector<Ref<UIElementEffect>> _popupEffects;
  std::optional<PopupPanelAnimInfo> _popupPanelAnimInfo;

 private:
  bool _showing = false;
  bool _hiding = false;
  Vec3 _originalPos{0, 0, 0};
  Vec3 _originalScale{1, 1, 1};
};

}  // namespace tansy
