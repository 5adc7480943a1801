#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Stands beside a text of the older interface and holds its term. It writes nothing by
/// itself: the text stays as its template or its caller wrote it. Texts that follow the
/// player's language have a `LocalizedText`.
class UITextLanguage : public Component {
 public:
  static constexpr const char* CHANGE_UI_LANG_CONTENT_EVENT = "UITextLanguage_CHANGE_UI_LANG_CONTENT_EVENT";
  static constexpr bool useLongestText = false;
  static constexpr char splitChar = '`';
  static constexpr std::array splitChars{splitChar};

  /// Left out, it is what the text says in the first frame.
  std::string langKey;
  /// What the keys begin with that `KeyMatchCheck` accepts.
  std::vector<std::string> checkStartKeys;
  int minFontSize = -1;

  /// The largest room that a text took in `CheckRectSize`, and that text.
  std::string longestContent;
  float maxArea = 0;
  float maxHeight = 0;

  /// The one on this object, unless another was set.
  Ref<Text> text();
  void SetText(Ref<Text> text) { _text = text; }
  const std::string& textStr() { return text()->GetText(); }
  void SetTextStr(const Wording& words);
  const std::string& langKeyTail() const { return _langKeyTail; }
  void SetLangKeyTail(const std::string& tail);

  virtual void Refresh(bool /*isTutor*/) {}
  void RefreshAfterLangChange() {}
  /// Writes the line of a dialogue.
  void RefreshText();
  void RefeshCharacterName(const std::string& languageKey);
  void OnLangConfigLoaded();

  virtual bool KeyMatchCheck(const std::string& key);
  /// The room that a node has, by what its parents leave it.
  static Vec2 GetPreferedHeight(const Rect& node);
  float PreferedHeight();
  /// Makes the letters smaller until the text is no higher than this.
  void CheckRectSize(const std::string& content, float height);
  static std::string GetFullPath(Ref<Node> node);
  /// Puts as many wide letters in place of what will stand there, to try out the room.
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
  /// A line of the dialogues' table.
  std::string _showtext;
};

}  // namespace tansy
