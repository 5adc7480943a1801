#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/ui/Canvas.h"

namespace tansy::Osprey::UI {

class UIBase;

/// A request for a panel: which template, on which layer, and who wants to know.
class UIDataBase {
 public:
  using CallBack = std::function<void(UIBase&)>;

  UIDataBase(std::string prefabName, std::string layer, std::string dataID = "default")
      : UIPrefabName(std::move(prefabName)), UIShowLayer(std::move(layer)), DataUniqueID(std::move(dataID)) {}
  virtual ~UIDataBase() = default;

  /// The template's name, which is also the panel's in look-ups.
  std::string UIPrefabName;
  std::string UIShowLayer;
  /// Tells two requests for one template apart.
  std::string DataUniqueID;
  /// Template and data id: what tells whether a request repeats another.
  std::string UIUniqueID() const { return UIPrefabName + "_" + DataUniqueID; }

  void SetUniqueID(std::string id) { DataUniqueID = std::move(id); }
  void SetShowCallBack(CallBack showStartCallBack, CallBack showEndCallBack);
  void SetHideCallBack(CallBack hideStartCallBack, CallBack hideEndCallBack);

  CallBack ShowStartCallBack, ShowEndCallBack, HideStartCallBack, HideEndCallBack;
};

/// The base of every panel: its content and the dimming mask behind it, and how
/// it comes and goes. The panel system makes, shows and hides panels.
class UIBase : public Component {
 public:
  bool IsInit = false;
  /// The request that showed the panel last.
  std::shared_ptr<UIDataBase> UIPanelData;
  /// Stays in the scene when hidden and is never destroyed.
  bool IsAlwaysInHierarchy = false;
  bool NeedCycle = true;
  /// The mask goes while another panel covers this one.
  bool AutoChangeMaskAlphaWhenCovered = true;
  bool IsShowing = false;
  bool IsHiding = false;
  RoutineHandle Routine_ShowUI;
  RoutineHandle Routine_HideUI;

  /// Before the first show.
  virtual void OnInitUI() { IsInit = true; }
  /// The panel system waits until these have ended.
  virtual Routine OnShowUI() { return {}; }
  virtual Routine OnHideUI() { return {}; }

  /// Shown is alpha 1, hidden 0. A group that is there already is left alone.
  virtual void SetMaskGroupAlpha(bool show, bool withTween) { SetGroupAlpha(_maskGroup, show, withTween); }
  virtual void SetMainGroupAlpha(bool show, bool withTween) { SetGroupAlpha(_mainGroup, show, withTween); }
  /// At once, whatever fades.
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
