#pragma once

#include <optional>
#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/ui/Text.h"

namespace tansy::Osprey::UIExtension {

/// Gives its text the font that all such texts have in common. `SetTextFont` changes the common font and
/// calls the listeners, which then call `RefreshFont`. Unused by this game.
class AutoChangeTextFont : public Component {
 public:
  static void SetTextFont(const std::string& font);
  static void AddListener(const Delegate<>& listener) { _autoChangeTextFontEvent->Add(listener); }
  static void RemoveListener(const Delegate<>& listener) { _autoChangeTextFontEvent->Remove(listener); }

  /// Applies the common font to the text. Does nothing if no font was set yet.
  void RefreshFont();
  void OnEditorValidate() override;

  HAS_MEMBERS(AutoChangeTextFont)

 private:
  Ref<Text> _text;
  static inline RunState<std::optional<std::string>> _cachedFont;
  static inline RunState<Multicast<>> _autoChangeTextFontEvent;
};

}  // namespace tansy::Osprey::UIExtension
