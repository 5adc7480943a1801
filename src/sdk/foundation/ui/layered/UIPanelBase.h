#pragma once

#include "engine/ui/controls/Button.h"
#include "sdk/foundation/ui/layered/AUIView.h"

namespace tansy::Osprey::UI2 {

/// A view that is a panel: it has a content, and a mask that dims everything behind it. Unused by this game.
class UIPanelBase : public AUIView {
 public:
  virtual void SetMaskGroupAlpha(bool show) { SetGroupAlpha(_maskGroup, show); }
  virtual void SetMainGroupAlpha(bool show) { SetGroupAlpha(_mainGroup, show); }
  void OnEditorValidate() override;
  /// Closes the panel on the layer that it belongs to.
  virtual void ClosePanel();

  HAS_MEMBERS(UIPanelBase)

 protected:
  Ref<tansy::CanvasGroup> _maskGroup;
  Ref<tansy::CanvasGroup> _mainGroup;
  Ref<Button> closeBtn;

 private:
  static void SetGroupAlpha(const Ref<tansy::CanvasGroup>& group, bool show) {
    if (group) group->SetAlpha(show ? 1 : 0);
  }
};

}  // namespace tansy::Osprey::UI2
