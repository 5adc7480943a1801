/*
 * Sends real requests from the helper to a test server and checks what arrives on both sides.
 * `Ask` counts a request as awaited until its callback notes the result, and `WaitForAll` steps
 * frames until that count is back to zero. The tests cover which responses count as successful,
 * how fields and files are encoded, and the limit on simultaneous requests.
 */
#include <chrono>
#include <gmock/gmock.h>
#include <thread>

#include "sdk/foundation/services/OspreyHttpHelper.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"

namespace tansy::Osprey {

class OspreyHttpHelperTest : public EngineTest {
 protected:
  void Ask(const std::string& path, const OspreyHttpHelper::Fields& fields = {},
           std::optional<std::string> file = {}) {
    ++awaited_;
    // A failed request passes no text and is noted as "none". A successful one with an empty body
    // leaves nothing after the path, so the two can be told apart.
    helper->MakeRequest(
        server.Address(path),
        [this, path](const std::optional<std::string>& text) {
          --awaited_;
          Note(path + " " + text.value_or("none"));
        },
        fields, std::move(file));
  }
  /// Runs frames until all requests are done. Waits in real time, because the network needs it.
  void WaitForAll() {
    // The limit of ten seconds turns a lost callback into a failed expectation instead of an
    // endless loop.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (awaited_ > 0 && std::chrono::steady_clock::now() < latest) {
      Frame();
      // Sampled after each frame, so that requests which start later are included in the peak.
      mostAtOnce = std::max(mostAtOnce, OspreyHttpHelper::GetCurTotalRequestCount());
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(awaited_, 0);
  }

  HttpServer server;
  Ref<OspreyHttpHelper> helper = OspreyHttpHelper::Instance();
  int mostAtOnce = 0;

 private:
  int awaited_ = 0;
};

TEST_F(OspreyHttpHelperTest, OnlyACompleteOkResponseCounts) {
  server.Reply("/text", {.body = "hello"});
  server.Reply("/empty", {});
  server.Reply("/created", {.status = 201, .body = "no"});
  // Waiting after each request keeps the notes in a fixed order.
  for (const char* path : {"/text", "/empty", "/created", "/missing"}) {
    Ask(path);
    WaitForAll();
  }
  // An empty address calls back before `MakeRequest` returns, so there is nothing to wait for.
  helper->MakeRequest(
      "", [this](const std::optional<std::string>& text) { Note(text ? "text" : "nothing asked"); });
  EXPECT_THAT(happened, testing::ElementsAre("/text hello", "/empty ", "/created none", "/missing none",
                                             "nothing asked"));
}

TEST_F(OspreyHttpHelperTest, FieldsAreSentAsAForm) {
  // Fields turn the request into a POST. The empty field is left out, and the space in "a b" is
  // sent as %20.
  Ask("/form", {{"projectId", "a b"}, {"empty", ""}, {"uid", "7"}});
  WaitForAll();
  Ask("/file", {{"uid", "7"}}, "bytes");
  WaitForAll();
  // Without fields, the file is ignored and a plain GET is sent.
  Ask("/plain", {}, "bytes");
  WaitForAll();
  const std::vector<HttpReceived> received = server.Received();
  ASSERT_EQ(received.size(), 3u);
  EXPECT_EQ(received[0].line + " " + received[0].body, "POST /form projectId=a%20b&uid=7");
  EXPECT_THAT(received[1].body,
              testing::AllOf(testing::HasSubstr("name=\"file\""), testing::HasSubstr("bytes")));
  EXPECT_EQ(received[2].line + received[2].body, "GET /plain");
}

TEST_F(OspreyHttpHelperTest, AtMostFourRequestsRunAtOnce) {
  // The delay keeps the requests open long enough to overlap. Four start at once and the other two
  // wait for a free place.
  server.Reply("/slow", {.body = "done", .delay = 0.05});
  for (int i = 0; i < 6; ++i) Ask("/slow");
  EXPECT_EQ(OspreyHttpHelper::GetCurTotalRequestCount(), 4);
  WaitForAll();
  EXPECT_EQ(mostAtOnce, 4);
  EXPECT_EQ(happened, std::vector<std::string>(6, "/slow done"));
  EXPECT_EQ(OspreyHttpHelper::GetCurTotalRequestCount(), 0);
  // Resetting a count that is already 0 must leave it at 0.
  OspreyHttpHelper::RecycleRequestCount();
  EXPECT_EQ(OspreyHttpHelper::GetCurTotalRequestCount(), 0);

  // Only a few requests can run at the same time. Once the helper is destroyed, its requests no longer count
  // towards this limit.
  for (int i = 0; i < 6; ++i) helper->MakeRequest(server.Address("/slow"), nullptr);
  helper->Object().DestroyNow();
  EXPECT_EQ(OspreyHttpHelper::GetCurTotalRequestCount(), 0);
}

}  // namespace tansy::Osprey
