/*
 * Presents one line of a dialogue on the side of its speaker. `ShowDialog` chooses the side, fills
 * in the words and the name, and passes on to `ShowHead`, which creates the speaker's figure and
 * starts the entrance, and to `PlayTone`. `slot_` tells `ShowHead` which side to use, so it has to
 * be set first. `entrance_` keeps the animation, so that `Darken` can complete it when the next
 * line follows.
 */
#include "game/story/talk/UI_CloseUp.h"

#include <map>

#include "engine/assets/Texts.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/services/LanguageManager.h"
#include "game/story/talk/CloseupConfig.h"

namespace tansy {

COMPONENT(UI_CloseUp)
MEMBERS_OF(UI_CloseUp, BgRoot, DialogText, characterName, dialogBg, headIconBg, playerThinkRoot,
           t_PlayerThink)

namespace {

constexpr Color ListenersLight(0.76f, 0.73f, 0.87f);
constexpr const char* PlainFrame = "dialogue";

/// Returns the line spacing of dialogues. It is larger in Simplified Chinese, whose characters fill the whole
/// height of a line.
float LineSpacing() { return LanguageManager::CurrentLangaugeCode() == "zh-CN" ? 1.2f : 1; }

}  // namespace

void UI_CloseUp::ShowDialog(const std::string& dialogId, size_t index) {
  const auto line = CloseupConfig::Current().GetItem(dialogId);
  // Nothing has changed yet when this returns. Only `BgRoot` is checked, so the other lists need
  // an entry for the same index.
  if (!line || index >= BgRoot.size()) return;
  slot_ = index;
  for (size_t i = 0; i < BgRoot.size(); ++i) BgRoot[i]->SetActive(i == index);
  // Only the left side has a cloud. A thought on the right appears in the ordinary frame.
  const bool thinks = index == 0 && line->closeupType == CloseupType::think;
  dialogBg[index]->Object().SetActive(!thinks);
  playerThinkRoot->SetActive(thinks);
  const Ref<Text> text = thinks ? t_PlayerThink : DialogText[index];
  text->SetLineSpacing(LineSpacing());
  text->SetText(Texts::Get(line->text));

  const std::string& speaker = line->objectId[index];
  const std::string frame = "img_frame_dialogueBg_" + speaker;
  // Speaker "C2" gets "img_frame_dialogueBg_C2" if that style exists, and otherwise the plain
  // frame. A new speaker therefore needs no style of their own.
  dialogBg[index]->SetStyle(Styles::Has(frame) ? frame : PlainFrame);
  characterName[index]->SetColor(GetNameColor(speaker));
  characterName[index]->SetText(Texts::Get("Obj/Role/Name/" + speaker));
  ShowHead(speaker, line->iconType);
  PlayTone(line->tone);
}

void UI_CloseUp::ShowHead(const std::string& speaker, const std::string& iconType) {
  const Ref<CanvasGroup> place = headIconBg[slot_];
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate("C_" + speaker, place->GetNode());
  const Ref<SkeletalGraphic> head = object ? object->Get<SkeletalGraphic>() : Ref<SkeletalGraphic>();
  // Without a head, the method ends before anything is moved, hidden or scaled, so the words are
  // visible at once, with no entrance.
  if (!head) return;
  // Speeds up the appearance alone; `rest` returns to normal speed for the looping idle animation.
  // `iconType` is the suffix of both names: "2" plays "appear2" and then "idle2".
  head->SetTimeScale(1.25f);
  const auto rest = [head, iconType] {
    head->SetTimeScale(1);
    head->Play(0, "idle" + iconType, true);
  };
  head->Play(0, "appear" + iconType, false, {head.Get(), rest});
  // The speaker slides in from the left or right edge. Then the frame with their name and words, or the cloud
  // with their thought, grows beside them.
  const Ref<Rect> stand = place->GetRect();
  // Read before the figure is moved, since the slide has to end here. With a home of 150, a
  // speaker on the left starts at -50, and one on the right at 350.
  const float home = stand->AnchoredPos().x;
  stand->SetAnchoredPos({home + (slot_ == 0 ? -200.0f : 200.0f), stand->AnchoredPos().y});
  place->SetAlpha(0);
  // Both are scaled without asking which is in use, because `ShowDialog` has already deactivated
  // the other one.
  const Ref<Node> words = dialogBg[slot_]->GetNode(), thought = playerThinkRoot->GetNode();
  words->SetLocalScale(0);
  thought->SetLocalScale(0);
  // The figure is fully opaque after 0.2 s and in place after 0.3 s. The words take another 0.5 s,
  // so the entrance lasts about 0.8 s.
  entrance_ = Sequence()
                  .Append(Tween::AnchoredX(stand, home, 0.3f).Ease(Ease::OutCubic))
                  .Join(Tween::Alpha(place, 1, 0.2f))
                  .Append(Tween::Scale(words, 1, 0.5f).Ease(Ease::OutQuart))
                  .Join(Tween::Scale(thought, 1, 0.5f).Ease(Ease::OutQuart));
}

void UI_CloseUp::Darken() {
  // Comes first so that a line passed over quickly doesn't stay half grown or away from its place.
  entrance_.Complete();
  Tween::Of<&CanvasGroup::GetColor, &CanvasGroup::SetColor>(Get<CanvasGroup>(), ListenersLight, 0.3f);
}

void UI_CloseUp::PlayTone(const std::string& tone) const {
  // Tones that aren't listed, such as "5" or an empty one, play nothing.
  static const std::map<std::string, AudioClipData AudioClipSO::*> tones = {
      {"2", &AudioClipSO::CloseUp_2}, {"3", &AudioClipSO::CloseUp_3}, {"4", &AudioClipSO::CloseUp_4},
      {"6", &AudioClipSO::CloseUp_6}, {"7", &AudioClipSO::CloseUp_7},
  };
  if (const auto known = tones.find(tone); known != tones.end()) AudioManager::PlayEffect(known->second);
}

Color UI_CloseUp::GetNameColor(const std::string& speaker) {
  static const std::map<std::string, Color> colors = {
      {"C1", Color(1, 0.96f, 0.78f)}, {"C2", Color(0.85f, 0.95f, 1)}, {"C3", Color(1, 0.88f, 0.82f)},
      {"C4", Color(0.88f, 1, 0.85f)}, {"C5", Color(0.95f, 0.88f, 1)}, {"C6", Color(1, 0.93f, 0.85f)},
  };
  // Speakers without an entry get a white name.
  const auto known = colors.find(speaker);
  return known == colors.end() ? Color::White : known->second;
}

}  // namespace tansy
