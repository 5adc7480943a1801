/*
 * Hands a loaded popup to its one-shot callback and describes the opening data as text.
 */
#include "game/story/screen/PopupPanelAnimInfo.h"

#include <utility>

#include "base/Format.h"
#include "base/TypeName.h"
#include "game/story/screen/PopupPanel.h"

namespace tansy {

// The member is emptied before the call, so a new `onLoadDone` set by the callback is kept.
void PopupPanelAnimInfo::InvokeOnLoadDone(Ref<PopupPanel> panel) { std::exchange(onLoadDone, {})(panel); }

std::string PopupPanelAnimInfo::ToString() const {
  // The pointer form of `any_cast` gives null instead of throwing, so other types print their type
  // name.
  const auto* const words = std::any_cast<std::string>(&data);
  const std::string content = !data.has_value() ? "" : words ? *words : ReadableTypeName(data.type().name());
  return Format(
      "PopupPanelAnimInfo: popupPanelType = {0}, url = {1},  data = {2}, trackV3 = {3},  onLoadDone = {4}",
      ReadableTypeName(popupPanelType.name()), url, content, trackV3,
      onLoadDone ? FullTypeName<decltype(onLoadDone)>() : "");
}

}  // namespace tansy
