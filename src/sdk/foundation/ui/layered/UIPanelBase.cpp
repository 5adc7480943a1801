/*
 * Fills the panel's groups in the editor, and closes the panel by passing its request to the
 * service.
 */
#include "sdk/foundation/ui/layered/UIPanelBase.h"

#include "sdk/foundation/ui/PanelGroups.h"
#include "sdk/foundation/ui/layered/UIService.h"

namespace tansy::Osprey::UI2 {

DERIVED_MEMBERS_OF(UIPanelBase, AUIView, _maskGroup, _mainGroup, closeBtn)

void UIPanelBase::OnEditorValidate() { FindPanelGroups(*this, _mainGroup, _maskGroup); }

void UIPanelBase::ClosePanel() {
  const Ref<AUILayer> layer = Object().GetInParents<AUILayer>();
  // A panel that isn't below any layer is closed on the popup layer.
  UIService::Close(layer ? layer->LayerType() : UILayerType::Popup, data);
}

}  // namespace tansy::Osprey::UI2
