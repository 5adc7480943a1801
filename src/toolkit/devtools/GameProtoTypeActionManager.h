#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>

#include "toolkit/ui_animation/ActionBase.h"
#include "toolkit/utils/Singleton.h"

namespace tansy::OspreyCore {

/// Says whether the start of `GameProtoTypeActionManager` is to be logged. Unused by this game.
class GlobleConfig {
 public:
  static constexpr bool DEFAULT_SHOW_GAME_PROTOTYPEACTION_INIT_LOG = false;
  static constexpr const char* show_Game_ProtoTypeAction_Init_Log_Key = "SHOW_GAME_PROTOTYPEACTION_INIT_LOG";
  static constexpr bool show_Game_ProtoTypeAction_Init_Log = DEFAULT_SHOW_GAME_PROTOTYPEACTION_INIT_LOG;

  static bool IsShowGameProtoTypeActionInitLog() { return show_Game_ProtoTypeAction_Init_Log; }
};

/// Stores the functions that create the steps of scripted animations, each under a name. Unused by this game.
class GameProtoTypeActionManager : public Singleton<GameProtoTypeActionManager> {
 public:
  /// A function that creates a step, such as the `Create` function of every step class.
  using createActionDelegate = std::function<std::shared_ptr<ActionBase>()>;

  /// Registers a function that creates a step. Replaces the function that was registered under the same name.
  void RegistGameAction(const std::string& actionName, createActionDelegate creator) {
    registGameActionCreateDic_.insert_or_assign(actionName, std::move(creator));
  }
  std::unordered_map<std::string, createActionDelegate>& GetRegistGameActionCreateDic() {
    return registGameActionCreateDic_;
  }

 private:
  std::unordered_map<std::string, createActionDelegate> registGameActionCreateDic_;
};

}  // namespace tansy::OspreyCore
