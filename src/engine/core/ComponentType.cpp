#include "engine/core/ComponentType.h"

#include <memory>
#include <unordered_map>

namespace tansy {

namespace {

struct Registry {
  std::vector<ComponentType*> all;
  std::unordered_map<std::string_view, ComponentType*> byName;
};

/// Types register while the program starts, before any other static is sure to exist.
Registry& Types() {
  static Registry* registry = new Registry();
  return *registry;
}

}  // namespace

ComponentType& ComponentType::Register(const std::type_info& made, size_t size, uint32_t callbacks,
                                       const MemberList& (*members)(), Component* (*make)(),
                                       void* (*record)(Component& component)) {
  Registry& registry = Types();
  auto* const type = new ComponentType();
  type->fullName = ReadableTypeName(made.name());
  type->callbacks = callbacks;
  type->members = members;
  type->make = make;
  type->record = record;
  type->size = size;
  type->name = ShortTypeName(type->fullName);
  type->index = static_cast<uint32_t>(registry.all.size());
  registry.all.push_back(type);
  // Two types may share a last name: it then means the one whose whole name it is.
  registry.byName[type->fullName] = type;
  registry.byName.emplace(type->name, type);
  return *type;
}

const ComponentType* ComponentType::Find(std::string_view name) {
  const auto found = Types().byName.find(name);
  return found == Types().byName.end() ? nullptr : found->second;
}

const std::vector<ComponentType*>& ComponentType::All() { return Types().all; }

}  // namespace tansy
