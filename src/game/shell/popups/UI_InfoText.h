#pragma once

#include "engine/text/Wording.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class Text;

/// A request for a panel with a text that explains something.
class UI_InfoTextData : public UIPanelDataBase {
 public:
  explicit UI_InfoTextData(Wording words)
      : UIPanelDataBase("UI_InfoText", UIShowLayer::TopPopup), text(std::move(words)) {}

  Wording text;
};

/// A panel with a single explaining text, shown on top of the panel that the text is about.
class UI_InfoText : public UIPanelBase {
 public:
  Ref<Text> text_Des;

  void OnCreate() override { uiType = UIType::Tip; }
  Routine OnShowUI() override;

  HAS_MEMBERS(UI_InfoText)
};

}  // namespace tansy
