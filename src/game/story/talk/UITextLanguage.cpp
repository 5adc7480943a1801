/*
 * Keeps the key of a text and writes wordings into its `Text` component. The methods that write or
 * measure words reach that component through `text()`, and new words go in through `SetTextStr`.
 * The second half works out the room that a node gets from its parents, and shrinks the font until
 * the words fit a height.
 */
#include "game/story/talk/UITextLanguage.h"

#include <algorithm>

#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/talk/CloseupConfig.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(UITextLanguage)
MEMBERS_OF(UITextLanguage, langKey, _arg, checkStartKeys, _trans, minFontSize, _showtext)

void UITextLanguage::OnBegin() {
  if (langKey.empty()) langKey = textStr();
  EventManager::RegisterEvent(CHANGE_UI_LANG_CONTENT_EVENT, this, &UITextLanguage::RefreshAfterLangChange);
}

void UITextLanguage::OnDispose() {
  EventManager::UnregisterEvent(CHANGE_UI_LANG_CONTENT_EVENT, this, &UITextLanguage::RefreshAfterLangChange);
}

// --- Words ----------------------------------------------------------------------------

Ref<Text> UITextLanguage::text() {
  // While nothing is found, the lookup is repeated at the next call, so the `Text` may be added
  // after this component.
  if (!_text) _text = Get<Text>();
  return _text;
}

void UITextLanguage::SetTextStr(const Wording& words) {
  _tryRefreshAgain = false;
  text()->SetText(words);
}

void UITextLanguage::SetLangKeyTail(const std::string& tail) {
  // Stored before the call, because an override of `Refresh` may read the tail.
  _langKeyTail = tail;
  Refresh(false);
}

void UITextLanguage::RefreshText() {
  // An unknown id leaves the present words in place.
  if (const CloseupConfig::ItemRef line = CloseupConfig::Current().GetItem(_showtext))
    SetTextStr(Texts::Get(line->text));
}

void UITextLanguage::RefeshCharacterName(const std::string& languageKey) {
  SetTextStr(Texts::Get("Obj/Role/Name/" + languageKey));
}

void UITextLanguage::OnLangConfigLoaded() {
  if (!text()) return;
  text()->SetEnabled(true);
  GameManager::Instance()->OnLaunchComplete.Remove(this, &UITextLanguage::OnLangConfigLoaded);
  Refresh(false);
}

bool UITextLanguage::KeyMatchCheck(const std::string& key) {
  // With an empty list no key matches. An empty prefix in the list would match every key that
  // isn't empty.
  return !key.empty() && std::any_of(checkStartKeys.begin(), checkStartKeys.end(),
                                     [&key](const std::string& start) { return key.starts_with(start); });
}

std::string UITextLanguage::FormateString(const std::string& value) {
  static constexpr struct {
    std::string_view place;
    int letters;
  } Fillers[] = {{"<P0>", 15}, {"<C4>", 7}, {"<C9>", 15}};
  // For a blank value the search returns `npos`. Limiting it to the size gives an empty string,
  // where `substr` would throw: "  a" is cut at 2, and three spaces are cut at 3.
  std::string text = value.substr(std::min(value.find_first_not_of(" \t\r\n"), value.size()));
  for (const auto& [place, letters] : Fillers) {
    std::string filler;
    for (int i = 0; i < letters; ++i) filler += "脚";
    text = ReplaceAll(text, place, filler);
  }
  return text;
}

std::string UITextLanguage::GetFullPath(Ref<Node> node) { return node ? node->Object().Path() : ""; }

// --- Room -----------------------------------------------------------------------------

Vec2 UITextLanguage::GetPreferedHeight(const Rect& node) {
  const Ref<SceneObject> parent = node.Object().Parent();
  const Ref<Rect> around = parent ? parent->GetRect() : Ref<Rect>();
  if (!around) return node.Size();
  // In a grid, the available size is that of a cell.
  if (const Ref<GridLayout> grid = around->Get<GridLayout>()) return grid->CellSize();
  const Vec2 span = node.AnchorMax() - node.AnchorMin();
  if (span == Vec2(0, 0)) return {0, 0};
  if (span.x < 0 || span.y < 0) return node.Size();
  // Each axis is worked out by itself. With a parent of 400 x 300, a span of (1, 0) and a size
  // delta of (-20, 50), the node gets 400 * 1 - 20 = 380 by 300 * 0 + 50 = 50. The recursion ends
  // at a grid, at a node with a fixed size or negative span, or where no parent has a `Rect`.
  return GetPreferedHeight(*around) * span + node.SizeDelta();
}

float UITextLanguage::PreferedHeight() {
  const Ref<Text> words = text();
  if (!Object().GetInParents<GridLayout>()) return words->PreferredHeight();
  // The preferred height of a text depends on its current width. Set the width of the grid's cell, read the
  // height and restore the width.
  const Ref<Rect> rect = words->GetRect();
  const Vec2 before = rect->SizeDelta();
  // `_trans`, if set, is measured in place of the text's own rectangle. Only the width of the
  // result matters here.
  rect->SetSize(Axis::Horizontal, GetPreferedHeight(_trans ? *_trans : *rect).x);
  const float height = words->PreferredHeight();
  rect->SetSizeDelta(before);
  return height;
}

// Measures the words that the `Text` already holds; `content` is merely stored beside a record
// area, so set the same words first.
void UITextLanguage::CheckRectSize(const std::string& content, float height) {
  if (height <= 0) return;
  const Ref<Text> words = text();
  while (true) {
    const float needed = words->PreferredHeight();
    const float area = needed * words->PreferredWidth();
    maxHeight = std::max(maxHeight, needed);
    if (area > maxArea) {
      maxArea = area;
      longestContent = content;
    }
    // The records above are taken before this test, so they include sizes that turn out too high.
    // If 60, 54 and 49 are needed at font sizes 20, 19 and 18, a height of 50 ends the loop at 18.
    // Font size 0 ends it in any case.
    if (needed <= height || words->FontSize() <= 0) return;
    words->SetFontSize(words->FontSize() - 1);
  }
}

}  // namespace tansy
