#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/shell/user/IDataModel.h"

namespace tansy {

/// The characters that the player has met, and what is known of them. A part of the user
/// model, which empties it with itself.
class CharacterInfoUserModel : public IDataModel {
 public:
  struct CharacterItemModel {
    std::string charactorId;
    /// The player has not looked at it since something came.
    bool newInfoToCheck = false;
    /// In the order in which they came.
    std::vector<std::string> unlockedFunFacts;
  };
  OrderedMap<std::string, CharacterItemModel> unlockedCharacters;

  void UnlockCharactors(const std::vector<std::string>& ids);
  /// And whose they are.
  void UnlockFunFacts(const std::vector<std::string>& ids);

  std::string GetMainKey() const override { return "characterInfos"; }
  DataModelPriority GetPriority() const override { return DataModelPriority::Low; }
  void SetUserModel(Ref<UserModel> user) override { userModel_ = user; }
  CustomJSONObject SerializeToJson(UserDataSerializeType type) override;
  void DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type) override;
  void Reset() override { unlockedCharacters.Clear(); }
  void ChangeUID() override {}

 private:
  Ref<UserModel> userModel_;
};

}  // namespace tansy
