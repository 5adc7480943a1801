#include "base/Ref.h"

#include <vector>

#include "base/Errors.h"
#include "base/TypeName.h"

namespace tansy {

namespace {

/// The data by which references find out whether their target still exists. Each living object has a slot,
/// and its slot has a generation number, which changes when the object is destroyed. Slot 0 is reserved for
/// references without a target.
struct Slots {
  /// The current generation of each slot.
  std::vector<uint32_t> generations{0};
  /// The slots that can be reused.
  std::vector<uint32_t> free;
};

/// Returns the slots. They are never freed: a `Ref` can outlive the game session that created it, and still
/// looks up its slot.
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

void Referable::InvalidateReferences() {
  Slots& slots = AllSlots();
  if (slots.generations[slot_] != generation_) return;
  // If the generation counter of a slot has overflowed to 0, the slot is never used again: old references
  // could otherwise find a new object.
  if (++slots.generations[slot_] != 0) slots.free.push_back(slot_);
}

std::string (*FieldAt)(const void* address) = nullptr;

void ThrowMissingObject(const char* typeName, const void* reference) {
  const std::string field = FieldAt ? FieldAt(reference) : "";
  throw MissingObjectError("A reference to " + ReadableTypeName(typeName) +
                           " names nothing, or something destroyed" + (field.empty() ? "." : ": " + field));
}

}  // namespace tansy
