#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The lines that characters say as they walk about. There are none.
class TalkConfig {
 public:
  static TalkConfig& Current() { return *current_; }

  /// No table has any.
  void Init() {}

 private:
  static inline RunState<TalkConfig> current_;
};

}  // namespace tansy
