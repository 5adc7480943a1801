#include "engine/ui/controls/TextInput.h"

#include <cmath>

#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(TextInput)
DERIVED_MEMBERS_OF(TextInput, Selectable, text_, hidesText_, label_, placeholder_)

namespace {

RunState<Ref<TextInput>> FocusedInput;

bool IsWithinCharacter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; }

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
  if (!typing_) typing_ = Start(TakeTyping());
}

void TextInput::Unfocus() {
  if (Focused() != this) return;
  *FocusedInput = nullptr;
  showsCaret_ = false;
  Show();
}

void TextInput::OnTap(PointerEvent& event) {
  if (!event.dragging) Focus();
}

Routine TextInput::TakeTyping() {
  const double start = Clock::UnscaledTime();
  while (Focused() == this) {
    const bool isLit = std::fmod(Clock::UnscaledTime() - start, 1.0) < 0.5;
    if (std::exchange(showsCaret_, isLit) != isLit) Show();
    co_await NextFrame();
    if (Focused() != this) break;
    Take(Input::Typed());
    Vec2 point;
    const Ref<Rect> rect = GetRect();
    if (Pointer::WentDown() && rect &&
        rect->ScreenToLocal(Pointer::Position(), *Camera::Interface(), point) &&
        !rect->LocalArea().Contains(point))
      Unfocus();
  }
}

void TextInput::Take(const std::string& typed) {
  std::string text = text_;
  for (const char byte : typed) {
    if (byte == '\n') {
      Unfocus();
      break;
    }
    if (byte == '\b') {
      while (!text.empty() && IsWithinCharacter(text.back())) text.pop_back();
      if (!text.empty()) text.pop_back();
    } else if (static_cast<unsigned char>(byte) >= ' ') {
      text += byte;
    }
  }
  SetText(std::move(text));
}

void TextInput::Show() {
  std::string shown = text_;
  if (hidesText_) {
    shown.clear();
    for (const char byte : text_)
      if (!IsWithinCharacter(byte)) shown += "•";
  }
  if (label_) {
    label_->SetRich(false);
    label_->SetText(showsCaret_ ? shown + "|" : shown);
  }
  if (placeholder_) placeholder_->Object().SetActive(text_.empty() && Focused() != this);
}

}  // namespace tansy
