#pragma once

#include "engine/assets/AssetHandle.h"
#include "engine/tween/Tween.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Image;
class ImageSpritesContainer;
class RawImage;
class Text;
class VideoPlayer;

/// What the player sees while the game starts or a saved game is fetched: how far it is, a
/// tip that changes every few seconds, and on the first start the intro.
class UIPanel_Loading : public UIPanelBase {
 public:
  Ref<Slider> slider_loading;
  Ref<Text> text_loading, text_chat;
  Ref<RawImage> videoTansyRawImage;
  Ref<VideoPlayer> videoTansy;
  Ref<Button> skipBtn;
  /// The game's name, with one picture for each language.
  Ref<Image> Image_GameName;
  Ref<ImageSpritesContainer> SpritesContainer;
  Ref<Text> text_subtitles_mid, text_subtitles_bot;

  /// Opens it and ends when the player sees it. One that can't be made must keep nobody from the game.
  static Routine Come();
  /// 0 to 1. Without a duration at once.
  void SetLoadingProcess(float value, float duration);
  /// Ends when the intro has ended or was skipped. One that can't play has ended.
  Routine PlayVideo();
  void ChangeChat();
  Routine PlayVidioSubtitles();

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UIPanel_Loading)

 private:
  void ShowGameName();
  void SkipVideo();

  /// All that is seen while the game gets ready. The film takes its place for good.
  Ref<SceneObject> waiting_;
  AssetHandle rendertextureAO;
  float timer = 0;
  bool isOver = false;
  Tween progress_;
};

}  // namespace tansy
