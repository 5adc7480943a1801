#include <algorithm>

#include "base/Log.h"
#include "base/Utf.h"
#include "engine/assets/Placement.h"
#include "engine/assets/Template.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/ReferenceFields.h"

namespace tansy {

namespace {

/// Calls `ask` for the object `scope` and its descendants, level by level. Returns the first object that a
/// call returns; null if none does.
template <class Ask>
Ref<SceneObject> FindNearest(const SceneObject& scope, const Ask& ask) {
  std::vector<const SceneObject*> waiting{&scope};
  for (size_t i = 0; i < waiting.size(); ++i) {
    if (const Ref<SceneObject> found = ask(*waiting[i])) return found;
    for (const Node* child : waiting[i]->GetNode().ChildList()) waiting.push_back(&child->Object());
  }
  return {};
}

/// Finds the object that a reference field names in its template. Searches the descendants of the field's own
/// object first, then the whole template. If no object has this name, returns the template with this key:
/// some components have a field for a template, and create copies of it.
class Binder : public ObjectBinder {
 public:
  Binder(SceneObject& own, SceneObject& root) : own_(own), root_(root) {}

  Ref<SceneObject> Find(const std::string& name) override {
    if (name == ".") return own_;
    if (name.starts_with('/')) return FindBelow(root_, name.substr(1));
    for (const SceneObject* scope : {&own_, &root_})
      if (const Ref<SceneObject> found =
              FindNearest(*scope, [&](const SceneObject& object) { return FindBelow(object, name); }))
        return found;
    return name == root_.Name() ? Ref<SceneObject>(root_) : Template::FindFile(name);
  }

 private:
  static Ref<SceneObject> FindBelow(const SceneObject& object, const std::string& path) {
    const Ref<Node> node = object.GetNode().FindChild(path);
    return node ? Ref<SceneObject>(node->Object()) : Ref<SceneObject>();
  }

  SceneObject& own_;
  SceneObject& root_;
};

class Builder {
 public:
  explicit Builder(const std::string& file) : file_(file) {}

  Ref<SceneObject> Make(const std::string& name, const Json& json) {
    root_ = Lifecycle::BuildPrototype(name);
    Fill(*root_, json);
    // Fields may refer to any object of the template, so they are bound after all objects exist.
    for (const Binding& binding : bindings_)
      Lifecycle::CallGuarded(*binding.component, "the template's fields",
                             [&] { Bind(*binding.component, binding.fields); });
    VisitBranch(*root_, Search::All, [](const SceneObject& object) {
      for (const Ref<Component>& component : object.All())
        if (component)
          Lifecycle::CallGuarded(*component, "OnEditorValidate",
                                 [&component] { component->OnEditorValidate(); });
      return true;
    });
    return root_;
  }

 private:
  struct Binding {
    Ref<Component> component;
    const Json& fields;
  };

  void Warn(const SceneObject& object, const std::string& field, const std::string& problem) const {
    Log::Warning("[Template] " + file_ + ", " + object.Path() + ", " + field + ": " + problem);
  }

  void Fill(SceneObject& object, const Json& json) {
    if (!json.IsObject())
      return Warn(object, "the object", "\"" + json.ToText() + "\" is no description of one");
    // Apply the base template first, even if "template" is not the first entry of the description: all other
    // entries change the objects that the base template creates.
    if (const Json* base = json.Find("template")) UseTemplate(object, base->ToText());
    Placement::Apply(object, json, [&](const std::string& word, const std::string& problem) {
      Warn(object, word, problem);
    });
    for (const JsonMember& member : json.Members()) {
      if (member.name == "template" || Placement::IsWord(member.name)) continue;
      try {
        Use(object, member);
      } catch (const JsonError& error) {
        Warn(object, member.name, error.Message());
      }
    }
  }

  void Use(SceneObject& object, const JsonMember& member) {
    if (member.name == "tag")
      object.SetTag(member.value.ToText());
    else if (member.name == "layer")
      object.SetLayer(member.value.ToText());
    else if (member.name == "active")
      object.SetActive(member.value.ToBool());
    else if (member.name == "children")
      FillChildren(object, member.value);
    else if (const ComponentType* type = ComponentType::Find(member.name); type && type->make)
      UseComponent(object, *type, member.value);
    else
      throw JsonError("there is no such component");
  }

  void FillChildren(SceneObject& object, const Json& children) {
    // The objects that a template has already created below `object`. If a new child has the name of one of
    // them, `AddChild` logs a warning, since the description was probably meant to change that object.
    const std::vector<Ref<Node>> inherited = object.AllInChildren<Node>(Search::All);
    for (const JsonMember& child : children.Members()) {
      if (const Ref<Node> present = object.GetNode().FindChild(child.name))
        Fill(present->Object(), child.value);
      else if (child.name.find('/') != std::string::npos)
        Warn(object, child.name, "there is no such object in the template");
      else
        AddChild(object, child, inherited);
    }
  }

  void AddChild(SceneObject& parent, const JsonMember& child, const std::vector<Ref<Node>>& inherited) {
    for (const Ref<Node>& other : inherited)
      if (other->Name() == child.name && other != &parent.GetNode())
        Warn(parent, child.name,
             "another one is added beside that of the template, which is \"" +
                 other->Object().Path().substr(parent.Path().size() + 1) + "\"");
    SceneObject& object = *Lifecycle::Build(child.name, parent.GetNode());
    // If the description does not say where the object lies, it lies in the middle of its parent, whatever
    // the pivot of the parent is.
    if (const Ref<Rect> rect = object.GetRect()) rect->SetAnchoredPos({0, 0});
    Fill(object, child.value);
  }

  void UseTemplate(SceneObject& object, const std::string& key) {
    const Ref<SceneObject> base = Template::FindFile(key);
    if (!base)
      Warn(object, "template", "\"" + key + "\" is no template, or one that contains this object");
    else if (!object.ComponentList().empty() || object.GetNode().ChildCount())
      Warn(object, "template", "the object has a template already");
    else
      base->CopyInto(object);
  }

  /// Sets fields of the object's component of this type. Adds the component if the object has none. If
  /// `value` is a list of records, adds a component for each record.
  void UseComponent(SceneObject& object, const ComponentType& type, const Json& value) {
    const bool isSeveral = value.IsList() && value.Count() > 0 && value[0].IsObject();
    if (isSeveral) {
      for (const Json& fields : value.Elements()) bindings_.push_back({object.Add(type), fields});
      return;
    }
    Ref<Component> component;
    for (const auto& present : object.ComponentList())
      if (&present->Type() == &type && !component) component = *present;
    bindings_.push_back({component ? component : object.Add(type), value});
  }

  void Bind(Component& component, const Json& described) {
    const ComponentType& type = component.Type();
    Json fields = described.IsNull() ? Json(Json::Object()) : described;
    if (!fields.IsObject() && FieldsOf(type).empty())
      return Warn(component.Object(), std::string(type.name), "it has no field for " + described.Quoted());
    if (!fields.IsObject()) fields = Json::Object{{MainField(type), described}};
    const Json enabled = fields["enabled"];
    fields.Remove("enabled");
    AddOwnNames(component, fields);

    Binder binder(component.Object(), *root_);
    ReadContext context;
    context.binder = &binder;
    context.tellsUnknown = true;
    context.report = [&](const std::string& field, const std::string& problem) {
      Warn(component.Object(), FieldName(type, field), problem);
    };
    ReadMembers(type.record(component), FieldsOf(type), fields, context);
    if (!enabled.IsNull()) {
      try {
        component.SetEnabled(enabled.ToBool());
      } catch (const JsonError& error) {
        Warn(component.Object(), FieldName(type, "enabled"), error.Message());
      }
    }
  }

  static std::string FieldName(const ComponentType& type, const std::string& field) {
    return std::string(type.name) + "." + field;
  }
  /// Returns the fields that a template can set. Empty if the type declares none; "enabled" can always be
  /// set.
  static const MemberList& FieldsOf(const ComponentType& type) {
    static const MemberList none;
    return type.members ? type.members() : none;
  }
  static bool HasField(const ComponentType& type, const std::string& name) {
    return std::any_of(FieldsOf(type).begin(), FieldsOf(type).end(),
                       [&](const Member& one) { return EqualsIgnoringCase(one.name, name); });
  }

  /// Returns the field that gets a value without a field name, such as "Buy" in `"Text": "Buy"`.
  static std::string MainField(const ComponentType& type) {
    for (const char* main : {"text", "sprite", "texture", "clip", "data"})
      if (HasField(type, main)) return main;
    return FieldsOf(type).empty() ? "" : FieldsOf(type).front().name;
  }

  /// Adds the reference fields that the description leaves out. A single reference gets the nearest
  /// descendant with the name of the field, a list gets all children of that descendant.
  void AddOwnNames(Component& component, Json& fields) const {
    for (const Member& member : FieldsOf(component.Type())) {
      const std::optional<Template::Target> target = Template::TargetOf(member);
      if (!target || fields.FindIgnoringCase(member.name) ||
          !member.type->isEmpty(member.Of(component.Type().record(component))))
        continue;
      const Ref<SceneObject> named = FindNamed(component.Object(), member.name);
      if (!named) continue;
      const std::string path = named->Path().substr(root_->Name().size());
      if (!target->isList) {
        fields.Set(member.name, path);
        continue;
      }
      Json& list = fields.Set(member.name, Json::List());
      for (const Node* child : named->GetNode().ChildList()) list.Append(path + "/" + child->Object().Name());
    }
  }

  /// Removes leading underscores, so that the field "_mainGroup" finds the object "MainGroup".
  static std::string_view Bare(std::string_view name) {
    while (name.starts_with('_')) name.remove_prefix(1);
    return name;
  }
  static Ref<SceneObject> FindNamed(const SceneObject& scope, std::string_view field) {
    return FindNearest(scope, [field](const SceneObject& object) {
      for (const Node* child : object.GetNode().ChildList())
        if (EqualsIgnoringCase(Bare(child->Object().Name()), Bare(field)))
          return Ref<SceneObject>(child->Object());
      return Ref<SceneObject>();
    });
  }

  const std::string& file_;
  Ref<SceneObject> root_;
  std::vector<Binding> bindings_;
};

}  // namespace

Ref<SceneObject> Template::Build(const std::string& name, const Json& json, const std::string& file) {
  return Builder(file).Make(name, json);
}

}  // namespace tansy
