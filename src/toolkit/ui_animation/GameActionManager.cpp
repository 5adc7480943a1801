/*
 * Loads the named animations and finds them by name or description. `InitWhenGameActionRefresh`
 * fetches the list, and `InitFindDic` derives two search tables and the list of descriptions from
 * it; all of them share the same records. Searches read only the tables, so they find nothing
 * before the first load. Whatever changes the list must also update the tables: adding extends
 * them, deleting builds them again.
 */
#include "toolkit/ui_animation/GameActionManager.h"

#include "base/Format.h"
#include "base/Log.h"
#include "toolkit/ui_animation/EditorAsset.h"

namespace tansy::OspreyCore {

// Only the list is copied. Its records are still the objects of the shared asset, so a change to a
// record shows there too.
std::shared_ptr<GameActions> GameActions::getData() {
  const std::shared_ptr<const GameActions> asset = LoadEditorAsset<GameActions>(DataFileName);
  // `AddGameAction` and `Delete` change the list of animations. The loaded asset is shared and must not
  // change, so return a copy.
  return asset ? std::make_shared<GameActions>(*asset) : nullptr;
}

void GameActionManager::InitWhenGameActionRefresh() {
  m_GameActionsData = GameActions::getData();
  InitFindDic();
}

// Clears everything first, so that no old records can be found if the asset is missing.
void GameActionManager::InitFindDic() {
  m_GameActionFindByNameDic.clear();
  m_GameActionFindByDescriptionDic.clear();
  m_GameActionsDescription.clear();
  if (!m_GameActionsData) return;
  for (const Record& record : m_GameActionsData->m_Actions) {
    if (!record) continue;
    if (!m_GameActionFindByNameDic.emplace(record->m_Name, record).second)
      Log::Info(
          Format("GameAction 名称重复:{0} (this name is taken; the first record counts)", record->m_Name));
    // If two records share a description, a search returns the first, and the description is
    // listed once. The second can still be found by a unique name.
    if (m_GameActionFindByDescriptionDic.emplace(record->m_Description, record).second)
      m_GameActionsDescription.push_back(record->m_Description);
    else
      Log::Info(Format("GameAction 描述重复:{0} (this description is taken; the first record counts)",
                       record->m_Description));
  }
}

namespace {

template <class Table>
GameActionManager::Record Find(const Table& table, const std::string& key) {
  const auto found = table.find(key);
  return found == table.end() ? nullptr : found->second;
}

}  // namespace

GameActionManager::Record GameActionManager::GetActionByName(const std::string& name) const {
  return Find(m_GameActionFindByNameDic, name);
}
GameActionManager::Record GameActionManager::GetActionByDescription(const std::string& des) const {
  return Find(m_GameActionFindByDescriptionDic, des);
}

// Tries to load again on each call while there are no animations. The returned reference is to a
// member that reloading, adding and deleting change.
const std::vector<std::string>& GameActionManager::GetAllActionsDescription() {
  if (!m_GameActionsData || m_GameActionsData->m_Actions.empty()) InitWhenGameActionRefresh();
  return m_GameActionsDescription;
}

std::shared_ptr<GameActions> GameActionManager::GameActionsData() {
  if (!m_GameActionsData) InitWhenGameActionRefresh();
  return m_GameActionsData;
}

GameActionManager::Record GameActionManager::AddGameAction(const std::string& name, const std::string& des,
                                                           const ActionSequence* clone) {
  // All checks come before the first change, so a refused animation leaves the list and tables as
  // they were.
  if (!m_GameActionsData || !IsActionNameNotRegisted(name) || !IsActionDescriptionNotRegisted(des))
    return nullptr;
  const auto record = std::make_shared<GameAction>(GameAction{name, des, clone ? *clone : ActionSequence()});
  m_GameActionsData->m_Actions.push_back(record);
  m_GameActionFindByNameDic.emplace(name, record);
  m_GameActionFindByDescriptionDic.emplace(des, record);
  m_GameActionsDescription.push_back(des);
  return record;
}

// `record` must not refer to an entry of the list or tables, since both change here. The callers
// pass a separate pointer from a search.
void GameActionManager::Delete(const Record& record) {
  if (!record) return;
  std::erase(m_GameActionsData->m_Actions, record);
  // Creates the tables for searches again. If another animation has the same name or description as the
  // deleted one, it can be found from now on.
  InitFindDic();
}
bool GameActionManager::DeleteGameActionByName(const std::string& name) {
  Delete(GetActionByName(name));
  return false;
}
bool GameActionManager::DeleteGameActionByDescription(const std::string& des) {
  Delete(GetActionByDescription(des));
  return false;
}

}  // namespace tansy::OspreyCore
