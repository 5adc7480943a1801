#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Holds the term of a text in the older interface. It never updates the text automatically. Texts that
/// follow the player's language use `LocalizedText`.
class UITextLanguage : public Component {
 public:
  static constexpr const char* CHANGE_UI_LANG_CONTENT_EVENT = "UITextLanguage_CHANGE_UI_LANG_CONTENT_EVENT";
  static constexpr bool useLongestText = false;
  static constexpr char splitChar = '`';
  static constexpr std::array splitChars{splitChar};

  /// The term. If it is empty, the text itself becomes the term when the component begins.
  std::string langKey;
  /// The prefixes of keys that `KeyMatchCheck` accepts.
  std::vector<std::string> checkStartKeys;
  int minFontSize = -1;

  /// The text with the largest area that `CheckRectSize` has measured.
  std::string longestContent;
  /// Area of `longestContent`.
  float maxArea = 0;
  /// The largest height that `CheckRectSize` has measured.
  float maxHeight = 0;

  /// Returns the text that was set by `SetText`, or else the one on this object.
  Ref<Text> text();
  void SetText(Ref<Text> text) { _text = text; }
  const std::string& textStr() { return text()->GetText(); }
  void SetTextStr(const Wording& words);
  const std::string& langKeyTail() const { return _langKeyTail; }
  void SetLangKeyTail(const std::string& tail);

  virtual void Refresh(bool /*isTutor*/) {}
  void RefreshAfterLangChange() {}
  /// Shows the line of a dialogue whose id is `_showtext`.
  void RefreshText();
  void RefeshCharacterName(const std::string& languageKey);
  void OnLangConfigLoaded();

  virtual bool KeyMatchCheck(const std::string& key);
  /// Returns the size that the parents leave to a node.
  static Vec2 GetPreferedHeight(const Rect& node);
  float PreferedHeight();
  /// Reduces the font size until the text is no higher than `height`.
  void CheckRectSize(const std::string& content, float height);
  static std::string GetFullPath(Ref<Node> node);
  /// Replaces the placeholders of names by wide letters, to test whether long names fit.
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
