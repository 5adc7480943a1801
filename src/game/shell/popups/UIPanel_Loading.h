#pragma once

#include "engine/assets/AssetHandle.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Image;
class ImageSpritesContainer;
class RawImage;
class Slider;
class Text;
class VideoPlayer;

/// What the player sees while the game starts or a saved game is fetched: how far it is, a
/// tip that changes, and on the first start the intro.
class UIPanel_Loading : public UIPanelBase {
 public:
  Ref<Slider> slider_loading;
  Ref<Text> text_loading;
  Ref<Text> text_chat;
  Ref<RawImage> videoTansyRawImage;
  Ref<VideoPlayer> videoTansy;
  Ref<Button> skipBtn;
  Ref<Image> Image_GameName;
  Ref<ImageSpritesContainer> SpritesContainer;
  Ref<Text> text_subtitles_mid, text_subtitles_bot;

  /// 0 to 1; without a duration at once.
  void SetLoadingProcess(float value, float duration);
  /// Ends when the intro has ended, was skipped, or can't play.
  Routine PlayVideo();
  void ChangeChat();
  Routine PlayVidioSubtitles();

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UIPanel_Loading)
};

}  // namespace tansy
