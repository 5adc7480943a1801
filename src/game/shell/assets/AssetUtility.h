#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/assets/AssetHandle.h"
#include "engine/graphics/Sprite.h"
#include "game/shell/assets/SystemItem.h"

namespace tansy {

class CurveTemplate;
class Cutscene;
class SkeletalGraphic;

/// Loads templates, icons and cutscenes by their names, without the folders that contain them. Returns null
/// if an asset is missing.
class AssetUtility {
 public:
  /// Returns a copy of the template with its particles playing. The caller owns the copy and destroys it with
  /// `PoolDestroy`. If `instantiate` is false, returns the template itself, which is shared.
  static Ref<SceneObject> InstantiatePrefab(const std::string& name, bool instantiate = true);
  static void PoolDestroy(Ref<SceneObject> object, float delay = 0);

  static Ref<CurveTemplate> CreateCurveTemplate(const std::string& name);
  /// Returns a new skeletal animation of the character, for use in panels.
  static Ref<SkeletalGraphic> CreateCharacterSkeletonGraphic(const std::string& characterId);

  using SpriteRef = std::shared_ptr<const Sprite>;
  /// Returns the sprite of the icon template `name`. If this template doesn't exist, returns the sprite of
  /// the template `fallback`.
  static SpriteRef CreateIconImage(const std::string& name, const std::string& fallback = "");
  /// Returns the sprite `name` from the folder "Icons". Unlike `CreateIconImage`, it doesn't use a template.
  static SpriteRef CreateIcon(const std::string& name);
  /// Returns the icon of a skin, which is one of several looks for an object in town. Logs an error if the
  /// icon is missing.
  static SpriteRef CreateSkinImage(const std::string& name);

  // --- Defined in the story, in AssetUtility.Story.cpp ----------------------------------------

  /// Returns a new instance of a cut scene. `name` is the name of its template, such as "FirstScene".
  static Ref<Cutscene> GetCutscene(const std::string& name);
  // These functions return the icon of an item from an earlier game, such as "Prop-Spoon".
  // Unused by this game.
  static SpriteRef CreateSystemItem(const std::string& systemId);
  static SpriteRef CreateSystemItem(SysteItemType type, const SystemItemSubtype& subType);

  // --- Legacy, in AssetUtility.Legacy.cpp. Unused by this game. -------------------------------

  static Ref<SceneObject> LoadAsset(const std::string& name);
  static Ref<SceneObject> CreateButtonLine();
  static Ref<SceneObject> CreateExit(int row, int column);
  static Ref<SceneObject> CreateLightRoad();
  static Ref<SceneObject> CreateSelectAnim();
  static Ref<SceneObject> CreateStarStampAnim();
  static Ref<SceneObject> CreateImageSceneObject(const std::string& name, float scale);
  static Ref<SceneObject> CreateUsePropAnim(const std::string& name);
  static Ref<SceneObject> CreateSkeletalRewardAnimationObj(const std::string& name);
  static Ref<SceneObject> CreateLevelBgCurtains();
  static Ref<SceneObject> CreateFairyEnter();
  static SpriteRef CreateRequireImage(const std::string& name);
  static SpriteRef CreateTutorImage(const std::string& name);
  static SpriteRef CreatePreLevelGroupIcon() { return CreateIcon("Prelevel_Boosters_Group"); }
  static SpriteRef CreateMultiLangSprite(const std::string& path);
  static AssetHandle CreateLocalMailPhoto(const std::string& name);
  static SpriteRef CreateTaskIcon(const std::string& name);
  static SpriteRef CreateEditorBubble();
  /// Logs an error and returns nullptr, since the game doesn't contain the sprites of the map editor.
  static SpriteRef CreateEditorViewIcon(const std::string& name);
  static SpriteRef GetSkinEditSpriteWithName(const std::string& /*name*/) { return nullptr; }
  static void LoadSkinEditSprites();
  static void UnionPreloadListDict(OrderedMap<std::string, int>& target,
                                   const OrderedMap<std::string, int>& source);

 private:
  /// Loads the sprite at `path`. If it is missing, logs "<what> Error: <path>.png" and returns nullptr.
  static SpriteRef LoadSprite(const std::string& path, const std::string& what);

  static inline RunState<OrderedMap<std::string, SpriteRef>> s_preloadSpriteDict;
  static inline RunState<OrderedMap<std::string, SpriteRef>> skinEditSprites;
};

}  // namespace tansy
