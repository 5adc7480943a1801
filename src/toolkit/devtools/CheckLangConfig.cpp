#include "toolkit/devtools/CheckLangConfig.h"

#include "engine/core/Clock.h"
#include "engine/core/Scene.h"
#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(CheckLangConfig)

namespace {

bool ExceedsItsBox(const Text& text) {
  const Vec2 box = text.GetRect()->Size();
  return text.PreferredHeight() > box.y || text.PreferredWidth() > box.x;
}

/// Returns whether the text is too long for its box. A text with `bestFit` is tested at its smallest font
/// size.
bool IsTooLong(Text& text) {
  if (!text.BestFit()) return ExceedsItsBox(text);
  const float size = text.FontSize();
  text.SetBestFit(false);
  text.SetFontSize(text.SmallestSize());
  const bool isTooLong = ExceedsItsBox(text);
  text.SetFontSize(size);
  text.SetBestFit(true);
  return isTooLong;
}

}  // namespace

void CheckLangConfig::OnFrame() {
  constexpr float Interval = 1;
  checkMultiLangAutoGapTime -= Clock::UnscaledDt();
  if (checkMultiLangAutoGapTime >= 0) return;
  checkMultiLangAutoGapTime = Interval;
  for (const Ref<Text>& text : Scene::FindAll<Text>())
    if (IsTooLong(*text)) text->SetColor(Color::Clear);
}

}  // namespace tansy
