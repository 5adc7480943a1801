#pragma once

#include <string>
#include <vector>

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The snippets of story that the player has unlocked on the side boards, the first first.
class PlotManager : public Singleton<PlotManager> {
 public:
  std::vector<std::string> plotList;

  void LoadData();
  void SaveData();
};

}  // namespace tansy
