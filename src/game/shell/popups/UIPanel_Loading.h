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

/// The panel that covers the screen while the game starts or a saved game is downloaded. It shows the
/// progress, a tip that changes every few seconds, and on the first start the intro.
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

  /// Shows the panel and ends when it is visible. Also ends if the panel can't be created, so that the game
  /// still starts.
  static Routine ShowAndWait();
  /// Animates the progress bar to `value`, from 0 to 1, in `duration` seconds. A duration of 0 sets it
  /// immediately.
  void SetLoadingProcess(float value, float duration);
  /// Plays the intro. Ends when it is over, skipped, or can't be played.
  Routine PlayVideo();
  void ChangeChat();
  /// Shows subtitles for the intro. Unused by this game.
  Routine PlayVidioSubtitles();

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UIPanel_Loading)

 private:
  void ShowGameName();
  void SkipVideo();

  /// Everything that is visible during loading. Hidden permanently when the intro starts.
  Ref<SceneObject> waiting_;
  AssetHandle rendertextureAO;
  float timer = 0;
  bool isOver = false;
  Tween progress_;
};

}  // namespace tansy
