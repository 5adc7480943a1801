#pragma once

#include "base/Members.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Finds the objects that the fields of a template refer to by name. Exists only while these fields are being
/// set.
class ObjectBinder : public ReferenceBinder {
 public:
  virtual Ref<SceneObject> Find(const std::string& name) = 0;
};

/// Reads a field that refers to an object or a component, given as the object's path in the template. Such
/// fields are never saved: `Write` returns null.
template <class T>
struct ValueTraits<Ref<T>> {
  static void Read(Ref<T>& reference, const Json& json, ReadContext& context) {
    reference = nullptr;
    if (json.IsNull() || !context.binder) return;
    const Ref<SceneObject> object = static_cast<ObjectBinder*>(context.binder)->Find(json.ToText());
    if constexpr (std::is_same_v<T, SceneObject>)
      reference = object;
    else if (object)
      reference = object->Get<T>();
    if (!reference) throw JsonError("\"" + json.ToText() + "\" names no " + std::string(TypeName<T>()));
  }
  static Json Write(const Ref<T>&) { return {}; }
  static void VisitReferences(Ref<T>& reference, ReferenceVisitor& visitor) {
    if (!reference) return;
    if (Referable* other = visitor.Replace(*reference)) reference = static_cast<T*>(other);
  }
  static bool IsEmpty(const Ref<T>& reference) { return !reference; }
};

}  // namespace tansy
