#pragma once

#include <optional>
#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/ui/Text.h"

namespace tansy::Osprey::UIExtension {

/// Gives a text the font that all texts share. `SetTextFont` changes the shared font and calls the listeners,
/// which apply it with `RefreshFont`. Unused by this game.
class AutoChangeTextFont : public Component {
 public:
  static void SetTextFont(const std::string& font);
  static void AddListener(const Delegate<>& listener) { _autoChangeTextFontEvent->Add(listener); }
  static void RemoveListener(const Delegate<>& listener) { _autoChangeTextFontEvent->Remove(listener); }

  /// Does nothing until a font was set.
  void RefreshFont();
  void OnEditorValidate() override;

  HAS_MEMBERS(AutoChangeTextFont)

 private:
  Ref<Text> _text;
  static inline RunState<std::optional<std::string>> _cachedFont;
  static inline RunState<Multicast<>> _autoChangeTextFontEvent;
};

}  // namespace tansy::Osprey::UIExtension
