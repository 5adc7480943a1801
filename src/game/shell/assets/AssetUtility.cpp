#include "game/shell/assets/AssetUtility.h"

#include "base/Log.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Image.h"
#include "game/map/skins/SkinConfig.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/user/UserModel.h"
#include "game/widgets/effects/CurveTemplate.h"
#include "toolkit/utils/CustomExtension.h"

namespace tansy {

namespace {

constexpr std::string_view ChestIcons = "treasurechest";
constexpr const char* CharacterGraphic = "_Graphic";

}  // namespace

// --- Objects ----------------------------------------------------------------------------------

Ref<SceneObject> AssetUtility::InstantiatePrefab(const std::string& name, bool instantiate) {
  if (name.empty()) return {};
  const Ref<SceneObject> model = Assets::Load<SceneObject>(name + ".prefab");
  if (!model || !instantiate) return model;
  const Ref<SceneObject> copy = model->Clone();
  CustomExtension::PlayParticle(copy);
  return copy;
}

void AssetUtility::PoolDestroy(Ref<SceneObject> object, float delay) {
  if (object) object->Destroy(delay);
}

Ref<Cutscene> AssetUtility::GetCutscene(const std::string& name) {
  if (name.empty()) return {};
  Ref<SceneObject> scene = AssetSystem::Instance().Instantiate(name);
  if (!scene) scene = AssetSystem::Instance().Instantiate("cutscenes/" + name + ".prefab");
  const Ref<Cutscene> found = scene ? scene->Get<Cutscene>() : Ref<Cutscene>();
  if (found) return found;
  Log::Warning("\"" + name + "\" is no cut scene");
  if (scene) scene->Destroy();
  return {};
}

Ref<CurveTemplate> AssetUtility::CreateCurveTemplate(const std::string& name) {
  const Ref<SceneObject> object = InstantiatePrefab("curvetemplate/" + name);
  if (!object) return {};
  object->SetName(name);
  return object->Get<CurveTemplate>();
}

Ref<SkeletalGraphic> AssetUtility::CreateCharacterSkeletonGraphic(const std::string& characterId) {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(characterId + CharacterGraphic);
  if (!object) return {};
  object->SetName(characterId);
  return object->Get<SkeletalGraphic>();
}

// --- Pictures -----------------------------------------------------------------------------------

AssetUtility::SpriteRef AssetUtility::CreateIconImage(const std::string& name, const std::string& fallback) {
  const std::string folder =
      name.starts_with(ChestIcons) ? "Other/Addon/MapUI/CoinSaleGiftBox/" : "IconPrefabs/";
  Ref<SceneObject> icon = InstantiatePrefab(folder + name, false);
  if (!icon && !fallback.empty()) icon = InstantiatePrefab("IconPrefabs/" + fallback, false);
  const Ref<Image> image = icon ? icon->Get<Image>() : Ref<Image>();
  return image ? image->GetSprite() : nullptr;
}

AssetUtility::SpriteRef AssetUtility::LoadSprite(const std::string& path, const std::string& what) {
  const SpriteRef sprite = Assets::Load<Sprite>(path);
  if (!sprite) Log::Error(what + " Error: " + path + ".png");
  return sprite;
}

AssetUtility::SpriteRef AssetUtility::CreateIcon(const std::string& name) {
  return Assets::Load<Sprite>("Icons/" + name);
}
AssetUtility::SpriteRef AssetUtility::CreateSkinImage(const std::string& name) {
  return LoadSprite("Other/Addon/MapUI/SkinIcons/" + name, "CreateSkinImage");
}

AssetUtility::SpriteRef AssetUtility::CreateSystemItem(const std::string& systemId) {
  SysteItemType type = SysteItemType::None;
  SystemItemSubtype subType;
  UserModel::GetTypeBySystemId(systemId, type, subType);
  return CreateSystemItem(type, subType);
}

AssetUtility::SpriteRef AssetUtility::CreateSystemItem(SysteItemType type, const SystemItemSubtype& subType) {
  switch (type) {
    case SysteItemType::StartProp:
    case SysteItemType::Prop:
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
