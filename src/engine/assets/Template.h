#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Json.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Templates and scenes: texts that become branches of objects. A template is built
/// once, as a branch that never joins the scene, and its instances are copies of it.
/// content/README.md tells the format.
class Template {
 public:
  /// The branch behind a key: of a template, an item or, laid out plainly, a component.
  /// Made when it is first asked for; none when the key names nothing of these.
  static Ref<SceneObject> Find(std::string_view key);
  /// The same without components.
  static Ref<SceneObject> FindFile(std::string_view key);
  /// The component that can stand without a template: a registered one with a list of fields.
  static const ComponentType* TypeNamed(std::string_view key);
  /// Adds the objects of a scene to the present one. False when there is none.
  static bool BuildScene(const std::string& key);

  /// Every mistake gives a warning that names file, object and field with the value
  /// found, and costs that field only.
  static Ref<SceneObject> Build(const std::string& name, const Json& json, const std::string& file);

  /// What a field refers to: Ref<Button>, or a list of them.
  struct Target {
    std::string type;
    bool isList = false;
  };
  /// None for a field that holds a value.
  static std::optional<Target> TargetOf(const Member& field);
};

}  // namespace tansy
