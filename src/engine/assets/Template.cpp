#include "engine/assets/Template.h"

#include "base/RunState.h"
#include "engine/assets/Catalogue.h"
#include "engine/assets/ContentJson.h"
#include "engine/assets/PlainLayout.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"
#include "engine/ui/Canvas.h"

namespace tansy {

namespace {

constexpr std::string_view TemplateEndings = ".prefab .item";
/// The template for items whose description is only the key of a sprite.
constexpr const char* ItemTemplate = "ItemPicture";

/// The prototypes that were built, by the full key of their template. If a component type has no template,
/// its full name is the key. The value is null while the prototype is being built, so that it can't contain
/// itself.
RunState<std::unordered_map<std::string, Ref<SceneObject>>> Built;

Ref<SceneObject> BuildEntry(const Catalogue::Entry& entry) {
  const std::string name(entry.Name());
  if (entry.line.IsNull()) return Template::Build(name, ReadContent(entry.file), entry.file);
  if (entry.line.IsObject()) return Template::Build(name, entry.line, entry.file);
  return Template::Build(name, Json::Object{{"template", ItemTemplate}, {"Image", entry.line}}, entry.file);
}

template <class Make>
Ref<SceneObject> FindOrBuild(const std::string& name, const Make& make) {
  const auto [known, isNew] = Built->try_emplace(name);
  return isNew ? (*Built)[name] = make() : known->second;
}

}  // namespace

const ComponentType* Template::TypeNamed(std::string_view key) {
  if (key.ends_with(".prefab")) key.remove_suffix(7);
  const ComponentType* const type = ComponentType::Find(key);
  return type && type->make && type->members ? type : nullptr;
}

Ref<SceneObject> Template::FindFile(std::string_view key) {
  const Catalogue::Entry* const entry = key.empty() ? nullptr : Catalogue::OfRun().Find(key, TemplateEndings);
  return entry ? FindOrBuild(entry->key, [entry] { return BuildEntry(*entry); }) : Ref<SceneObject>();
}

Ref<SceneObject> Template::Find(std::string_view key) {
  if (const Ref<SceneObject> found = FindFile(key)) return found;
  const ComponentType* const type = TypeNamed(key);
  return type ? FindOrBuild(type->fullName, [type] { return PlainLayout::Build(*type); })
              : Ref<SceneObject>();
}

bool Template::BuildScene(const std::string& key) {
  const Catalogue::Entry* const entry = Catalogue::OfRun().Find(key, ".scene");
  if (!entry) {
    const Ref<SceneObject> source = Find(key);
    if (!source) return false;
    const Ref<SceneObject> canvas = Scene::Create("Canvas");
    canvas->Add<Canvas>();
    source->Copy(key, canvas->GetNode());
    return true;
  }
  const Ref<SceneObject> scene = FindOrBuild(entry->key, [entry] {
    return Build(std::string(entry->Name()), Json::Object{{"children", ReadContent(entry->file)}},
                 entry->file);
  });
  // First build the scene's objects below a holder that never joins the scene, then move them out
  // as roots. When the first OnCreate runs, all objects exist and all references are set.
  const Ref<SceneObject> holder = Lifecycle::Build(key, nullptr);
  scene->CopyInto(*holder);
  for (const Ref<Node>& root : holder->GetNode().Children()) root->SetParent(nullptr, Keep::Local);
  holder->DestroyNow();
  return true;
}

std::optional<Template::Target> Template::TargetOf(const Member& field) {
  if (!field.type->visitReferences) return {};
  const std::string type = field.type->Name();
  const bool isList = type.starts_with("std::vector<Ref<");
  if (!isList && !type.starts_with("Ref<")) return {};
  const size_t begin = type.find("Ref<") + 4;
  return Target{std::string(type.substr(begin, type.find('>', begin) - begin)), isList};
}

}  // namespace tansy
