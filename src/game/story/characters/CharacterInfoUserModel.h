#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/story/user/IDataModel.h"

namespace tansy {

/// The characters that the player has met, and what is known of them. A part of the user
/// model, which empties it with itself.
class CharacterInfoUserModel : public IDataModel {
 public:
  // Members of a document that ask for a repair, and are no characters.
  /// What came with finished tasks is missing.
  static constexpr const char* UPDATE_JSON_TAG = "updateJson";
  /// What came with events is missing.
  static constexpr const char* UPDATE_EVENT_JSON_TAG = "update_event_json_tag";
  /// Some facts were given to the wrong characters.
  static constexpr const char* UPDATE_JSON_CORRECT_DATA = "update_event_correct_tag";

  struct CharacterItemModel {
    std::string charactorId;
    /// The player has not looked at it since something came.
    bool NewInfoToCheck = false;
    /// In the order in which they came.
    std::vector<std::string> unlockedFunFacts;

    /// Each counts once. With `checkedInfo` the player has something new to look at.
    void UnlockFunFact(const std::string& funFactId, bool checkedInfo);
  };
  OrderedMap<std::string, CharacterItemModel> unlockedCharacters;

  void UnlockCharactors(const std::vector<std::string>& ids) { UnlockCharactorsWithCheck(true, ids); }
  void UnlockFunFacts(const std::vector<std::string>& ids) { UnlockFunFactsWithCheck(true, ids); }
  // With `mark` the player has something new to look at.
  void UnlockCharactorsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// And whose they are.
  void UnlockFunFactsWithCheck(bool mark, const std::vector<std::string>& ids);
  /// What came with the tasks that earlier runs finished.
  void UnlockOfFinishedTasks();
  /// What came with the events that followed.
  void UnlockOfEvents(bool mark);
  /// Null for one whom the player doesn't know.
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
  /// Takes the facts from whom they don't belong to, and gives them as their tasks did.
  void CorrectFunFacts();

  Ref<UserModel> userModel_;
};

}  // namespace tansy
