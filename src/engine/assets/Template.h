#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Json.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Templates and scenes: JSON texts that describe objects with their children. Each template is built once,
/// as a prototype that never joins the scene. Instances are copies of the prototype. See content/README.md
/// for the format.
class Template {
 public:
  /// Returns the prototype of a template, an item or a component type. If a component type has no template,
  /// `PlainLayout` creates the prototype from its fields. Returns null for an unknown key.
  static Ref<SceneObject> Find(std::string_view key);
  /// Like Find, but only for templates and items.
  static Ref<SceneObject> FindFile(std::string_view key);
  /// Returns the component type with this name. Returns nullptr if there is none, or if `PlainLayout` can't
  /// create an object for it, because it is abstract or has no list of fields.
  static const ComponentType* TypeNamed(std::string_view key);
  /// Builds the objects of the scene with this key, and adds them to the running scene. If the key names a
  /// template or a component instead, adds an instance of it on a new canvas. Returns false for an unknown
  /// key.
  static bool BuildScene(const std::string& key);

  /// Builds a prototype from its description. Each mistake logs a warning with file, object, field
  /// and value, and skips only that field.
  static Ref<SceneObject> Build(const std::string& name, const Json& json, const std::string& file);

  /// The type that a field refers to: "Button" for a Ref<Button> or a list of them.
  struct Target {
    std::string type;
    bool isList = false;
  };
  /// Returns what the field refers to; nullopt if it holds a value instead of references.
  static std::optional<Target> TargetOf(const Member& field);
};

}  // namespace tansy
