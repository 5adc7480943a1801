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

/// Finds by short names what the map, the cut scenes, the tutorials and the counters need. What
/// is missing gives none.
class AssetUtility {
 public:
  /// A copy of the template with its particles under way. It belongs to the caller, who lets it
  /// go with `PoolDestroy`. Without `instantiate` it is the template itself, which all share.
  static Ref<SceneObject> InstantiatePrefab(const std::string& name, bool instantiate = true);
  static void PoolDestroy(Ref<SceneObject> object, float delay = 0);

  static Ref<CurveTemplate> CreateCurveTemplate(const std::string& name);
  /// The figure that stands for a character in the interface.
  static Ref<SkeletalGraphic> CreateCharacterSkeletonGraphic(const std::string& characterId);

  using SpriteRef = std::shared_ptr<const Sprite>;
  /// The picture of an icon's template; that of the fallback when there is none.
  static SpriteRef CreateIconImage(const std::string& name, const std::string& fallback = "");
  static SpriteRef CreateIcon(const std::string& name);
  /// Logs what is missing.
  static SpriteRef CreateSkinImage(const std::string& name);

  // --- Defined in the story, which has these; AssetUtility.Story.cpp --------------------------

  /// By its whole key, or by its name below "cutscenes/".
  static Ref<Cutscene> GetCutscene(const std::string& name);
  /// "Prop-Spoon".
  static SpriteRef CreateSystemItem(const std::string& systemId);
  static SpriteRef CreateSystemItem(SysteItemType type, const SystemItemSubtype& subType);

  // --- What an earlier game of this house was made of; AssetUtility.Legacy.cpp ----------------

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
  /// There are no pictures of the editor's own in the game.
  static SpriteRef CreateEditorViewIcon(const std::string& name);
  static SpriteRef GetSkinEditSpriteWithName(const std::string& /*name*/) { return nullptr; }
  static void LoadSkinEditSprites();
  static void UnionPreloadListDict(OrderedMap<std::string, int>& target,
                                   const OrderedMap<std::string, int>& source);

 private:
  /// Logs "<what> Error: <path>.png" when there is no such sprite.
  static SpriteRef LoadSprite(const std::string& path, const std::string& what);

  static inline RunState<OrderedMap<std::string, SpriteRef>> s_preloadSpriteDict;
  static inline RunState<OrderedMap<std::string, SpriteRef>> skinEditSprites;
};

}  // namespace tansy
