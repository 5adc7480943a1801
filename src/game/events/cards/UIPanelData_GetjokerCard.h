/*
 * Holds the joker's name and an optional callback, both taken by value and moved in.
 */
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request for `UIPanel_GetjokerCard`, which shows a new joker.
class UIPanelData_GetjokerCard : public UIPanelDataBase {
 public:
  explicit UIPanelData_GetjokerCard(std::string name, std::function<void()> closed = nullptr)
      : UIPanelDataBase("UIPanel_GetjokerCard", tansy::UIShowLayer::TopPopup),
        jokeyCardName(std::move(name)),
        closePanelCB(std::move(closed)) {}

  std::string jokeyCardName;
  // Empty unless given, so test it before calling, because an empty `std::function` throws.
  std::function<void()> closePanelCB;
};

}  // namespace tansy
