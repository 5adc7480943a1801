#pragma once

#include <optional>
#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/ui/Text.h"

namespace tansy::Osprey::UIExtension {

/// Gives the text on its object a font that is shared by all texts with this component. `SetTextFont` changes
/// the shared font. The texts don't change by themselves: the game has to add a listener with `AddListener`
/// that calls `RefreshFont` for each text. Unused by this game.
class AutoChangeTextFont : public Component {
 public:
  static void SetTextFont(const std::string& font);
  static void AddListener(const Delegate<>& listener) { _autoChangeTextFontEvent->Add(listener); }
  static void RemoveListener(const Delegate<>& listener) { _autoChangeTextFontEvent->Remove(listener); }

  /// Gives the text the font that was last passed to `SetTextFont`. Does nothing if no font was set yet.
  void RefreshFont();
  void OnEditorValidate() override;

  HAS_MEMBERS(AutoChangeTextFont)

 private:
  Ref<Text> _text;
  static inline RunState<std::optional<std::string>> _cachedFont;
  static inline RunState<Multicast<>> _autoChangeTextFontEvent;
};

}  // namespace tansy::Osprey::UIExtension
