// The functions of `AssetUtility` that use types of the story. They load cut scenes, and return the icons of
// items from an earlier game.

#include "game/shell/assets/AssetUtility.h"

#include "base/Log.h"
#include "game/map/skins/SkinConfig.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/user/UserModel.h"

namespace tansy {

// Tries the name first as it stands and then as a prefab in the folder of cut scenes: `intro`
// becomes `cutscenes/intro.prefab`. Returns null if neither gives an object with a `Cutscene`.
Ref<Cutscene> AssetUtility::GetCutscene(const std::string& name) {
  if (name.empty()) return {};
  Ref<SceneObject> scene = AssetSystem::Instance().Instantiate(name);
  if (!scene) scene = AssetSystem::Instance().Instantiate("cutscenes/" + name + ".prefab");
  const Ref<Cutscene> found = scene ? scene->Get<Cutscene>() : Ref<Cutscene>();
  if (found) return found;
  Log::Warning("\"" + name + "\" is no cut scene");
  // The object was already instantiated in order to look for its `Cutscene`, so it would stay in
  // the scene otherwise.
  if (scene) scene->Destroy();
  return {};
}

AssetUtility::SpriteRef AssetUtility::CreateSystemItem(const std::string& systemId) {
  // `None` has no case in the other overload, so an id that leaves the type unchanged gives no
  // icon.
  SysteItemType type = SysteItemType::None;
  SystemItemSubtype subType;
  UserModel::GetTypeBySystemId(systemId, type, subType);
  return CreateSystemItem(type, subType);
}

AssetUtility::SpriteRef AssetUtility::CreateSystemItem(SysteItemType type, const SystemItemSubtype& subType) {
  switch (type) {
    case SysteItemType::StartProp:
    case SysteItemType::Prop:
      // The icon's name is the type followed by the subtype: a `Prop` with the subtype text `2`
      // uses `Prop2`. The cases below have fixed names, which can differ from the type, as `Gold`
      // does for `Diamond`.
      return CreateIcon(EnumText(type) + SubtypeText(subType));
    case SysteItemType::Energy:
      return CreateIcon("Heart");
    case SysteItemType::UnlimitEnergy:
      return CreateIcon("UnlimitedEnergy");
    case SysteItemType::Diamond:
      return CreateIcon("Gold");
    case SysteItemType::Star:
      return CreateIcon("Star");
    case SysteItemType::Skin: {
      const SkinConfig::ItemRef skin = SkinConfig::Current().GetItem(SubtypeText(subType));
      return skin ? CreateSkinImage(skin->icon) : nullptr;
    }
    default:
      return nullptr;
  }
}

}  // namespace tansy
