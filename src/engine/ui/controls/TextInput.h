#pragma once

#include <string>

#include "base/Delegate.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

class Text;

/// A line that the player types into. A tap gives it the focus, which ends with the
/// input, a touch beside it or its deactivation. Of a text that is wider than its label
/// the end is in sight while it is typed into, and the beginning otherwise; a mask around
/// the label hides the rest. What an input method is composing is underlined at its end.
class TextInput final : public Selectable {
 public:
  /// After each change, by typing or by code.
  Multicast<const std::string&> Changed;
  /// Raised when the player ends the input with Enter.
  Multicast<> Entered;

  const std::string& GetText() const { return text_; }
  void SetText(std::string text);
  /// Shows a dot for each character.
  void SetHidesText(bool on);
  /// What shows the text, and what shows while there is none.
  Ref<Text> Label() const { return label_; }
  void SetLabel(Ref<Text> label);
  void SetPlaceholder(Ref<Text> placeholder);

  /// None while nothing is typed into.
  static Ref<TextInput> Focused();
  void Focus();
  void Unfocus();

  void OnCreate() override { SetLabel(label_); }
  void OnTap(PointerEvent& event) override;
  void OnDeactivate() override { Unfocus(); }

  HAS_MEMBERS(TextInput)

 private:
  Routine TakeTyping();
  void Take(const std::string& typed);
  void Show();
  void ShowInLabel(const std::string& shown);

  std::string text_;
  /// Shown behind the text, but not part of it.
  std::string composed_;
  bool hidesText_ = false;
  bool showsCaret_ = false;
  Ref<Text> label_;
  /// The label's own, which a long text leaves for a while.
  HorizontalAlign alignment_ = HorizontalAlign::Left;
  Ref<Text> placeholder_;
  RoutineHandle typing_;
};

}  // namespace tansy
