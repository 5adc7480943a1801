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

/// A part of the player's data that is kept in an object of its own. The user model creates one object of
/// each registered type. This game doesn't save these parts.
class IDataModel {
 public:
  virtual ~IDataModel() = default;
  /// Returns the key of this part in a document that contains all parts.
  virtual std::string GetMainKey() const = 0;
  /// Parts with a higher priority are reset, read and written first.
  virtual DataModelPriority GetPriority() const = 0;
  virtual void SetUserModel(Ref<UserModel> user) = 0;
  virtual CustomJSONObject SerializeToJson(UserDataSerializeType type) = 0;
  virtual void DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type) = 0;
  virtual void Reset() = 0;
  virtual void ChangeUID() = 0;
};

/// Registers a data model. Use this in the source file of the type.
#define DATA_MODEL(Kind)                                                            \
  [[maybe_unused]] static const bool Registered##Kind = [] {                        \
    ReflectionType::InterfaceTypes<IDataModel>().push_back(std::make_shared<Kind>); \
    return true;                                                                    \
  }();

}  // namespace tansy
