#include "engine/core/ComponentType.h"

#include <memory>
#include <unordered_map>

namespace tansy {

namespace {

struct Registry {
  std::vector<ComponentType*> all;
  std::unordered_map<std::string_view, ComponentType*> byName;
};

/// The registered component types. Created on first use, because types register during static initialization,
/// when other statics may not exist yet.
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
  // Register the type under its full and its short name. If several types share a short name, `Find` returns
  // the type without a namespace, or else the type that was registered first.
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
