#include <ctime>
#include <functional>
#include <limits>
#include <zlib.h>

#include "base/Bytes.h"
#include "base/Format.h"
#include "base/Utf.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Scripts.h"
#include "engine/web/Web.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/economy/messages/InAppMessageSystem.h"
#include "game/economy/messages/UIPanel_InAppMessage.h"
#include "game/economy/packs/PackGrant.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "sdk/foundation/core/RewardPack.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/mail/MailData.h"
#include "support/GameTest.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {
namespace {

using Osprey::Common::RemoteTextureSystem;
using Osprey::InAppMessage::InAppMessagePackDataJsonConverter;
using Osprey::RewardPacks::RewardPackContainer;
using Osprey::SaveData::SaveUtils;

std::string Repeated(std::string_view text, size_t count) {
  std::string all;
  for (size_t i = 0; i < count; ++i) all += text;
  return all;
}

/// Returns names that all have the same hash in the standard library. They make an
/// unprotected hash table very slow.
std::vector<std::string> CollidingNames(size_t count) {
  constexpr uint64_t Factor = 0xC6A4A7935BD1E995, Inverse = 0x5F7A0EA7E59B19BD, Seed = 0xC70F6907;
  const auto fold = [](uint64_t value) { return value ^ value >> 47; };
  std::vector<std::string> names;
  for (uint64_t i = 0; names.size() < count; ++i) {
    uint64_t halves[2] = {0x6161616161616161};
    for (int letter = 0; letter < 8; ++letter) halves[0] += (i >> 4 * letter & 15) << 8 * letter;
    const uint64_t state = ((Seed ^ 16 * Factor) ^ fold(halves[0] * Factor) * Factor) * Factor;
    halves[1] = fold(state * Inverse) * Inverse;
    if ((halves[1] & 0x8080808080808080) == 0)
      names.emplace_back(reinterpret_cast<const char*>(halves), sizeof halves);
  }
  EXPECT_EQ(std::hash<std::string>()(names.front()), std::hash<std::string>()(names.back()));
  return names;
}

std::string Chunk(const std::string& name, const std::string& data) {
  const auto number = [](uint32_t value) {
    std::string bytes;
    for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(value >> shift);
    return bytes;
  };
  const std::string body = name + data;
  const auto* const bytes = reinterpret_cast<const Bytef*>(body.data());
  return number(static_cast<uint32_t>(data.size())) + body +
         number(static_cast<uint32_t>(crc32(0, bytes, static_cast<uInt>(body.size()))));
}
std::string Packed(const std::string& data) {
  std::string packed(compressBound(data.size()), '\0');
  uLongf size = packed.size();
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()),
           data.size());
  return packed.substr(0, size);
}

/// Pictures, messages and saved records that are made to freeze the game or to use up its memory.
class HostileDataTest : public GameTest {
 protected:
  struct Attack {
    const char* what;
    std::function<std::string()> run;
    std::string end;
  };
  static void Check(const std::vector<Attack>& attacks) {
    for (const Attack& attack : attacks) {
      const std::clock_t start = std::clock();
      EXPECT_EQ(attack.run(), attack.end) << attack.what;
      // Without protection, each attack takes from several seconds to forever. The limit is high enough for
      // slow builds with sanitizers.
      EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 3) << attack.what;
    }
  }

  /// Downloads a picture whose file contains `bytes`. Returns the picture's size, or "failed".
  static std::string Fetched(const std::string& bytes) {
    static int number = 0;
    std::string heard = "nothing";
    Web::AnswerWith([bytes](const WebCall&) { return WebAnswer{.body = bytes}; });
    RemoteTextureSystem::LoadTextureAsync(
        "https://pictures.example/" + std::to_string(++number),
        [&heard](const std::shared_ptr<Texture>& texture) {
          heard = Format("{0} x {1}", texture->Width(), texture->Height());
        },
        [&heard] { heard = "failed"; });
    for (int i = 0; i < 5; ++i) Engine::Step(0.1f);
    Web::AnswerWith(nullptr);
    return heard;
  }
};

TEST_F(HostileDataTest, HostilePicturesAreHandledQuickly) {
  const std::string signature = "\x89PNG\r\n\x1A\n";
  // The header of a picture with one grey pixel.
  const std::string head = Chunk("IHDR", {"\0\0\0\1\0\0\0\1\b\0\0\0\0", 13});
  const std::string pixel = Chunk("IDAT", Packed({"\0\0", 2})), end = Chunk("IEND", "");
  const std::string zeros = Packed(std::string(7'000'000, '\0'));
  const std::string jpeg = *FromBase64(
      "/9j/2wBDAP//////////////////////////////////////////////////////////////////////////////////////"
      "wgALCAAB"
      "AAEBAREA/8QAFBABAAAAAAAAAAAAAAAAAAAAAP/aAAgBAQABPxA=");
  const size_t scan = jpeg.find("\xFF\xDA");
  Check({
      {"A sound PNG", [&] { return Fetched(signature + head + pixel + end); }, "1 x 1"},
      {"A PNG that ends behind a chunk's head",
       [&] { return Fetched(signature + head + pixel.substr(0, 8)); }, "failed"},
      {"A PNG that says its size only in the second chunk",
       [&] { return Fetched(signature + Chunk("abCd", head.substr(8, 13)) + head + pixel + end); }, "failed"},
      {"A PNG with notes that unpack to gigabytes",
       [&] {
         const std::string note = Chunk("zTXt", std::string("a\0\0", 3) + zeros);
         return Fetched(signature + head + Repeated(note, 400) + pixel + end);
       },
       "1 x 1"},
      {"A PNG with many more pixels than it shows",
       [&] { return Fetched(signature + head + Chunk("IDAT", zeros) + end); }, "failed"},
      {"A sound JPEG", [&] { return Fetched(jpeg); }, "1 x 1"},
      {"The head of a JPEG before a drawing",
       [&] { return Fetched(jpeg.substr(0, scan) + "<svg width='9000' height='9000'></svg>"); }, "failed"},
      {"A JPEG with 1,000 scans",
       [&] { return Fetched(jpeg.substr(0, scan) + Repeated(jpeg.substr(scan), 1000)); }, "failed"},
      {"A picture as large as the game's own may be", [] { return Fetched(Texture(4096, 2048).EncodePng()); },
       "failed"},
  });
}

TEST_F(HostileDataTest, CollidingNamesAreReadQuickly) {
  const std::vector<std::string> names = CollidingNames(30'000);
  Json::Object members;
  for (const std::string& name : names) members.push_back({name, 1});
  const std::string text = Json(members).Text();
  Check({
      {"JSON", [&] { return std::to_string(Json::Parse(text).Count()); }, "30000"},
      {"A document", [&] { return std::to_string(CustomJSON::Deserialize(text, true).count()); }, "30000"},
      {"A map",
       [&] {
         OrderedMap<std::string, int> map;
         for (const std::string& name : names) map.Set(name, 1);
         return std::to_string(map.Count()) + (map.begin()->first == names.front() ? " in order" : "");
       },
       "30000 in order"},
      {"Cells",
       [&] {
         OrderedSet<Osprey::IntVector2> cells;
         for (int i = 0; i < 30'000; ++i) cells.Add({i, -31 * i});
         return std::to_string(cells.Count());
       },
       "30000"},
  });
}

TEST_F(HostileDataTest, EndlessMessagesAreCutOff) {
  const auto shown = [this](const std::string& body) {
    Phone().Send(
        "onInAppMessageDisplayed",
        Json(Json::Object{{"id", NewGuid()}, {"title", body}, {"body", body}, {"action", "a://x?type=free"}})
            .Text());
    Run(2.5f);
    Ref<UIPanel_InAppMessage> panel;
    if (!UISystem::Instance().TryGetUI(Consts::UIPanel_InAppMessage, panel)) return std::string("nothing");
    const int characters = CountCharacters(panel->t_Body->GetText());
    UISystem::Instance().ExitUI();
    Run(1);
    return std::to_string(characters);
  };
  const auto saved = [](const std::string& body) {
    const Json json = Json::Object{{"version", 2}, {"id", "m"}, {"titleStr", body}, {"bodyStr", body}};
    return std::to_string(InAppMessagePackDataJsonConverter::ReadJson(json)->bodyStr.size());
  };
  Check({
      {"Words", [&] { return shown(Repeated("word ", 600'000)); }, "2000"},
      {"Accents", [&] { return shown("a" + Repeated("\u0301", 300'000) + "b"); }, "1"},
      {"A saved letter", [&] { return saved(Repeated("word ", 600'000)); }, "2000"},
      {"One reward in 3,000 entries",
       [] {
         const auto gift = RewardPackContainer::ToContainer("mail:" + Repeated("gem,1;", 3000) + "coin,5");
         std::string rewards;
         for (const MergeRewardItem& reward : AllRewardsOf(gift))
           rewards += reward.name + " " + std::to_string(reward.num) + ",";
         return rewards;
       },
       "gem 3000,coin 5,"},
  });
}

TEST_F(HostileDataTest, HostileSavedRecordsDoNoHarm) {
  Check({
      {"An order from a panel",
       [] {
         const auto order = std::make_shared<TaskOrder>(4);
         order->figure_npc = "UIPanel_PiggyBank";
         const Ref<UI_TaskItem> card = AssetSystem::Instance()
                                           .Instantiate("UI_TaskItem", UISystem::Instance().topRootTran)
                                           ->Get<UI_TaskItem>();
         card->SetData(order, nullptr, 0, false);
         card->RefreshUI();
         return std::to_string(card->figureRoot->ChildCount());
       },
       "0"},
      {"The lowest level there is",
       [this] {
         SaveUtils::SetInt(Consts::SaveKey_PlayerData_CurrentExpLevel, std::numeric_limits<int32_t>::min());
         ExpectError("there is no level -2147483648");
         Restart();
         return std::to_string(GameManager::Instance()->playerData->CurrentExpLevel);
       },
       "1"},
      {"1,000 bags for a full box",
       [] {
         auto& box = RewardBoxManager::Instance().rewardItemDic[MergeLevelManager::MapName_Main];
         box.assign(50'000, "A_a2");
         GameManager::Instance()->Give(
             {.rewards = {{"Helper_Handbag", 1000, ""}}, .show = RewardShow::Popup});
         return std::string(box.size() > 51'000 ? "granted" : "lost");
       },
       "granted"},
  });
}

}  // namespace
}  // namespace tansy
