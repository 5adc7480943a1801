/*
 * Starts a promotion system against a simulated web and checks when it reports that its games are
 * ready. The system first asks the service for a list, then downloads the picture of each valid
 * game. The fixture notes the address of each request, so the tests can count downloads. Address
 * and answers must be set before the system starts.
 */
#include "engine/graphics/Texture.h"
#include "engine/web/Web.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/online/promotion/CrossPromotionADBase.h"

namespace tansy {
namespace {

class Games : public CrossPromotionADBase<Games> {
 public:
  int shows = 0;

 protected:
  void ShowAD() override { ++shows; }
};

class CrossPromotionADTest : public Osprey::SdkTest {
 protected:
  CrossPromotionADTest() { Games::ServiceAddress = "https://games.test/"; }
  // Both values are static and would otherwise reach the next test. The answer function also holds
  // a pointer to this fixture, which is about to be destroyed.
  ~CrossPromotionADTest() override {
    Games::ServiceAddress.clear();
    Web::AnswerWith(nullptr);
  }

  /// Starts the system. `reply` is the response of the service that recommends games. Pictures whose URL ends
  /// in "missing" can't be downloaded.
  void Begin(const std::string& reply) {
    // The service address is tested first, so what is left are pictures.
    Web::AnswerWith([this, reply](const WebCall& call) -> std::optional<WebAnswer> {
      Note(call.address);
      if (call.address.starts_with(Games::ServiceAddress)) return WebAnswer{.body = reply};
      if (call.address.ends_with("missing")) return WebAnswer{.status = 404};
      return WebAnswer{.body = Texture(20, 20, {255, 0, 0, 255}).EncodePng()};
    });
    Games::Instance().InitSystem();
    Run(0.5f);
  }
};

TEST_F(CrossPromotionADTest, GamesAreReadyOnceTheirPicturesAreLoaded) {
  Begin(R"({"apps": [{"image": "https://pictures.test/a", "package_name": "brae.one"},
                     {"image": "https://pictures.test/b", "package_name": "two&url=evil"}]})");
  EXPECT_EQ(happened.at(0),
            "https://games.test/?package_name=" + Osprey::KestrelSdk::Instance().GetConfig(10));
  EXPECT_EQ(happened.size(), 2u) << "A game with an invalid id must be left out.";
  EXPECT_TRUE(Games::Instance().initSuccess);
  EXPECT_EQ(Games::Instance().CrossPromotionADInfos.size(), 1u);
  EXPECT_EQ(Noted(), std::vector<std::string>{"crossPromotionResPrepared"});
  Games::Instance().InitSystem();
  device->Send("onCrossPromotionDisplayed");
  Run(0.5f);
  EXPECT_EQ(Games::Instance().shows, 1) << "After a second start, the panel must still be opened only once.";
  // The three requests are the list, one picture and the list again. The second start reuses the
  // picture.
  EXPECT_EQ(happened.size(), 3u) << "The picture was downloaded again.";
}

TEST_F(CrossPromotionADTest, NothingIsReadyWithoutAListOrItsPictures) {
  // All three replies leave the system unready, but only text that isn't JSON is reported as an
  // error.
  for (const char* reply :
       {R"({"apps": [{"image": "https://pictures.test/missing", "package_name": "brae.one"}]})",
        R"({"games": []})", "oops"}) {
    if (std::string_view(reply) == "oops") ExpectError("The list of promoted games failed");
    Begin(reply);
    EXPECT_FALSE(Games::Instance().initSuccess) << reply;
  }
  // An empty list is a success, because there is no picture to wait for. It also shows that a
  // failed start doesn't prevent a later one.
  Begin(R"({"apps": []})");
  EXPECT_TRUE(Games::Instance().initSuccess);
}

}  // namespace
}  // namespace tansy
