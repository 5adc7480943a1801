#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/story/user/IDataModel.h"

namespace tansy {

/// The characters that the player has met, and the facts that were unlocked about them. The user model owns
/// this object and resets it. No panel of this game shows it.
class CharacterInfoUserModel : public IDataModel {
 public:
  // Keys of a document that request a repair. Every other key is the id of a character.
  /// Requests to unlock what finished tasks should have unlocked.
  static constexpr const char* UPDATE_JSON_TAG = "updateJson";
  /// Requests to unlock what events should have unlocked.
  static constexpr const char* UPDATE_EVENT_JSON_TAG = "update_event_json_tag";
  /// Requests to move facts that were assigned to the wrong characters.
  static constexpr const char* UPDATE_JSON_CORRECT_DATA = "update_event_correct_tag";

  struct CharacterItemModel {
    std::string charactorId;
    /// Whether something new was unlocked that the player hasn't looked at.
    bool NewInfoToCheck = false;
    /// Ids of the facts, in the order in which they were unlocked.
    std::vector<std::string> unlockedFunFacts;

    /// Unlocks a fact, unless it already is. If `checkedInfo` is true, a new fact sets `NewInfoToCheck`.
    void UnlockFunFact(const std::string& funFactId, bool checkedInfo);
  };
  OrderedMap<std::string, CharacterItemModel> unlockedCharacters;

  void UnlockCharactors(const std::vector<std::string>& ids) { UnlockCharactorsWithCheck(true, ids); }
  void UnlockFunFacts(const std::vector<std::string>& ids) { UnlockFunFactsWithCheck(true, ids); }
  /// Unlocks characters. `mark` is the value of `NewInfoToCheck` for the new ones.
  void UnlockCharactorsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// Unlocks facts, and the characters that they are about. If `mark` is true, new facts set `NewInfoToCheck`
  /// of their characters. New characters always have it set.
  void UnlockFunFactsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// Unlocks the characters and facts of all finished tasks.
  void UnlockOfFinishedTasks();
  /// Unlocks the characters and facts of all events whose conditions are met.
  void UnlockOfEvents(bool mark);
  /// Returns the state of a character, or nullptr if the player hasn't met them. Unused by this game.
  const CharacterItemModel* GetCharacterById(const std::string& id) const {
    return unlockedCharacters.Find(id);
  }

  std::string GetMainKey() const override { return "characterInfos"; }
  DataModelPriority GetPriority() const override { return DataModelPriority::Low; }
  void SetUserModel(Ref<UserModel> user) override { userModel_ = user; }
  CustomJSONObject SerializeToJson(UserDataSerializeType type) override;
  void DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type) override;
  void Reset() override { unlockedCharacters.Clear(); }
  void ChangeUID() override {}

 private:
  /// Removes facts from the wrong characters and unlocks them again for the right ones.
  void CorrectFunFacts();

  Ref<UserModel> userModel_;
};

}  // namespace tansy
