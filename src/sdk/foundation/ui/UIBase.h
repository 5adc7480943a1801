#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/ui/Canvas.h"

namespace tansy::Osprey::UI {

class UIBase;

/// A request for a panel: its template, its layer, and callbacks for showing and hiding the panel.
class UIDataBase {
 public:
  using CallBack = std::function<void(UIBase&)>;

  UIDataBase(std::string prefabName, std::string layer, std::string dataID = "default")
      : UIPrefabName(std::move(prefabName)), UIShowLayer(std::move(layer)), DataUniqueID(std::move(dataID)) {}
  virtual ~UIDataBase() = default;

  /// The name of the panel's template. Open panels are found by this name.
  std::string UIPrefabName;
  std::string UIShowLayer;
  /// Distinguishes several requests for the same template.
  std::string DataUniqueID;
  /// Returns the id of the request. If the same panel is requested again, the id is the same, so that the
  /// repeated request can be ignored.
  std::string UIUniqueID() const { return UIPrefabName + "_" + DataUniqueID; }

  void SetUniqueID(std::string id) { DataUniqueID = std::move(id); }
  void SetShowCallBack(CallBack showStartCallBack, CallBack showEndCallBack);
  void SetHideCallBack(CallBack hideStartCallBack, CallBack hideEndCallBack);

  CallBack ShowStartCallBack, ShowEndCallBack, HideStartCallBack, HideEndCallBack;
};

/// Base class of all panels. A panel has a content and a mask, which dims everything behind the panel. The
/// panel system creates, shows and hides panels.
class UIBase : public Component {
 public:
  bool IsInit = false;
  /// The request for which the panel was last shown.
  std::shared_ptr<UIDataBase> UIPanelData;
  /// Whether the panel stays in the scene when it is hidden, instead of being destroyed.
  bool IsAlwaysInHierarchy = false;
  /// Unused by this game.
  bool NeedCycle = true;
  /// Whether the mask of this panel becomes invisible while another panel covers this one.
  bool AutoChangeMaskAlphaWhenCovered = true;
  bool IsShowing = false;
  bool IsHiding = false;
  RoutineHandle Routine_ShowUI;
  RoutineHandle Routine_HideUI;

  /// Called once, before the panel is first shown.
  virtual void OnInitUI() { IsInit = true; }
  /// Shows the panel, mostly with an animation. The panel system waits until the routine has ended.
  virtual Routine OnShowUI() { return {}; }
  /// Hides the panel, mostly with an animation. The panel system waits until the routine has ended.
  virtual Routine OnHideUI() { return {}; }

  /// Sets the alpha of the mask: 1 if `show` is true, otherwise 0. Does nothing if the mask has that alpha
  /// already.
  virtual void SetMaskGroupAlpha(bool show, bool withTween) { SetGroupAlpha(_maskGroup, show, withTween); }
  virtual void SetMainGroupAlpha(bool show, bool withTween) { SetGroupAlpha(_mainGroup, show, withTween); }
  /// Sets the alpha of the content immediately: 1 if `show` is true, otherwise 0. Doesn't stop a fade that is
  /// running.
  virtual void SetMainGroupAlpha(bool show);

  void OnSetUIData(std::shared_ptr<UIDataBase> data) { UIPanelData = std::move(data); }
  void OnEditorValidate() override;

  HAS_MEMBERS(UIBase)

 protected:
  static void SetGroupAlpha(const Ref<CanvasGroup>& group, bool show, bool withTween);

  Ref<CanvasGroup> _mainGroup;
  Ref<CanvasGroup> _maskGroup;
};

}  // namespace tansy::Osprey::UI
