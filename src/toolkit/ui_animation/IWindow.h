#pragma once

#include "engine/core/Node.h"

namespace tansy::OspreyCore {

/// The operations that every window offers, whatever class implements it.
class IWindow {
 public:
  virtual ~IWindow() = default;
  virtual Node& Transform() const = 0;
  virtual void Init() = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  virtual void Close(bool destroy) = 0;
  virtual void ClearUIComponents() = 0;
};

}  // namespace tansy::OspreyCore
