#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/routines/Routine.h"
#include "engine/web/WebCall.h"
#include "engine/web/WebForm.h"

namespace tansy {

class Texture;

/// One request over HTTP or HTTPS, or for a local file of the game:
///
///     const auto request = WebRequest::Get(address, {.timeout = 20});
///     co_await request;
///     if (request->Succeeded()) Show(request->Text());
///
/// It is under way from the moment it is made, and never done before the next
/// frame. Whoever holds it keeps it alive: once the last holder lets go, as a
/// stopped routine does, it is broken off and nobody hears of it again.
class WebRequest final : public Operation, public std::enable_shared_from_this<WebRequest> {
 public:
  static std::shared_ptr<WebRequest> Head(std::string address, WebOptions options = {});
  /// Also takes the full path or file URI of a file in one of the game's Folders.
  static std::shared_ptr<WebRequest> Get(std::string address, WebOptions options = {});
  static std::shared_ptr<WebRequest> Post(std::string address, const WebForm& form, WebOptions options = {});
  /// Bytes as they are; "Content-Type" in the options' headers says what they are.
  static std::shared_ptr<WebRequest> Post(std::string address, std::string body, WebOptions options = {});
  ~WebRequest() override;

  /// Whether a request can be made for this text at all.
  static bool IsAddress(std::string_view text);

  WebResult Result() const { return answer_.result; }
  bool Succeeded() const { return answer_.result == WebResult::Success; }
  /// What went wrong, for the log.
  const std::string& Error() const { return answer_.error; }

  /// 0 while no whole answer came.
  int Status() const { return answer_.status; }
  /// By name in any letter case; empty when the answer has none.
  std::string Header(std::string_view name) const;
  const std::string& Bytes() const { return answer_.body; }
  /// The body as UTF-8, without a byte-order mark.
  std::string Text() const;
  /// The body as a picture; none when it is not one.
  std::shared_ptr<Texture> DecodeTexture() const;

 private:
  friend class Web;
  static std::shared_ptr<WebRequest> Begin(WebCall call);
  WebRequest() { answer_ = {.status = 0, .result = WebResult::Running}; }
  void Complete(WebAnswer answer);

  WebAnswer answer_;
  uint64_t id_ = 0;
};

}  // namespace tansy
