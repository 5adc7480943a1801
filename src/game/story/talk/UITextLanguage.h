#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Holds the key of a text in the older interface. Doesn't update the text when the player changes the
/// language; `LocalizedText` does.
class UITextLanguage : public Component {
 public:
  static constexpr const char* CHANGE_UI_LANG_CONTENT_EVENT = "UITextLanguage_CHANGE_UI_LANG_CONTENT_EVENT";
  static constexpr bool useLongestText = false;
  static constexpr char splitChar = '`';
  static constexpr std::array splitChars{splitChar};

  /// Key for `Texts::Get`. If the key is still empty when this component first becomes active, the content of
  /// the text becomes the key.
  std::string langKey;
  /// The prefixes of keys that `KeyMatchCheck` accepts.
  std::vector<std::string> checkStartKeys;
  int minFontSize = -1;

  /// The text with the largest area that `CheckRectSize` has measured.
  std::string longestContent;
  /// Area that `longestContent` takes up, in square units of the canvas.
  float maxArea = 0;
  /// The largest height that `CheckRectSize` has measured.
  float maxHeight = 0;

  /// Returns the `Text` component that was set by `SetText`; if there is none, the one on this object.
  Ref<Text> text();
  void SetText(Ref<Text> text) { _text = text; }
  const std::string& textStr() { return text()->GetText(); }
  void SetTextStr(const Wording& words);
  const std::string& langKeyTail() const { return _langKeyTail; }
  void SetLangKeyTail(const std::string& tail);

  virtual void Refresh(bool /*isTutor*/) {}
  void RefreshAfterLangChange() {}
  /// Sets the text to the line of a dialogue with the id `_showtext`.
  void RefreshText();
  /// Unused by this game.
  void RefeshCharacterName(const std::string& languageKey);
  void OnLangConfigLoaded();

  virtual bool KeyMatchCheck(const std::string& key);
  /// Returns not only the height but both the width and the height that a node gets from its parent: the size
  /// of a cell if the parent is a grid, otherwise the size that follows from the node's anchors, or (0, 0) if
  /// the node has a fixed size.
  static Vec2 GetPreferedHeight(const Rect& node);
  /// Unused by this game.
  float PreferedHeight();
  /// Reduces the font size until the text is no higher than `height`. Unused by this game.
  void CheckRectSize(const std::string& content, float height);
  /// Unused by this game.
  static std::string GetFullPath(Ref<Node> node);
  /// Removes leading spaces, and replaces the placeholders "<P0>", "<C4>" and "<C9>" by 7 or 15 wide letters.
  /// The result is about as long as the text can become.
  virtual std::string FormateString(const std::string& value);

  void OnBegin() override;
  void OnDispose() override;

  HAS_MEMBERS(UITextLanguage)

 private:
  std::string _arg;
  Ref<Text> _text;
  Ref<Rect> _trans;
  int _defaultFontSize = -1;
  std::string _langKeyTail;
  bool _tryRefreshAgain = false;
  /// Id of a line in the table of dialogues.
  std::string _showtext;
};

}  // namespace tansy
