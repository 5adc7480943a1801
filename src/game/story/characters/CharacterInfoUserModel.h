#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/story/user/IDataModel.h"

namespace tansy {

/// The characters that the player has met, and the facts that were unlocked about them. Owned by the
/// `UserModel`. The game updates this data, but no panel shows it.
class CharacterInfoUserModel : public IDataModel {
 public:
  // Special keys in the saved document. Each requests a repair of the data when the document is read. Every
  // other key is the id of a character.
  /// If the document has this key, everything that the finished tasks unlock is unlocked again.
  static constexpr const char* UPDATE_JSON_TAG = "updateJson";
  /// If the document has this key, everything that past story events unlock is unlocked again.
  static constexpr const char* UPDATE_EVENT_JSON_TAG = "update_event_json_tag";
  /// If the document has this key, facts that an earlier version assigned to the wrong characters are moved
  /// to the right characters.
  static constexpr const char* UPDATE_JSON_CORRECT_DATA = "update_event_correct_tag";

  struct CharacterItemModel {
    std::string charactorId;
    /// Whether the player hasn't looked at the character since the character or a fact about them was
    /// unlocked.
    bool NewInfoToCheck = false;
    /// Ids of the facts, in the order in which they were unlocked.
    std::vector<std::string> unlockedFunFacts;

    /// Unlocks a fact, unless it is already unlocked. If `checkedInfo` is true, a new fact sets
    /// `NewInfoToCheck`.
    void UnlockFunFact(const std::string& funFactId, bool checkedInfo);
  };
  OrderedMap<std::string, CharacterItemModel> unlockedCharacters;

  void UnlockCharactors(const std::vector<std::string>& ids) { UnlockCharactorsWithCheck(true, ids); }
  void UnlockFunFacts(const std::vector<std::string>& ids) { UnlockFunFactsWithCheck(true, ids); }
  /// Unlocks characters. `mark` is the value of `NewInfoToCheck` for characters that were still locked.
  void UnlockCharactorsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// Unlocks facts, and the characters that they are about. Sets `NewInfoToCheck` of each character who was
  /// still locked. If `mark` is true, also sets `NewInfoToCheck` of unlocked characters who get a new fact.
  void UnlockFunFactsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// Unlocks the characters and facts of all finished tasks.
  void UnlockOfFinishedTasks();
  /// Unlocks the characters and facts of all story events whose conditions are met. If `mark` is true, sets
  /// `NewInfoToCheck` of each character who is newly unlocked or gets a new fact.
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
