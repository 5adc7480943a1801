#pragma once

#include <functional>

#include "engine/text/Wording.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request for `UIPanel_LoginTip`, a question with one button. `UIPanel_LoginTip::Ask` creates it.
class UIPanelData_LoginTip : public UIPanelDataBase {
 public:
  UIPanelData_LoginTip(Wording title, Wording body, Wording button, std::function<void()> ok)
      : UIPanelDataBase("UIPanel_LoginTip", tansy::UIShowLayer::TopPopup),
        titleStr(std::move(title)),
        bodyStr(std::move(body)),
        btnStr(std::move(button)),
        OkCB(std::move(ok)) {}

  Wording titleStr;
  Wording bodyStr;
  Wording btnStr;
  std::function<void()> OkCB;
};

}  // namespace tansy
