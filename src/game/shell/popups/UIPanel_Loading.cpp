/*
 * Runs the loading screen: a progress bar, tips that change at random, and an intro video with
 * subtitles. Each time the panel is shown, `OnShowUI` resets the bar and the texts, and `OnFrame`
 * then replaces the tip at intervals. `PlayVideo` waits for `isOver`, which the end of the video
 * and the skip button both set. The subtitles are a separate routine that follows its own clock
 * and not the video's position, so both must be started together to match.
 */
#include "game/shell/popups/UIPanel_Loading.h"

#include "base/Random.h"
#include "engine/assets/Texts.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/core/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/LanguageManager.h"
#include "sdk/foundation/assets/AddressableSystem.h"

namespace tansy {

COMPONENT(UIPanel_Loading)
DERIVED_MEMBERS_OF(UIPanel_Loading, UIPanelBase, slider_loading, text_loading, text_chat, videoTansyRawImage,
                   videoTansy, skipBtn, Image_GameName, SpritesContainer, text_subtitles_mid,
                   text_subtitles_bot, waiting_)

using Osprey::Addressable::AddressableSystem;

namespace {

constexpr const char* LoadingTerm = "Obj/Desc/Loading/Text6";

constexpr int TipCount = 5;
constexpr float SecondsPerTip = 5;
constexpr const char* IntroFile = "intro";

}  // namespace

Routine UIPanel_Loading::ShowAndWait() {
  UISystem::Instance().ShowUI(Consts::UIPanel_Loading, UIShowLayer::Loading);
  // The panel counts as shown once it exists and `IsShowing` is false. If it can't be found, the
  // wait ends when `HasUIInShow` returns false, so a panel that could not be created doesn't block
  // the caller forever.
  const std::function<bool()> isShown = [] {
    Ref<UIPanel_Loading> panel;
    return UISystem::Instance().TryGetUI(Consts::UIPanel_Loading, panel)
               ? !panel->IsShowing
               : !UISystem::Instance().HasUIInShow();
  };
  co_await Until(isShown);
}

void UIPanel_Loading::OnInitUI() {
  UIPanelBase::OnInitUI();
  skipBtn->Clicked.Add(this, &UIPanel_Loading::SkipVideo);
}

Routine UIPanel_Loading::OnShowUI() {
  SetLoadingProcess(0, 0);
  text_loading->SetText(Texts::Get(LoadingTerm));
  ShowGameName();
  // `OnFrame` sets a tip only after its interval has passed, so the first one must be set here.
  ChangeChat();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_Loading::ShowGameName() {
  std::shared_ptr<const Sprite> name = SpritesContainer->GetSprite(LanguageManager::CurrentLangaugeCode());
  // A language without its own picture of the name gets the English one. If that is missing too,
  // the image keeps its current sprite.
  if (!name) name = SpritesContainer->GetSprite("en");
  if (name) Image_GameName->SetSprite(name);
  Image_GameName->SetNativeSize();
}

void UIPanel_Loading::SetLoadingProcess(float value, float duration) {
  // A tween that is still running would keep moving the slider away from the new value.
  progress_.Stop();
  if (duration > 0)
    progress_ = Tween::SliderValue(slider_loading, value, duration);
  else
    slider_loading->SetValue(value);
}

// --- Tips ------------------------------------------------------------------------

void UIPanel_Loading::ChangeChat() {
  text_chat->SetText(Texts::Get("Obj/Desc/Loading/Text" + std::to_string(Random::Int(1, TipCount))));
}

void UIPanel_Loading::OnFrame() {
  timer += Clock::Dt();
  // The time beyond the interval is dropped: at 5.02 seconds the tip changes and the timer
  // restarts from 0, not from 0.02.
  if (timer < SecondsPerTip) return;
  ChangeChat();
  timer = 0;
}

// --- The intro -------------------------------------------------------------------

Routine UIPanel_Loading::PlayVideo() {
  // An earlier run leaves this true, which would end the new wait at once.
  isOver = false;
  waiting_->SetActive(false);
  videoTansy->Object().SetActive(true);
  videoTansy->SetFile(IntroFile);
  videoTansy->Ended.Add(this, [this] { isOver = true; });
  videoTansy->Play();
  // Besides the flag, this checks for a destroyed player and for one that isn't playing.
  // Otherwise, a video that fails to start would keep the routine waiting forever.
  const std::function<bool()> hasEnded = [this] { return isOver || !videoTansy || !videoTansy->IsPlaying(); };
  // Wait for a frame to find out whether the video can be played. If not, show neither its picture nor the
  // skip button.
  co_await NextFrame();
  if (hasEnded()) co_return;
  // The loaded texture only supplies the size. The video draws into a new texture of the same
  // width and height, which the image then displays.
  rendertextureAO = AddressableSystem::Instance.LoadAsset<Texture>(
      "VideoRenderTexture", [this](const std::shared_ptr<const Texture>& model) {
        const auto target = std::make_shared<Texture>(model->Width(), model->Height());
        videoTansy->SetTarget(target);
        videoTansyRawImage->SetTexture(target);
      });
  videoTansyRawImage->Object().SetActive(true);
  skipBtn->Object().SetActive(true);
  co_await Until(hasEnded);
  skipBtn->Object().SetActive(false);
  // Hide only the video's picture. Its black background covers the screen until the town appears.
  videoTansyRawImage->Object().SetActive(false);
}

void UIPanel_Loading::SkipVideo() {
  videoTansy->Stop();
  // Ends the wait in `PlayVideo` even if stopping the video doesn't raise `Ended`.
  isOver = true;
}

Routine UIPanel_Loading::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  // The picture is detached only after the base class has finished hiding the panel, so it doesn't
  // vanish earlier.
  videoTansy->SetTarget(nullptr);
  videoTansyRawImage->SetTexture(nullptr);
  AddressableSystem::Instance.Release(rendertextureAO);
}

Routine UIPanel_Loading::PlayVidioSubtitles() {
  struct Line {
    const char* term;
    bool isInMiddle;
    float seconds, pause;
  };
  // Times are relative, so a change to one line shifts all later ones. The first subtitle is
  // visible from about 4.2 to 6.22 seconds, and after its pause of 0.03 the second one starts at
  // 6.25.
  static constexpr Line Lines[] = {
      {"Obj/Desc/BeginnerGuide/Text25", false, 2.02f, 0.03f},
      {"Obj/Desc/BeginnerGuide/Text26", false, 3.97f, 0.02f},
      {"Obj/Desc/BeginnerGuide/Text27", true, 2.21f, 0.02f},
      {"Obj/Desc/BeginnerGuide/Text28", false, 2.73f, 0.03f},
      {"Obj/Desc/BeginnerGuide/Text29", false, 2.15f, 0.07f},
      {"Obj/Desc/BeginnerGuide/Text30", false, 1.88f, 0.03f},
      {"Obj/Desc/BeginnerGuide/Text31", true, 3, 0},
  };
  co_await Seconds(4.2f);
  for (const Line& line : Lines) {
    const Ref<Text> place = line.isInMiddle ? text_subtitles_mid : text_subtitles_bot;
    place->SetText(Texts::Get(line.term));
    place->Object().SetActive(true);
    co_await Seconds(line.seconds);
    // The last subtitle has no pause after it. It stays visible until the intro ends.
    if (line.pause == 0) break;
    place->Object().SetActive(false);
    co_await Seconds(line.pause);
  }
  co_await NextFrame();
}

}  // namespace tansy
