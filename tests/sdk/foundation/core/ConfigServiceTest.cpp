/*
 * Drives `ConfigService` through whole game starts against a local HTTP server and checks which
 * configuration wins: the shipped file, the copy saved by an earlier start, or the one just
 * downloaded. A test sets up the server's reply or the shipped file, calls `Start`, and compares
 * the word before, the requests made and the word after. `Again` restarts the engine between two
 * starts. The saved copy and the shipped file outlive that restart, so the order of these calls
 * decides what the next start finds.
 */
#include <chrono>
#include <gmock/gmock.h>
#include <thread>

#include "base/Bytes.h"
#include "device/NativeSdk.h"
#include "engine/assets/ContentTest.h"
#include "engine/files/Files.h"
#include "engine/web/Web.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/util/SceneAttachment.h"
#include "support/HttpServer.h"

namespace tansy::Osprey::Config {

using SaveData::SaveUtils;
using testing::ElementsAre;
using testing::StartsWith;

/// Runs the server from which the game downloads its configuration. Must be the first base class of
/// `ConfigServiceTest`: the constructor of the second one, `ContentTest`, already needs the server's URL.
struct ContentServer {
  HttpServer server;

  // The document names the server's own /config as its `remoteUrl`, so whichever document is in
  // use leads the next request back here.
  std::string Document(int version, const std::string& word) const {
    return R"({"version": )" + std::to_string(version) + R"(, "remoteUrl": ")" + server.Address("/config") +
           R"(", "word": ")" + word + "\"}";
  }
  // The word doubles as the ETag, so serving another word also changes the tag that a HEAD request
  // reports. The body has to be compressed: a plain one is refused, as
  // `InvalidResponsesAreIgnored` shows.
  void Serve(int version, const std::string& word) {
    server.Reply("/config", {.headers = {{"ETag", word}}, .body = Gzip(Document(version, word))});
  }
};

class ConfigServiceTest : public ContentServer, public ContentTest {
 protected:
  ConfigServiceTest() : ContentTest({{"Resources/net_config.json", Document(1, "shipped")}}) { BeginSdk(); }

  // Runs again after each restart to connect the listeners anew. `Start` expects exactly one
  // notice, so a listener connected twice would make it fail.
  void BeginSdk() {
    SceneAttachment::AttachRoutine(KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    ConfigService::DownLoadSuccess->Add(this, [this](const ConfigDocument&) { ++notices_; });
    ConfigService::DownloadError->Add(this, [this] { Note("no document"); });
  }
  void Again() {
    Restart();
    BeginSdk();
  }
  void Ship(const std::string& text) {
    tansy::Files::Write(Engine::Options().contentFolder + "/Resources/net_config.json", text);
  }

  static std::string Word() { return ConfigService::GetJson("word"); }
  /// Starts the service, which may download a newer configuration. Returns the value of "word" right after
  /// the start, the HTTP methods of all requests, and the value of "word" at the end.
  std::vector<std::string> Start(bool firstUnRequest = false) {
    // The server's list of requests keeps growing over restarts, so only those after this position
    // belong to the current start.
    const size_t asked = server.ReceivedLines().size();
    notices_ = 0;
    // The promise must be settled on return, before a frame has run. The first word therefore
    // comes from the shipped or the saved document, not from the server.
    EXPECT_EQ(ConfigService::Initialize(firstUnRequest)->State(), Promises::Statuses::Resolved);
    std::vector<std::string> steps{Word()};
    // The reply comes from a real server and not from game time, so the wait is bounded by ten
    // real seconds while frames go on.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (notices_ == 0 && std::chrono::steady_clock::now() < latest) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // One more frame lets a surplus notice arrive before the count is checked. One notice is
    // expected even if the download fails or is skipped.
    Frame();
    EXPECT_EQ(notices_, 1);
    const std::vector<std::string> lines = server.ReceivedLines();
    // Keeps the part before the first space: "GET /config?t=1" becomes "GET".
    for (size_t i = asked; i < lines.size(); ++i) steps.push_back(lines[i].substr(0, lines[i].find(' ')));
    steps.push_back(Word());
    return steps;
  }

  int notices_ = 0;
};

// Without a saved copy the service sends GET at once. With one it first sends HEAD, and GET
// follows only when the tag has changed: from "two" to "three" in the third start.
TEST_F(ConfigServiceTest, NewerDocumentIsFetchedOnceAndKept) {
  Serve(2, "two");
  EXPECT_THAT(Start(), ElementsAre("shipped", "GET", "two"));
  EXPECT_THAT(server.ReceivedLines()[0], StartsWith("GET /config?t=1735689600"));
  Again();
  EXPECT_THAT(Start(), ElementsAre("two", "HEAD", "two"));
  Serve(3, "three");
  Again();
  EXPECT_THAT(Start(), ElementsAre("two", "HEAD", "GET", "three"));
  // A document is saved under "net_config_" plus its version and its tag under "net_config_t" plus
  // its version. Both entries of version 2 have to go once version 3 is kept.
  EXPECT_FALSE(SaveUtils::HasKey("net_config_2") || SaveUtils::HasKey("net_config_t2"))
      << "The document of the previous version was not deleted.";

  // If a new version of the game ships with a newer configuration, the saved one is deleted. So the server's
  // configuration is downloaded again.
  Ship(Document(4, "shipped anew"));
  Again();
  // No HEAD is sent, as no saved copy is left to compare. The server's version 3 is used although
  // the shipped one has the higher version 4.
  EXPECT_THAT(Start(), ElementsAre("shipped anew", "GET", "three"));
}

// Both starts pass true, but only the first goes without a request. Its single notice still
// arrives, so code waiting for it isn't left hanging.
TEST_F(ConfigServiceTest, FirstStartCanSkipTheRequest) {
  Serve(2, "two");
  EXPECT_THAT(Start(true), ElementsAre("shipped", "shipped"));
  Again();
  EXPECT_THAT(Start(true), ElementsAre("shipped", "GET", "two"));
}

// The body has no `remoteUrl`, and a shipped document without one rejects the start. The word is
// still used for this session, but no version is recorded, so the next start won't look for a
// saved copy.
TEST_F(ConfigServiceTest, DocumentThatTheNextStartWouldRefuseIsUsedButNotKept) {
  server.Reply("/config", {.body = Gzip(R"({"version": 2, "word": "for now"})")});
  EXPECT_THAT(Start(), ElementsAre("shipped", "GET", "for now"));
  EXPECT_FALSE(SaveUtils::HasKey("net_config_lastversion"));
}

TEST_F(ConfigServiceTest, InvalidResponsesAreIgnored) {
  const std::string sound = Gzip(Document(2, "two"));
  // The first two cases fail at different stages: `cutAfter` stops the transfer itself, while the
  // second is a whole reply around half a compressed stream.
  const struct {
    const char* fault;
    HttpReply reply;
  } cases[] = {
      {"half-sent", {.body = sound, .cutAfter = sound.size() / 2}},
      {"cut off within the stream", {.body = sound.substr(0, sound.size() / 2)}},
      {"not compressed", {.body = Document(2, "two")}},
      {"an error page", {.status = 500, .body = sound}},
      {"without a version", {.body = Gzip(R"({"remoteUrl": "x", "word": "two"})")}},
      {"with a broken table",
       {.body = Gzip(R"({"version": 2, "remoteUrl": "x", "word": "two", "table": [{"a": }]})")}},
      {"a list", {.body = Gzip("[1, 2]")}},
      {"empty", {}},
  };
  for (const auto& [fault, reply] : cases) {
    SCOPED_TRACE(fault);
    server.Reply("/config", reply);
    // One GET and no second try. Since nothing was saved, the next case begins with GET again; a
    // kept document would show up as HEAD.
    EXPECT_THAT(Start(), ElementsAre("shipped", "GET", "shipped"));
    EXPECT_FALSE(SaveUtils::HasKey("net_config_lastversion"));
    Again();
  }
}

TEST_F(ConfigServiceTest, SilentServerIsGivenUpAfterItsTimeout) {
  // The replacement answers in place of the server, which is why `Start` lists no HTTP methods
  // below. The calls are noted in `happened` instead, with their timeouts.
  Web::AnswerWith([this](const WebCall& call) {
    Note(call.method + " " + std::to_string(static_cast<int>(call.options.timeout)));
    return WebAnswer{.status = 0, .result = WebResult::ConnectionError};
  });
  EXPECT_THAT(Start(), ElementsAre("shipped", "shipped"));
  // A recorded version with a tag makes the service ask by HEAD, which has the shorter timeout, 20
  // instead of 50. After the connection error no GET follows.
  SaveUtils::SetLong("net_config_lastversion", 1);
  SaveUtils::SetString("net_config_t1", "tag");
  ConfigService::LoadNetConfig();
  Run(0.1f);
  EXPECT_THAT(happened, ElementsAre("GET 50", "HEAD 20"));
}

TEST_F(ConfigServiceTest, DamagedCopyIsDroppedAndFetchedAgain) {
  Serve(2, "two");
  Start();
  // Cutting the text to 40 characters leaves the JSON unclosed. The saved tag is untouched and
  // still matches the server's, so a HEAD would report no change; the service has to send GET
  // instead.
  SaveUtils::SetString("net_config_2", Document(2, "two").substr(0, 40));
  Again();
  EXPECT_THAT(Start(), ElementsAre("shipped", "GET", "two"));
}

TEST_F(ConfigServiceTest, UnusableShippedDocumentRejectsTheStart) {
  // Both "version" and "remoteUrl" must be present. The last two texts lack one of them each.
  for (const char* text : {"", "{", "{}", R"({"version": 1})", R"({"remoteUrl": "x"})"}) {
    Ship(text);
    Again();
    const auto promise = ConfigService::Initialize();
    EXPECT_EQ(promise->State(), Promises::Statuses::Rejected);
    EXPECT_EQ(promise->Error().Message(), "[ConfigService] net_config.json unuse,it's bad!");
  }
  tansy::Files::Delete(Engine::Options().contentFolder + "/Resources/net_config.json");
  Again();
  EXPECT_THAT(ConfigService::Initialize()->Error().Message(),
              StartsWith("[ConfigService] load net_config.json error!"));
  EXPECT_EQ(Word(), "");
  // Five unusable texts and the missing file raise `DownloadError` once each.
  EXPECT_THAT(happened, ElementsAre("no document", "no document", "no document", "no document", "no document",
                                    "no document"));
}

struct Row {
  std::string id;
  int price = 0;
  MEMBERS(Row, id, price)
};

TEST_F(ConfigServiceTest, EntriesAreReadByLowerCaseNameFirst) {
  // The version is given as text and the URL is empty, and the start must accept both.
  Ship(
      R"({"version": "1", "remoteUrl": "", "rows": [{"id": "a", "price": "5"}], "Rows": [], "Rate": 2.5, "on": true, "Own": "x", "none": null,
           "prod_segment": {"default": {"Shop": 1, "Gift": 2}, "whales": {"Shop": 3}, "odd": 7}})");
  Again();
  Start();
  std::vector<Row> rows;
  // Names are tried in lower case first, so "Rows" finds the "rows" entry with one element and not
  // the empty "Rows". "Rate" has no lower-case entry and is then found as written, but "own"
  // doesn't find "Own".
  EXPECT_TRUE(ConfigService::TryGetValue("Rows", rows));
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(rows[0].price, 5);
  EXPECT_EQ(ConfigService::GetJson("ROWS"), R"([{"id": "a", "price": "5"}])");
  EXPECT_EQ(ConfigService::GetJson("Rate"), "2.5");
  EXPECT_EQ(ConfigService::GetJson("on"), "True");
  EXPECT_EQ(ConfigService::GetJson("own"), "");
  // Starts at 7 so that the reset to 0 by the failed conversion can be seen.
  int number = 7;
  EXPECT_TRUE(ConfigService::TryGetValue("Own", number))
      << "The entry must be found although it isn't a number.";
  EXPECT_EQ(number, 0);
  EXPECT_FALSE(ConfigService::TryGetValue("none", number));

  // A key missing from a segment is taken from "default", as is everything for an empty or unknown
  // segment: "whales" has no "Gift", so it gets 2. Keys are matched by case here. "odd" isn't an
  // object and gives nothing, even though "default" has a "Shop".
  const struct {
    const char *segment, *key;
    int value;
  } cases[] = {{"default", "Shop", 1}, {"whales", "Shop", 3}, {"whales", "Gift", 2}, {"", "Gift", 2},
               {"new", "Shop", 1},     {"whales", "shop", 0}, {"odd", "Shop", 0}};
  for (const auto& [segment, key, value] : cases) {
    NativeSdk::Get()->Segment = segment;
    EXPECT_EQ(ConfigService::TryGetProductSegmentValue(key, number), value != 0) << segment << " " << key;
    EXPECT_EQ(number, value) << segment << " " << key;
  }
}

TEST(ConfigDocumentTest, ReadsWholeObjectsOnly) {
  // The second text has a comma after the last element of both the list and the object, which is
  // accepted. Its brackets and escaped quotes inside strings must not count as structure.
  for (const char* sound :
       {R"({"a":1})", " {\n\"a\" : [1, {\"b\\\"}\": \"]\\\\\"}, ] , } ", R"({"a": -1.5e3, "b": null})"})
    EXPECT_TRUE(ConfigDocument::Read(sound)) << sound;
  for (const char* unsound :
       {"", "{}", "[1]", "{\"a\"}", "{\"a\":}", "{\"a\":1", "{\"a\":1}}", "{\"a\":1 \"b\":2}", "{a:1}",
        "{\"a\":tru}", "{\"a\":1.}", "{\"a\":\"x}", "{\"a\":\"x\ny\"}", "{\"a\":[\"\\x\"]}", "{\"a\":[1,2}",
        "{\"a\":{\"b\" 1}}", "{\"a\":\"\\"})
    EXPECT_FALSE(ConfigDocument::Read(unsound)) << unsound;
  // A reader that went one call deeper for each bracket without a limit could exhaust the stack
  // here.
  EXPECT_FALSE(ConfigDocument::Read("{\"a\":" + std::string(100'000, '[')));
}

}  // namespace tansy::Osprey::Config
