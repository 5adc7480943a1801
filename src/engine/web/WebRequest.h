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

/// A request over HTTP or HTTPS, or for a local file of the game:
///
///     const auto request = WebRequest::Get(address, {.timeout = 20});
///     co_await request;
///     if (request->Succeeded()) Show(request->Text());
///
/// It starts when it is created, and never completes before the next frame. When its last owner releases it,
/// for example because a routine was stopped, the request is cancelled and never completes.
class WebRequest final : public Operation, public std::enable_shared_from_this<WebRequest> {
 public:
  static std::shared_ptr<WebRequest> Head(std::string address, WebOptions options = {});
  /// Starts a GET request. The address can also be the full path or the file URI of a file in one of the
  /// game's `Folders`.
  static std::shared_ptr<WebRequest> Get(std::string address, WebOptions options = {});
  static std::shared_ptr<WebRequest> Post(std::string address, const WebForm& form, WebOptions options = {});
  /// Starts a POST request that sends the bytes of `body` unchanged. The header "Content-Type" in `options`
  /// can name their type.
  static std::shared_ptr<WebRequest> Post(std::string address, std::string body, WebOptions options = {});
  ~WebRequest() override;

  /// Whether a request can be made for this text: it is an HTTP or HTTPS URL, or the path of a local file.
  static bool IsAddress(std::string_view text);

  WebResult Result() const { return answer_.result; }
  bool Succeeded() const { return answer_.result == WebResult::Success; }
  /// Describes what went wrong, for the log.
  const std::string& Error() const { return answer_.error; }

  /// Returns the HTTP status; 0 if no complete response has arrived.
  int Status() const { return answer_.status; }
  /// Returns the value of the header with this name in any letter case; empty if the response lacks it.
  std::string Header(std::string_view name) const;
  const std::string& Bytes() const { return answer_.body; }
  /// Returns the body as UTF-8, without a byte-order mark.
  std::string Text() const;
  /// Returns the body as a picture; nullptr if it can't be decoded or has more than 2048 x 2048 pixels.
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
