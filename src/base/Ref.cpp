#include "base/Ref.h"

#include <vector>

#include "base/Errors.h"
#include "base/TypeName.h"

namespace tansy {

namespace {

/// Generation 0 belongs to references without a target, so slots start at 1.
struct Slots {
  std::vector<uint32_t> generations{0};
  std::vector<uint32_t> free;
};

/// Lives until the process ends: references of an ended run still ask it.
Slots& AllSlots() {
  static Slots* slots = new Slots();
  return *slots;
}

}  // namespace

uint32_t* Referable::Generations = AllSlots().generations.data();

Referable::Referable() {
  Slots& slots = AllSlots();
  if (slots.free.empty()) {
    slot_ = static_cast<uint32_t>(slots.generations.size());
    slots.generations.push_back(1);
    Generations = slots.generations.data();
  } else {
    slot_ = slots.free.back();
    slots.free.pop_back();
  }
  generation_ = slots.generations[slot_];
}

void Referable::Retire() {
  Slots& slots = AllSlots();
  if (slots.generations[slot_] != generation_) return;
  // A slot whose generations are used up is given away no more.
  if (++slots.generations[slot_] != 0) slots.free.push_back(slot_);
}

std::string (*FieldAt)(const void* address) = nullptr;

void ThrowMissingObject(const char* typeName, const void* reference) {
  const std::string field = FieldAt ? FieldAt(reference) : "";
  throw MissingObjectError("A reference to " + ReadableTypeName(typeName) +
                           " names nothing, or something destroyed" + (field.empty() ? "." : ": " + field));
}

}  // namespace tansy
