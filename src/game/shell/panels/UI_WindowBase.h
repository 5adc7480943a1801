#pragma once

#include "game/shell/panels/UIPanelBase.h"
#include "toolkit/ui_animation/IWindow.h"

namespace tansy::OspreyCore {

/// A panel that works as a window: its own functions show, hide and close it, instead of `UISystem`.
/// Unused by this game.
class UI_WindowBase : public UIPanelBase, public IWindow {
 public:
  Node& Transform() const override { return GetNode(); }
  void Show() override;
  void Hide() override;
  /// Always destroys the window, even if `destroy` is false.
  void Close(bool destroy) override;
  void ClearUIComponents() override {}
  void OnBegin() override { Init(); }
  /// These functions do nothing by default. Subclasses can override them.
  void Init() override {}
  virtual void OnClose() {}
  virtual void OnHide() {}
  virtual void OnShow() {}
};

}  // namespace tansy::OspreyCore
