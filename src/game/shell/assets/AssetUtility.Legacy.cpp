/*
 * Builds objects and finds sprites from templates and assets in fixed folders. `Around` puts a
 * copy under a new parent that carries the name and scale, `CopyOf` clones a template without
 * starting its particles, and other functions call `InstantiatePrefab` directly. Sprites are read
 * from a template's renderer or loaded by path. `s_preloadSpriteDict` and `skinEditSprites` keep
 * sprites between calls.
 */
#include "game/shell/assets/AssetUtility.h"

#include "base/Log.h"
#include "base/Utf.h"
#include "engine/core/Scene.h"
#include "engine/ui/Renderer.h"
#include "toolkit/utils/CustomExtension.h"

namespace tansy {

namespace {

constexpr const char* SkinEditFolder = "Other/Addon/environment/UI/SkinEdit/";
/// Scale of the animations that mark a cell of the board. Their templates were made for larger cells.
constexpr float CellScale = 0.61f;

/// Returns a new object with an instance of the template as its child.
Ref<SceneObject> Around(const std::string& name, const std::string& templateName, float scale = 1) {
  // The scale goes on the outer object, so it multiplies the template's own scale instead of
  // replacing it: a template scaled by 2 appears at 1.22 with a `CellScale` of 0.61. If the
  // template is missing, the outer object is still returned, without a child.
  const Ref<SceneObject> outer = Scene::Create(name);
  outer->GetNode().SetLocalScale(scale);
  if (const Ref<SceneObject> inner = AssetUtility::InstantiatePrefab(templateName)) {
    inner->GetNode().SetParent(outer->GetNode(), Keep::Local);
    // Drops the offset stored in the template, so that the child sits exactly at the origin of the
    // outer object.
    inner->GetNode().SetLocalPosition(Vec3(0));
  }
  return outer;
}

Ref<SceneObject> CopyOf(const std::string& path) {
  // Passing false gives the shared template. It is cloned here rather than by `InstantiatePrefab`,
  // which would also start the particles.
  const Ref<SceneObject> model = AssetUtility::InstantiatePrefab(path, false);
  return model ? model->Clone() : Ref<SceneObject>();
}

AssetUtility::SpriteRef SpriteOfTemplate(const std::string& path) {
  // The sprite can be read from the shared template itself, so no copy has to be created and
  // destroyed.
  const Ref<SceneObject> model = AssetUtility::InstantiatePrefab(path, false);
  const Ref<SpriteRenderer> renderer = model ? model->Get<SpriteRenderer>() : Ref<SpriteRenderer>();
  return renderer ? renderer->GetSprite() : nullptr;
}

}  // namespace

// --- Objects ------------------------------------------------------------------------------------

Ref<SceneObject> AssetUtility::LoadAsset(const std::string& name) {
  const std::string path = ReplaceAll(name, "BraeEnv/", "environment/");
  // Cuts off the extension, because `InstantiatePrefab` appends ".prefab" itself.
  // "BraeEnv/Trees/Oak.prefab" becomes "environment/Trees/Oak". A name without a dot stays whole,
  // since `substr` accepts `npos` as a length. The result is the shared template, not a copy.
  return InstantiatePrefab(path.substr(0, path.rfind('.')), false);
}

Ref<SceneObject> AssetUtility::CreateButtonLine() { return Around("ButtonLine", "Level/ButtonLine"); }
Ref<SceneObject> AssetUtility::CreateLightRoad() { return Around("LightRoad", "Level/Road/LightRoad"); }
Ref<SceneObject> AssetUtility::CreateSelectAnim() {
  return Around("SelectAnim", "Level/Grid/SelectAnim", CellScale);
}
Ref<SceneObject> AssetUtility::CreateStarStampAnim() {
  return Around("StarStamp", "Level/Grid/StarStamp", CellScale);
}
Ref<SceneObject> AssetUtility::CreateImageSceneObject(const std::string& name, float scale) {
  return Around(name, name, scale);
}

Ref<SceneObject> AssetUtility::CreateExit(int row, int column) {
  const Ref<SceneObject> arrow = InstantiatePrefab("Level/OutElements/ArrowDown");
  if (!arrow) return {};
  arrow->SetName("Exit." + std::to_string(row) + "_" + std::to_string(column));
  // The column is x and the row is y: `CreateExit(2, 5)` places "Exit.2_5" at (5, 2, 0).
  arrow->GetNode().SetLocalPosition({static_cast<float>(column), static_cast<float>(row), 0});
  CustomExtension::ShowSkeletalAnim(arrow, "still", /*loop=*/true, /*startTime=*/0);
  return arrow;
}

Ref<SceneObject> AssetUtility::CreateUsePropAnim(const std::string& name) {
  const Ref<SceneObject> effect = InstantiatePrefab(name);
  // The same name selects the template and the animation in it, so the two must match. The
  // animation plays once, and the caller still has to destroy the object afterwards.
  CustomExtension::ShowSkeletalAnim(effect, name, /*loop=*/false, /*startTime=*/0);
  return effect;
}

Ref<SceneObject> AssetUtility::CreateSkeletalRewardAnimationObj(const std::string& name) {
  return InstantiatePrefab("UIRewardAnimation/" + name);
}
Ref<SceneObject> AssetUtility::CreateLevelBgCurtains() { return CopyOf("Level/Bg/Curtains"); }
Ref<SceneObject> AssetUtility::CreateFairyEnter() { return CopyOf("Level/Bg/fairy_Enter"); }

// --- Pictures -------------------------------------------------------------------------------------

AssetUtility::SpriteRef AssetUtility::CreateRequireImage(const std::string& name) {
  const std::string path = "Requires/" + name;
  if (const SpriteRef* const known = s_preloadSpriteDict->Find(path)) return *known;
  const SpriteRef sprite = SpriteOfTemplate(path);
  // Only sprites that were found are remembered. A missing one is searched for again on each call.
  if (sprite) s_preloadSpriteDict->Set(path, sprite);
  return sprite;
}
AssetUtility::SpriteRef AssetUtility::CreateTutorImage(const std::string& name) {
  return SpriteOfTemplate("Tutorial/" + name);
}

AssetUtility::SpriteRef AssetUtility::CreateMultiLangSprite(const std::string& path) {
  return Assets::Load<Sprite>(path);
}
AssetHandle AssetUtility::CreateLocalMailPhoto(const std::string& name) {
  return Assets::OpenLater<Sprite>("LocalMailPhotos/" + name);
}
AssetUtility::SpriteRef AssetUtility::CreateTaskIcon(const std::string& name) {
  // The second argument is only the start of the error message, as in "LoadSprite Error:
  // Other/Addon/MapUI/TaskIcons/<name>.png".
  return LoadSprite("Other/Addon/MapUI/TaskIcons/" + name, "LoadSprite");
}
AssetUtility::SpriteRef AssetUtility::CreateEditorBubble() {
  return LoadSprite("articleLabelBg", "LoadEditorSprite");
}
AssetUtility::SpriteRef AssetUtility::CreateEditorViewIcon(const std::string& name) {
  Log::Error("LoadEditorSprite Error:" + name + ".png");
  return nullptr;
}

void AssetUtility::LoadSkinEditSprites() {
  for (const std::string& key : Assets::Keys()) {
    if (key.find(SkinEditFolder) == std::string::npos) continue;
    const SpriteRef sprite = Assets::Load<Sprite>(key);
    // The dictionary is keyed by the sprite's name, not by its path. If two folders contain
    // sprites of the same name, the one found first stays, also when the function runs again.
    if (sprite && !skinEditSprites->Has(sprite->name)) skinEditSprites->Set(sprite->name, sprite);
  }
}

void AssetUtility::UnionPreloadListDict(OrderedMap<std::string, int>& target,
                                        const OrderedMap<std::string, int>& source) {
  // A path that is in both dictionaries gets the count from `source`, not the sum: 2 in `target`
  // and 5 in `source` give 5.
  for (const auto& [path, count] : source) target.Set(path, count);
}

}  // namespace tansy
