/*
 * Stores one shared font and applies it to a text on demand.
 */
#include "sdk/foundation/ui/extension/AutoChangeTextFont.h"

namespace tansy::Osprey::UIExtension {

COMPONENT(AutoChangeTextFont)
MEMBERS_OF(AutoChangeTextFont, _text)

void AutoChangeTextFont::SetTextFont(const std::string& font) {
  *_cachedFont = font;
  // The font is stored first, because listeners read it through `RefreshFont`.
  _autoChangeTextFontEvent->Raise();
}

void AutoChangeTextFont::RefreshFont() {
  if (_text && *_cachedFont) _text->SetFont(**_cachedFont);
}

void AutoChangeTextFont::OnEditorValidate() {
  if (!_text) _text = Get<Text>();
}

}  // namespace tansy::Osprey::UIExtension
