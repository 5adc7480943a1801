#pragma once

#include <string>

#include "base/Ref.h"
#include "game/story/user/ReflectionUtils.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class UserModel;

enum class DataModelPriority { High, Middle, Low };
enum class UserDataSerializeType { Local, ServerFull };
enum class UserDataDeserializeType { Local, ServerOverride };

/// A part of the player's data that lives beside the user model, for one run.
class IDataModel {
 public:
  virtual ~IDataModel() = default;
  /// The name of its member in a document of the whole.
  virtual std::string GetMainKey() const = 0;
  /// Those of a higher priority come first.
  virtual DataModelPriority GetPriority() const = 0;
  virtual void SetUserModel(Ref<UserModel> user) = 0;
  virtual CustomJSONObject SerializeToJson(UserDataSerializeType type) = 0;
  virtual void DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type) = 0;
  virtual void Reset() = 0;
  virtual void ChangeUID() = 0;
};

/// Stands in the source file of each kind.
#define DATA_MODEL(Kind)                                                            \
  [[maybe_unused]] static const bool Registered##Kind = [] {                        \
    ReflectionType::InterfaceTypes<IDataModel>().push_back(std::make_shared<Kind>); \
    return true;                                                                    \
  }();

}  // namespace tansy
