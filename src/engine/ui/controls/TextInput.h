#pragma once

#include <string>

#include "base/Delegate.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

class Text;

/// A line of text that the player can edit. A tap gives it the focus. It loses the focus after Enter, after
/// a touch outside it, or when it is deactivated. If the text is too wide, the player sees its end while
/// typing, and its beginning otherwise. Text that an input method is still composing is underlined.
class TextInput final : public Selectable {
 public:
  /// Raised after each change of the text, by typing or by code.
  Multicast<const std::string&> Changed;
  /// Raised when the player ends the input with Enter.
  Multicast<> Entered;

  const std::string& GetText() const { return text_; }
  void SetText(std::string text);
  /// Sets whether a dot is shown in place of each character, as for a password.
  void SetHidesText(bool on);
  /// Returns the text component that shows the input.
  Ref<Text> Label() const { return label_; }
  void SetLabel(Ref<Text> label);
  /// Sets the text component that is shown while there is no input and no focus.
  void SetPlaceholder(Ref<Text> placeholder);

  /// Returns the input that has the focus, or null.
  static Ref<TextInput> Focused();
  void Focus();
  void Unfocus();

  void OnCreate() override { SetLabel(label_); }
  void OnTap(PointerEvent& event) override;
  void OnDeactivate() override { Unfocus(); }

  HAS_MEMBERS(TextInput)

 private:
  Routine HandleTyping();
  void InsertTyped(const std::string& typed);
  void Show();
  void ShowInLabel(const std::string& shown);

  std::string text_;
  /// Text that an input method is still composing. It is shown after the text, but is not part of it yet.
  std::string composedText_;
  bool hidesText_ = false;
  bool showsCaret_ = false;
  Ref<Text> label_;
  /// The label's own alignment. While the player types, a long text is aligned to the right instead.
  HorizontalAlign alignment_ = HorizontalAlign::Left;
  Ref<Text> placeholder_;
  RoutineHandle typingRoutine_;
};

}  // namespace tansy
