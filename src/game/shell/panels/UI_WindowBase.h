#pragma once

#include "game/shell/panels/UIPanelBase.h"
#include "toolkit/ui_animation/IWindow.h"

namespace tansy::OspreyCore {

/// A panel that is shown, hidden and closed by itself, as a window, and not through
/// the panel manager.
class UI_WindowBase : public UIPanelBase, public IWindow {
 public:
  Node& Transform() const override { return GetNode(); }
  void Show() override;
  void Hide() override;
  /// The window goes for good, whatever `destroy` says.
  void Close(bool destroy) override;
  void ClearUIComponents() override {}
  void OnBegin() override { Init(); }
  /// What a window does with these is its own matter.
  void Init() override {}
  virtual void OnClose() {}
  virtual void OnHide() {}
  virtual void OnShow() {}
};

}  // namespace tansy::OspreyCore
