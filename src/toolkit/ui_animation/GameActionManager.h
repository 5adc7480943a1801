#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "toolkit/ui_animation/ActionSequence.h"
#include "toolkit/utils/Singleton.h"

namespace tansy::OspreyCore {

/// A named animation. Panels refer to it by its description.
struct GameAction {
  std::string m_Name;
  std::string m_Description;
  ActionSequence m_Action;
  MEMBERS(GameAction, m_Name, m_Description, m_Action)
};

/// The asset that contains all named animations.
struct GameActions {
  static constexpr const char* DataFilePath = "Assets/data";
  static constexpr const char* DataFileName = "GameActions.asset";
  std::vector<std::shared_ptr<GameAction>> m_Actions;
  MEMBERS(GameActions, m_Actions)

  /// Loads the asset with the named animations. Returns nullptr if the asset is missing.
  static std::shared_ptr<GameActions> getData();
};

/// Finds the named animations by name or description.
class GameActionManager : public Singleton<GameActionManager> {
 public:
  using Record = std::shared_ptr<GameAction>;

  static void InitWhenEngineStart() { Instance().InitWhenGameActionRefresh(); }
  void InitWhenGameActionRefresh();
  void InitFindDic();

  // Functions that find an animation, or return nullptr if there is none.
  Record GetActionByName(const std::string& name) const;
  Record GetActionByDescription(const std::string& des) const;
  bool IsActionNameNotRegisted(const std::string& name) const {
    return !m_GameActionFindByNameDic.contains(name);
  }
  bool IsActionDescriptionNotRegisted(const std::string& description) const {
    return !m_GameActionFindByDescriptionDic.contains(description);
  }
  /// Returns the descriptions of all named animations. If no animations are loaded, first tries to load them
  /// again.
  const std::vector<std::string>& GetAllActionsDescription();
  /// Unused by this game.
  std::shared_ptr<GameActions> GameActionsData();

  /// Adds an animation, with the steps of `clone` or without steps. Returns nullptr if the name or the
  /// description is taken, or if the animations aren't loaded. Unused by this game.
  Record AddGameAction(const std::string& name, const std::string& des,
                       const ActionSequence* clone = nullptr);

  // Functions that delete an animation. They always return false, even if an animation was deleted.
  // Unused by this game.
  bool DeleteGameActionByName(const std::string& name);
  bool DeleteGameActionByDescription(const std::string& des);

 private:
  void Delete(const Record& record);

  std::shared_ptr<GameActions> m_GameActionsData;
  std::unordered_map<std::string, Record> m_GameActionFindByNameDic;
  std::unordered_map<std::string, Record> m_GameActionFindByDescriptionDic;
  std::vector<std::string> m_GameActionsDescription;
};

}  // namespace tansy::OspreyCore
