#include "game/story/user/UserModel.h"

#include "base/Utf.h"

namespace tansy {

namespace {

/// Returns the enum member of this name, or the first member if there is none.
template <NamedEnum E>
E MemberNamed(std::string_view name) {
  E member{};
  TryParseEnum(name, member);
  return member;
}

}  // namespace

void UserModel::GetTypeBySystemId(std::string_view systemId, SysteItemType& type,
                                  SystemItemSubtype& subType) {
  const std::vector<std::string> parts = Split(systemId, "-");
  type = MemberNamed<SysteItemType>(parts[0]);
  subType = GetSystemItemSubtype(type, parts.size() > 1 ? parts[1] : "");
}

SystemItemSubtype UserModel::GetSystemItemSubtype(SysteItemType type, std::string_view value) {
  if (type == SysteItemType::Skin) return std::string(value);
  if (type == SysteItemType::Prop) return MemberNamed<PropsType>(value);
  if (type == SysteItemType::StartProp) return MemberNamed<StartPropType>(value);
  return 0;
}

}  // namespace tansy
