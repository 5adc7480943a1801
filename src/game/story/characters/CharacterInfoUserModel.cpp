#include "game/story/characters/CharacterInfoUserModel.h"

#include <algorithm>

#include "game/story/characters/CharacterInfoConfig.h"
#include "game/story/events/EventConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {

DATA_MODEL(CharacterInfoUserModel)

void CharacterInfoUserModel::UnlockCharactorsWithCheck(bool mark, const std::vector<std::string>& ids) {
  for (const std::string& id : ids)
    if (!unlockedCharacters.Has(id)) unlockedCharacters.Add(id, {id, mark, {}});
}

void CharacterInfoUserModel::UnlockFunFactsWithCheck(bool mark, const std::vector<std::string>& ids) {
  for (const std::string& id : ids) {
    const auto fact = CharacterInfoConfig::Current().funfacts.Get(id);
    if (!fact) continue;
    UnlockCharactors({fact->characterId});
    unlockedCharacters.At(fact->characterId).UnlockFunFact(id, mark);
  }
}

void CharacterInfoUserModel::CharacterItemModel::UnlockFunFact(const std::string& funFactId,
                                                               bool checkedInfo) {
  if (std::ranges::find(unlockedFunFacts, funFactId) != unlockedFunFacts.end()) return;
  unlockedFunFacts.push_back(funFactId);
  NewInfoToCheck |= checkedInfo;
}

void CharacterInfoUserModel::UnlockOfFinishedTasks() {
  for (const auto& [id, task] : TaskConfig::Current().items) {
    if (!userModel_->IsFinished(id)) continue;
    UnlockCharactorsWithCheck(false, task->UnLockCharactors);
    UnlockFunFactsWithCheck(false, task->UnlockFunFacts);
  }
  for (const auto& [id, event] : EventConfig::Current().Items) {
    if (!userModel_->IsActive(event->conditions)) continue;
    UnlockCharactorsWithCheck(false, event->unlockCharactors);
    UnlockFunFactsWithCheck(false, event->unlockFacts);
  }
}

CustomJSONObject CharacterInfoUserModel::SerializeToJson(UserDataSerializeType) {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  for (const auto& [id, character] : unlockedCharacters) {
    CustomJSONObject record = CustomJSONObject::CreateDict();
    record.Set("UFF", character.unlockedFunFacts);
    record.Set("infoChecked", character.NewInfoToCheck);
    json.Set(id, record);
  }
  return json;
}

void CharacterInfoUserModel::DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type) {
  if (type == UserDataDeserializeType::ServerOverride) Reset();
  for (const auto& [id, record] : json.Entries()) {
    CharacterItemModel character{id, record.GetBool("infoChecked"), {}};
    for (const CustomJSONObject& fact : record["UFF"]) character.unlockedFunFacts.push_back(fact.s());
    unlockedCharacters.Set(id, std::move(character));
  }
}

}  // namespace tansy
