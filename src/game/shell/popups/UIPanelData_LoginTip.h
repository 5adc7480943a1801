#pragma once

#include <functional>
#include <string>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for a notice with one button.
class UIPanelData_LoginTip : public UIPanelDataBase {
 public:
  UIPanelData_LoginTip(std::string title, std::string body, std::string button, std::function<void()> ok)
      : UIPanelDataBase("UIPanel_LoginTip", tansy::UIShowLayer::TopPopup),
        titleStr(std::move(title)),
        bodyStr(std::move(body)),
        btnStr(std::move(button)),
        OkCB(std::move(ok)) {}

  std::string titleStr;
  std::string bodyStr;
  std::string btnStr;
  std::function<void()> OkCB;
};

}  // namespace tansy
