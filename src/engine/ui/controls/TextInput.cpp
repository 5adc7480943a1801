#include "engine/ui/controls/TextInput.h"

#include <cmath>

#include "base/RunState.h"
#include "base/Utf.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/text/Scripts.h"
#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(TextInput)
DERIVED_MEMBERS_OF(TextInput, Selectable, text_, hidesText_, label_, placeholder_)

namespace {

RunState<Ref<TextInput>> FocusedInput;

/// Returns the index at which the last character begins. Accents and
/// parts of an emoji belong to the character that they are joined to.
size_t BeginOfLastCharacter(std::string_view text) {
  size_t begin = 0;
  for (size_t i = 0; i < text.size(); i = EndOfCharacter(text, i)) begin = i;
  return begin;
}

std::string DotsFor(std::string_view text) {
  std::string dots;
  for (int i = CountCharacters(text); i > 0; --i) dots += "•";
  return dots;
}

/// Returns the text with a control character after each "<", so that tags in it are shown as text and have no
/// effect. Control characters are never drawn, and no tag's name contains one.
std::string WithoutTags(std::string_view text) { return ReplaceAll(text, "<", "<\x01"); }

}  // namespace

Ref<TextInput> TextInput::Focused() { return *FocusedInput; }

void TextInput::SetText(std::string text) {
  if (text_ == text) return;
  text_ = std::move(text);
  Show();
  Changed.Raise(text_);
}

void TextInput::SetHidesText(bool on) {
  hidesText_ = on;
  Show();
}

void TextInput::SetLabel(Ref<Text> label) {
  label_ = label;
  if (label_) {
    alignment_ = label_->GetHorizontalAlign();
    label_->SetRich(false);
    label_->SetWrap(false);
  }
  Show();
}

void TextInput::SetPlaceholder(Ref<Text> placeholder) {
  placeholder_ = placeholder;
  Show();
}

void TextInput::Focus() {
  if (Focused() == this || !IsActive()) return;
  if (Focused()) Focused()->Unfocus();
  *FocusedInput = this;
  if (!typingRoutine_) typingRoutine_ = Start(HandleTyping());
}

void TextInput::Unfocus() {
  if (Focused() != this) return;
  *FocusedInput = nullptr;
  showsCaret_ = false;
  composedText_.clear();
  Show();
}

void TextInput::OnTap(PointerEvent& event) {
  if (!event.dragging) Focus();
}

Routine TextInput::HandleTyping() {
  const double start = Clock::UnscaledTime();
  while (Focused() == this) {
    const bool isLit = std::fmod(Clock::UnscaledTime() - start, 1.0) < 0.5;
    const bool isNew = composedText_ != Input::Composed();
    if (isNew) composedText_ = Input::Composed();
    if (std::exchange(showsCaret_, isLit) != isLit || isNew) Show();
    co_await NextFrame();
    if (Focused() != this) break;
    InsertTyped(Input::Typed());
    if (Focused() != this) break;
    Vec2 point;
    const Ref<Rect> rect = GetRect();
    if (Pointer::WentDown() && rect &&
        rect->ScreenToLocal(Pointer::Position(), *Camera::Interface(), point) &&
        !rect->LocalArea().Contains(point))
      Unfocus();
  }
}

void TextInput::InsertTyped(const std::string& typed) {
  std::string text = text_;
  bool isEntered = false;
  for (const char byte : typed) {
    isEntered = byte == '\n';
    if (isEntered) break;
    if (byte == '\b') {
      text.resize(BeginOfLastCharacter(text));
    } else if (static_cast<unsigned char>(byte) >= ' ') {
      text += byte;
    }
  }
  SetText(std::move(text));
  if (!isEntered) return;
  Unfocus();
  Entered.Raise();
}

void TextInput::Show() {
  if (label_) {
    std::string shown = hidesText_ ? DotsFor(text_) : text_;
    label_->SetRich(!composedText_.empty());
    if (!composedText_.empty())
      shown = WithoutTags(shown) + "<u>" + WithoutTags(hidesText_ ? DotsFor(composedText_) : composedText_) +
              "</u>";
    ShowInLabel(shown);
  }
  if (placeholder_) placeholder_->Object().SetActive(text_.empty() && Focused() != this);
}

void TextInput::ShowInLabel(const std::string& shown) {
  const bool isTypedInto = Focused() == this;
  label_->SetText(isTypedInto ? shown + "|" : shown);
  const bool isTooWide = isTypedInto && label_->PreferredWidth() > label_->GetRect()->Size().x;
  // If the text is aligned to the right, the caret does not blink, since the whole text would move with it.
  if (isTypedInto && !showsCaret_ && !isTooWide) label_->SetText(shown);
  label_->SetAlignment(isTooWide ? HorizontalAlign::Right : alignment_, label_->GetVerticalAlign());
}

}  // namespace tansy
