#pragma once

#include <any>
#include <cstdint>
#include <string>
#include <typeindex>

#include "base/Delegate.h"

namespace tansy {

class PopupPanel;

/// Describes how a popup of the older interface was opened. Unused by this game.
struct PopupPanelAnimInfo {
  std::type_index popupPanelType = typeid(void);
  std::string url;
  std::any data;
  int32_t trackV3 = 0;
  Delegate<Ref<PopupPanel>> onLoadDone;

  /// Calls `onLoadDone`, then clears it, so that it is called only once.
  void InvokeOnLoadDone(Ref<PopupPanel> panel);
  std::string ToString() const;
};

}  // namespace tansy
