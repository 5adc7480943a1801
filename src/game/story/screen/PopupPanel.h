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

/// Base of the popups that live outside `UISystem`. How one comes and goes is its own
/// business: it calls the four hooks around its effects, and these see to the sounds, the bars
/// of a cut scene, the top bar and whoever waits for it.
class PopupPanel : public Component {
 public:
  // Raised with the popup's name.
  static constexpr const char* ShowStartEvent = "UI_VIEW_SHOW_START";
  static constexpr const char* ShowFinishedEvent = "UI_VIEW_SHOW_FINISHED";

  using OnDoneHandler = Delegate<>;
  Multicast<> OnShowDone;
  Multicast<> OnHideDone;

  /// What the effects move; left out, the popup itself.
  Ref<Node> mainContent;
  /// Of the actions that run on it.
  int32_t animActionTag = 2000001;
  /// Which counters the top bar shows while the popup is up.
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
  /// Afterwards the popup is kept if the game shares one of its kind, and else destroyed.
  virtual void OnHideEffectDone();

  void SetUserInfo(bool show);
  void SetAnimInfo(PopupPanelAnimInfo info);
  /// The content's place or size at rest is the one that it has now.
  void UpdateOriginalPos() { _originalPos = mainContent->LocalPosition(); }
  void UpdateOriginalScale() { _originalScale = mainContent->LocalScale(); }

  bool IsShowing() const { return _showing; }
  bool IsHiding() const { return _hiding; }
  bool IsShowingOrHiding() const { return _showing || _hiding; }
  /// Cuts an effect short, as if it had come to its end.
  void StopAnim();

  void OnCreate() override;
  void OnDispose() override;

  HAS_MEMBERS(PopupPanel)

 protected:
  Ref<CanvasGroupFade> _canvasGroupFade;
  /// What the running effect consists of.
  Ref<CurveTemplate> _popupJellyCurve;
  std::vector<Ref<UIElementEffect>> _popupEffects;
  std::optional<PopupPanelAnimInfo> _popupPanelAnimInfo;

 private:
  bool _showing = false;
  bool _hiding = false;
  Vec3 _originalPos{0, 0, 0};
  Vec3 _originalScale{1, 1, 1};
};

}  // namespace tansy
