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
/// `On...Effect...` functions around them. These functions play the sounds, show or hide the top bar and the
/// dark bars above and below a cut scene, and notify the listeners. Unused by this game.
class PopupPanel : public Component {
 public:
  // Events that are raised with the popup's name before and after its entrance animation.
  // `SkinCustomizePanel` raises `ShowFinishedEvent`, too.
  static constexpr const char* ShowStartEvent = "UI_VIEW_SHOW_START";
  static constexpr const char* ShowFinishedEvent = "UI_VIEW_SHOW_FINISHED";

  using OnDoneHandler = Delegate<>;
  Multicast<> OnShowDone;
  Multicast<> OnHideDone;

  /// The node that the entrance and exit animations move; by default, the popup's own node.
  Ref<Node> mainContent;
  /// Tag of the animations that run on `mainContent`, by which they can be stopped.
  int32_t animActionTag = 2000001;
  /// The counters that the top bar shows while the popup is open.
  std::shared_ptr<UserInfoParams> userInfoParams = std::make_shared<UserInfoParams>();

  /// Whether the back key closes the popup.
  virtual bool CanEscape() { return false; }
  virtual void BoxOverlayClick() {}
  virtual float GetExtraYoffset() { return 0; }

  virtual void OnShowEffectStart();
  virtual void PlayShowEffectSound();
  virtual void OnShowEffectDone();
  virtual void OnHideEffectStart();
  virtual void PlayHideEffectSound();
  /// Hides the popup, then destroys it unless `UIManager` keeps popups of its type for reuse.
  virtual void OnHideEffectDone();

  void SetUserInfo(bool show);
  void SetAnimInfo(PopupPanelAnimInfo info);
  /// Stores the current position of `mainContent` as the position in which it rests when no animation runs.
  void UpdateOriginalPos() { _originalPos = mainContent->LocalPosition(); }
  /// Stores the current scale of `mainContent` as the scale that it has when no animation runs.
  void UpdateOriginalScale() { _originalScale = mainContent->LocalScale(); }

  bool IsShowing() const { return _showing; }
  bool IsHiding() const { return _hiding; }
  bool IsShowingOrHiding() const { return _showing || _hiding; }
  /// Skips the rest of a running entrance or exit animation, so that the popup is fully shown or hidden.
  void StopAnim();

  void OnCreate() override;
  void OnDispose() override;

  HAS_MEMBERS(PopupPanel)

 protected:
  Ref<CanvasGroupFade> _canvasGroupFade;
  /// Plays the entrance or exit animation; null if none is running.
  Ref<CurveTemplate> _popupJellyCurve;
  /// Effects of the running entrance or exit animation.
  std::vector<Ref<UIElementEffect>> _popupEffects;
  std::optional<PopupPanelAnimInfo> _popupPanelAnimInfo;

 private:
  bool _showing = false;
  bool _hiding = false;
  Vec3 _originalPos{0, 0, 0};
  Vec3 _originalScale{1, 1, 1};
};

}  // namespace tansy
