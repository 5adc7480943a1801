#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/story/user/IDataModel.h"

namespace tansy {

/// The characters that the player has met, and the facts that were unlocked about them. A part of the user
/// model, which resets it together with itself. No panel of this game shows it.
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
    /// In the order in which they were unlocked.
    std::vector<std::string> unlockedFunFacts;

    /// Does nothing if the fact is already unlocked. If `checkedInfo` is true, the character is marked as
    /// having news.
    void UnlockFunFact(const std::string& funFactId, bool checkedInfo);
  };
  OrderedMap<std::string, CharacterItemModel> unlockedCharacters;

  void UnlockCharactors(const std::vector<std::string>& ids) { UnlockCharactorsWithCheck(true, ids); }
  void UnlockFunFacts(const std::vector<std::string>& ids) { UnlockFunFactsWithCheck(true, ids); }
  // If `mark` is true, characters with something new are marked as having news.
  void UnlockCharactorsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// Unlocks facts, and the characters that they are about. New characters are marked as having news even if
  /// `mark` is false.
  void UnlockFunFactsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// Unlocks everything that belongs to the finished tasks.
  void UnlockOfFinishedTasks();
  /// Unlocks everything that belongs to the events whose conditions are met.
  void UnlockOfEvents(bool mark);
  /// Returns nullptr if the player hasn't met the character. Unused by this game.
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
