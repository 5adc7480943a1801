/*
 * Turns short names into asset paths and returns copies of templates or their sprites.
 * `InstantiatePrefab` is the common way to a template: creators of objects ask it for a copy,
 * while `CreateIconImage` only reads from the shared one. Plain sprites are loaded directly,
 * through `LoadSprite` where a missing one should be logged.
 */
#include "game/shell/assets/AssetUtility.h"

#include "base/Log.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Image.h"
#include "game/shell/assets/AssetSystem.h"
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
  // Without `instantiate`, the caller gets the loaded template, so it must not change or destroy
  // it. A change would show up in later copies.
  if (!model || !instantiate) return model;
  const Ref<SceneObject> copy = model->Clone();
  CustomExtension::PlayParticle(copy);
  return copy;
}

void AssetUtility::PoolDestroy(Ref<SceneObject> object, float delay) {
  if (object) object->Destroy(delay);
}

Ref<CurveTemplate> AssetUtility::CreateCurveTemplate(const std::string& name) {
  const Ref<SceneObject> object = InstantiatePrefab("curvetemplate/" + name);
  if (!object) return {};
  object->SetName(name);
  return object->Get<CurveTemplate>();
}

Ref<SkeletalGraphic> AssetUtility::CreateCharacterSkeletonGraphic(const std::string& characterId) {
  // Goes through `AssetSystem` with a key that has no folder or extension: "fox" asks for
  // "fox_Graphic". The suffix is then dropped from the object's name.
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(characterId + CharacterGraphic);
  if (!object) return {};
  object->SetName(characterId);
  return object->Get<SkeletalGraphic>();
}

// --- Pictures -----------------------------------------------------------------------------------

AssetUtility::SpriteRef AssetUtility::CreateIconImage(const std::string& name, const std::string& fallback) {
  // Names that start with "treasurechest" have a folder of their own: "treasurechest_2" is looked
  // up in "CoinSaleGiftBox", any other name in "IconPrefabs".
  const std::string folder =
      name.starts_with(ChestIcons) ? "Other/Addon/MapUI/CoinSaleGiftBox/" : "IconPrefabs/";
  Ref<SceneObject> icon = InstantiatePrefab(folder + name, false);
  // The fallback is used only if the template is missing, not if it lacks an `Image`. It is looked
  // up in "IconPrefabs" even when `name` is a chest.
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

}  // namespace tansy
