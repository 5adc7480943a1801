/*
 * Records which characters and facts the player has unlocked, and saves and restores this record.
 * Tasks, events and repairs unlock through the two `WithCheck` methods, which skip what is already
 * unlocked, so a repair can run repeatedly without duplicates. Reading a document first takes in
 * the records of the characters and then runs the repairs it requests. The repairs look up
 * finished tasks and active events in the `UserModel`, so it must be set by then.
 */
#include "game/story/characters/CharacterInfoUserModel.h"

#include <algorithm>
#include <array>
#include <set>

#include "game/story/characters/CharacterInfoConfig.h"
#include "game/story/events/EventConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {

DATA_MODEL(CharacterInfoUserModel)

namespace {

/// Ids of the facts that an earlier version assigned to the wrong characters.
constexpr std::array r20FixedErrorData = {"FF138", "FF139", "FF140", "FF141", "FF142", "FF143",
                                          "FF144", "FF145", "FF146", "FF147", "FF148", "FF149"};

}  // namespace

void CharacterInfoUserModel::UnlockCharactorsWithCheck(bool mark, const std::vector<std::string>& ids) {
  // A known character is left alone, so a repeated unlock keeps the collected facts and doesn't
  // change `NewInfoToCheck`.
  for (const std::string& id : ids)
    if (!unlockedCharacters.Has(id)) unlockedCharacters.Add(id, {id, mark, {}});
}

void CharacterInfoUserModel::UnlockFunFactsWithCheck(bool mark, const std::vector<std::string>& ids) {
  for (const std::string& id : ids) {
    const auto fact = CharacterInfoConfig::Current().funfacts.Get(id);
    // A fact without a row in the table is skipped, since its character is unknown.
    if (!fact) continue;
    // Creates the record that `At` needs in the next step. It marks a character who was still
    // locked even if `mark` is false.
    UnlockCharactors({fact->characterId});
    unlockedCharacters.At(fact->characterId).UnlockFunFact(id, mark);
  }
}

void CharacterInfoUserModel::CharacterItemModel::UnlockFunFact(const std::string& funFactId,
                                                               bool checkedInfo) {
  if (std::ranges::find(unlockedFunFacts, funFactId) != unlockedFunFacts.end()) return;
  unlockedFunFacts.push_back(funFactId);
  // Only ever switches the mark on: a fact unlocked with `checkedInfo` false doesn't clear the
  // mark that an earlier fact has set.
  NewInfoToCheck |= checkedInfo;
}

void CharacterInfoUserModel::UnlockOfFinishedTasks() {
  for (const auto& [id, task] : TaskConfig::Current().items) {
    if (!userModel_->IsFinished(id)) continue;
    // Characters come before facts, so that those the task lists are entered without a mark. In
    // the reverse order, `UnlockFunFactsWithCheck` would enter the characters of its facts as
    // marked.
    UnlockCharactorsWithCheck(false, task->UnLockCharactors);
    UnlockFunFactsWithCheck(false, task->UnlockFunFacts);
  }
}

void CharacterInfoUserModel::UnlockOfEvents(bool mark) {
  // A list whose first id is empty counts as having no ids. Otherwise a character with an empty id
  // would be unlocked.
  const auto hasAny = [](const std::vector<std::string>& ids) { return !ids.empty() && !ids[0].empty(); };
  for (const auto& [id, event] : EventConfig::Current().Items) {
    if (!userModel_->IsActive(event->conditions)) continue;
    if (hasAny(event->unlockCharactors)) UnlockCharactorsWithCheck(mark, event->unlockCharactors);
    if (hasAny(event->unlockFacts)) UnlockFunFactsWithCheck(mark, event->unlockFacts);
  }
}

void CharacterInfoUserModel::CorrectFunFacts() {
  std::set<std::string> moved;
  for (auto& [id, character] : unlockedCharacters) {
    // A fact is removed only if it is in `r20FixedErrorData` and its row names another character.
    // For example, `FF138` stored under one character while its row names a second one is erased
    // and remembered in `moved`. Facts without a row stay.
    std::erase_if(character.unlockedFunFacts, [&, &owner = id](const std::string& fact) {
      const auto row = CharacterInfoConfig::Current().funfacts.Get(fact);
      const bool isWrong =
          row && row->characterId != owner && std::ranges::count(r20FixedErrorData, fact) > 0;
      if (isWrong) moved.insert(fact);
      return isWrong;
    });
  }
  const auto isMoved = [&moved](const std::string& fact) { return moved.contains(fact); };
  for (const auto& [id, task] : TaskConfig::Current().items) {
    // Runs again only those finished tasks that unlock at least one removed fact. Their other
    // unlocks are already present and are skipped, while the removed fact now goes to the
    // character named in its row.
    if (!userModel_->IsFinished(id) || std::ranges::none_of(task->UnlockFunFacts, isMoved)) continue;
    UnlockCharactorsWithCheck(false, task->UnLockCharactors);
    UnlockFunFactsWithCheck(false, task->UnlockFunFacts);
  }
}

CustomJSONObject CharacterInfoUserModel::SerializeToJson(UserDataSerializeType) {
  if (!userModel_->IsCurrUser()) return {};
  CustomJSONObject json = CustomJSONObject::CreateDict();
  for (const auto& [id, character] : unlockedCharacters) {
    CustomJSONObject record = CustomJSONObject::CreateDict();
    record.Set("UFF", character.unlockedFunFacts);
    // Despite the key, true means that something new is still waiting to be looked at.
    record.Set("infoChecked", character.NewInfoToCheck);
    json.Set(id, record);
  }
  return json;
}

void CharacterInfoUserModel::DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type) {
  if (!userModel_->IsCurrUser() || !json) return;
  // With other types, the records in the document replace those with the same id, and the
  // remaining characters are kept.
  if (type == UserDataDeserializeType::ServerOverride) Reset();
  std::set<std::string> repairs;
  for (const auto& [id, record] : json.Entries()) {
    if (id == UPDATE_JSON_TAG || id == UPDATE_EVENT_JSON_TAG || id == UPDATE_JSON_CORRECT_DATA) {
      // Repairs wait until the loop has ended. If one ran here, a record read later could
      // overwrite what it had just unlocked.
      repairs.insert(id);
      continue;
    }
    // Skip the damaged record of a character, but read the other characters.
    if (!record.isDict()) continue;
    CharacterItemModel character{id, record.GetBool("infoChecked"), {}};
    for (const CustomJSONObject& fact : record["UFF"]) character.unlockedFunFacts.push_back(fact.s());
    unlockedCharacters.Set(id, std::move(character));
  }
  if (repairs.contains(UPDATE_JSON_TAG)) UnlockOfFinishedTasks();
  if (repairs.contains(UPDATE_EVENT_JSON_TAG)) UnlockOfEvents(true);
  if (repairs.contains(UPDATE_JSON_CORRECT_DATA)) CorrectFunFacts();
}

}  // namespace tansy
