/*
 * Checks web requests from the address to the finished response, including the ways in which they
 * fail. Most tests register replies with `server`, start a request and let `Finish` run frames
 * until it is done, because requests make progress while frames run. They then compare the result
 * with the reply, or what the server received with what was sent. Two cases do without the server:
 * a replaced `getaddrinfo` plays a dead name server, and `Web::AnswerWith` lets a test answer
 * calls itself.
 */
#include <chrono>
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>
#include <thread>

#include "base/Bytes.h"
#include "engine/core/Component.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/web/Web.h"
#include "engine/web/WebRequest.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"

/// Replaces the system function that the network library uses to look up host names. For "dead.example" it
/// fails after 2 s, as if no name server responded.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
  // The name may be null, when only a service is looked up, and a `string_view` can't be made from
  // null.
  if (name && std::string_view(name) == "dead.example") {
    std::this_thread::sleep_for(std::chrono::seconds(2));
    return EAI_AGAIN;
  }
  // `RTLD_NEXT` finds the definition that follows this one, which is the system's. A plain call by
  // name would end up here again and never return. The pointer is initialized once, even if
  // several threads arrive together.
  static const auto next = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  return next(name, service, hints, found);
}

namespace tansy {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

class WebTest : public EngineTest {
 protected:
  /// Runs frames until the request is done. Waits in real time, because the network needs it.
  const WebRequest& Finish(const std::shared_ptr<WebRequest>& request) {
    // The limit keeps a request that never ends from hanging the test: the expectation below fails
    // instead. A steady clock isn't affected when the system's time is set.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!request->IsDone() && std::chrono::steady_clock::now() < latest) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(request->IsDone());
    return *request;
  }
  const WebRequest& Get(std::string_view path, WebOptions options = {}) {
    // Callers get only a reference, so the request is held until the test ends. When the vector
    // grows it moves the pointers, not the requests, and earlier references stay valid.
    held_.push_back(WebRequest::Get(server.Address(path), std::move(options)));
    return Finish(held_.back());
  }

  // Members are destroyed in reverse order, so the requests in `held_` are released before the
  // server goes away.
  HttpServer server;

 private:
  std::vector<std::shared_ptr<WebRequest>> held_;
};

TEST_F(WebTest, ResponseHasStatusHeadersAndBytes) {
  const std::string packed = Gzip("{\"version\": 3}");
  server.Reply("/config", {.headers = {{"ETag", "\"3\""}, {"Content-Encoding", "gzip"}}, .body = packed});
  // Begins with a byte order mark, which `Text` drops, and ends with the byte 0xFF, which can't
  // occur in UTF-8 and becomes the replacement character U+FFFD.
  server.Reply("/text", {.body = "\xEF\xBB\xBFgr\xC3\xBC\xC3\x9F \xFF"});

  const WebRequest& asItCame = Get("/config?t=12");
  EXPECT_TRUE(asItCame.Succeeded());
  EXPECT_EQ(asItCame.Status(), 200);
  // Names of headers are compared without regard to case, and a header that is absent gives an
  // empty text, not an error.
  EXPECT_EQ(asItCame.Header("etag"), "\"3\"");
  EXPECT_EQ(asItCame.Header("absent"), "");
  EXPECT_EQ(asItCame.Bytes(), packed);
  EXPECT_EQ(Get("/config", {.unpack = true}).Text(), "{\"version\": 3}");
  EXPECT_EQ(Get("/text").Text(), "grüß \xEF\xBF\xBD");

  const auto head = WebRequest::Head(server.Address("/config"));
  EXPECT_EQ(Finish(head).Header("ETag"), "\"3\"");
  EXPECT_EQ(head->Bytes(), "");
  EXPECT_THAT(server.ReceivedLines(),
              ElementsAre("GET /config?t=12", "GET /config", "GET /text", "HEAD /config"));
}

TEST_F(WebTest, EachKindOfFailureHasItsResult) {
  server.Reply("/gone", {.status = 410, .body = "why"});
  server.Reply("/half", {.body = std::string(5000, 'x'), .cutAfter = 2000});
  server.Reply("/endless", {.body = std::string(5000, 'x'), .endless = true});
  server.Reply("/slow", {.delay = 30});
  server.Reply("/no-gzip", {.headers = {{"Content-Encoding", "gzip"}}, .body = "plain"});
  server.Reply("/circle", {.status = 302, .headers = {{"Location", "/circle"}}});
  // A redirect must not lead from the network to a local file, although requests can read such
  // files when asked directly.
  server.Reply("/to-file", {.status = 302, .headers = {{"Location", "file:///etc/passwd"}}});
  // A case that names no status or body expects 0 and nothing. This also checks that partial data
  // is dropped: "/half" delivers 2000 of its 5000 bytes, and none of them may show up in `Bytes`.
  const struct {
    std::string address;
    WebOptions options;
    WebResult result;
    int status = 0;
    std::string body;
  } cases[] = {
      {server.Address("/gone"), {}, WebResult::HttpError, 410, "why"},
      {server.Address("/half"), {}, WebResult::ConnectionError},
      {server.Address("/endless"), {.sizeLimit = 1 << 20}, WebResult::DataError},
      {server.Address("/slow"), {.timeout = 0.2f}, WebResult::ConnectionError},
      {server.Address("/slow"), {.patience = 1}, WebResult::ConnectionError},
      {server.Address("/no-gzip"), {.unpack = true}, WebResult::DataError},
      {server.Address("/circle"), {}, WebResult::ConnectionError},
      {server.Address("/to-file"), {}, WebResult::ConnectionError},
      {"http://127.0.0.1:1/", {}, WebResult::ConnectionError},
      {"ftp://127.0.0.1/file", {}, WebResult::ConnectionError},
      {"not an address", {}, WebResult::ConnectionError},
      {"", {}, WebResult::ConnectionError},
      {"/etc/passwd", {}, WebResult::HttpError, 403},
  };
  for (const auto& one : cases) {
    const auto request = WebRequest::Get(one.address, one.options);
    // Even an address that could be refused at once, such as the empty one, must first count as
    // running. The failure arrives with a later frame.
    EXPECT_EQ(request->Result(), WebResult::Running);
    EXPECT_EQ(Finish(request).Result(), one.result) << one.address;
    EXPECT_EQ(request->Status(), one.status) << one.address;
    EXPECT_EQ(request->Bytes(), one.body) << one.address;
    EXPECT_NE(request->Error(), "") << one.address;
  }
}

TEST_F(WebTest, SlowNameServerDoesntBlockFrames) {
  // The lookup takes 2 s, far more than this timeout and the 1 s allowed for a frame. A frame that
  // waited for it would show up in `longest`.
  const auto request = WebRequest::Get("http://dead.example/", {.timeout = 0.2f});
  double longest = 0;
  while (!request->IsDone()) {
    const auto start = std::chrono::steady_clock::now();
    Frame();
    longest =
        std::max(longest, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
  }
  EXPECT_EQ(request->Result(), WebResult::ConnectionError);
  EXPECT_LT(longest, 1);
}

TEST_F(WebTest, RedirectsLeadToTheFinalResponse) {
  server.Reply("/old", {.status = 301, .headers = {{"Location", "/new"}, {"ETag", "old"}}});
  server.Reply("/new", {.body = "here"});
  const WebRequest& request = Get("/old");
  EXPECT_EQ(request.Text(), "here");
  // Headers belong to the final response, so the ETag of the redirect must not remain.
  EXPECT_EQ(request.Header("ETag"), "");
}

TEST_F(WebTest, PostsCarryFormsFilesAndBytes) {
  server.Reply("/", {.body = "ok"});
  WebForm form;
  form.Add("id", "a b&c=ü");
  form.Add("customer", "7");
  EXPECT_EQ(Finish(WebRequest::Post(server.Address("/"), form)).Text(), "ok");
  // Contains the boundary that would be tried first, so the form has to move on to the one ending
  // in 1. The length is given because the text has a zero byte, where a plain C string would end.
  const std::string file("tansy-brae-part-0\0\r\n", 20);
  // A form with a file is sent in parts, in which values stay as they are. Without a file, it is a
  // single line with encoded characters.
  form.AddFile("file", file, "say \"x\"");
  Finish(WebRequest::Post(server.Address("/"), form));
  Finish(WebRequest::Post(server.Address("/"), "{}",
                          {.headers = {{"Content-Type", "application/json"}, {"token", "a\r\nb: c"}}}));
  Finish(WebRequest::Post(server.Address("/"), ""));

  const std::vector<HttpReceived> received = server.Received();
  ASSERT_EQ(received.size(), 4u);
  EXPECT_EQ(received[0].headers.at("content-type"), "application/x-www-form-urlencoded");
  EXPECT_EQ(received[0].body, "id=a%20b%26c%3D%C3%BC&customer=7");
  EXPECT_EQ(received[1].headers.at("content-type"), "multipart/form-data; boundary=tansy-brae-part-1");
  EXPECT_THAT(received[1].body, AllOf(HasSubstr("name=\"id\"\r\n\r\na b&c=ü\r\n--tansy-brae-part-1\r\n"),
                                      HasSubstr("name=\"file\"; filename=\"say %22x%22\"\r\n"),
                                      HasSubstr("\r\n\r\n" + file + "\r\n--")));
  EXPECT_EQ(received[2].headers.at("content-type"), "application/json");
  // The line break is removed from the value; otherwise "b: c" would arrive as a header of its
  // own.
  EXPECT_EQ(received[2].headers.at("token"), "ab: c");
  EXPECT_EQ(received[2].body, "{}");
  EXPECT_EQ(received[3].headers.at("content-length"), "0");
}

TEST_F(WebTest, LocalFilesAreReadOnlyInsideTheGamesFolders) {
  const std::string path = Folders::Persistent() + "/a?b %41.png";
  ASSERT_TRUE(Files::Write(path, "bytes"));
  EXPECT_EQ(Finish(WebRequest::Get(path)).Bytes(), "bytes");
  EXPECT_EQ(Finish(WebRequest::Get("file://" + Folders::Persistent() + "/a%3Fb%20%2541.png")).Bytes(),
            "bytes");
  // A missing file inside the folder gives 404, while a path that leaves the folder through ".."
  // gives 403.
  EXPECT_EQ(Finish(WebRequest::Get(path + "x")).Status(), 404);
  EXPECT_EQ(Finish(WebRequest::Get(Folders::Persistent() + "/../../etc/passwd")).Status(), 403);
}

/// Has a routine that waits for a web request. If the routine is stopped, the request is released.
class Loader : public Component {
 public:
  // The address is taken by value, because the routine lives on after the call that created it.
  // The list is only pointed to and has to outlive the routine.
  Routine Load(std::string address, std::vector<std::string>* happened) {
    const auto request = WebRequest::Get(std::move(address));
    co_await request;
    happened->push_back(request->Text());
    // The routine continues here in the middle of `Web::Poll`. Starting another request must work there, too.
    const auto other = WebRequest::Get("nowhere");
    co_await other;
    happened->push_back("ended");
  }
};

TEST_F(WebTest, RoutinesAwaitRequestsAndReleaseThemWhenStopped) {
  const Ref<Loader> loader = Scene::Create("Loader")->Add<Loader>();
  std::optional<WebAnswer> answer;
  int asked = 0;
  // As long as the answer is empty, the request keeps running and is asked about again in the next
  // frame. Two requests make 2 calls in the first frame; after one is stopped, the second frame
  // adds only 1.
  Web::AnswerWith([&](const WebCall& call) {
    ++asked;
    EXPECT_EQ(call.address, "https://pictures.example/a.png");
    return answer;
  });
  loader->Start(loader->Load("https://pictures.example/a.png", &happened));
  RoutineHandle stopped = loader->Start(loader->Load("https://pictures.example/a.png", &happened));
  Frame();
  EXPECT_EQ(asked, 2);
  loader->Stop(stopped);
  answer = WebAnswer{.body = "picture"};
  Frame();
  EXPECT_EQ(asked, 3);
  EXPECT_THAT(happened, ElementsAre("picture"));
  Frame();
  EXPECT_THAT(happened, ElementsAre("picture", "ended"));

  // If the game ends while a request is running, the request never completes.
  Web::AnswerWith(nullptr);
  server.Reply("/slow", {.delay = 30});
  const auto late = WebRequest::Get(server.Address("/slow"));
  loader->Start(loader->Load(server.Address("/slow"), &happened));
  Frame();
  // Two requests are running here: `late`, which the test holds, and the one that the routine
  // waits for.
  Restart();
  Run(0.1f);
  EXPECT_FALSE(late->IsDone());
}

}  // namespace tansy
