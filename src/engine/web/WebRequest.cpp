/*
 * Turns calls for a web address into running operations and gives access to their answers. The
 * public starters fill in a WebCall and pass it to Begin, which registers the request with Web
 * under an id. Web::Poll later hands the answer to Complete, which stores it and ends the
 * operation; until then the status is 0 and the body is empty.
 */
#include "engine/web/WebRequest.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Utf.h"
#include "engine/graphics/ForeignPicture.h"
#include "engine/web/Web.h"

namespace tansy {

namespace {

const std::string* FindHeader(const WebHeaders& headers, std::string_view name) {
  const auto found = std::find_if(headers.begin(), headers.end(), [name](const auto& header) {
    return EqualsIgnoringCase(header.first, name);
  });
  return found == headers.end() ? nullptr : &found->second;
}

WebCall PostCall(std::string address, std::string body, const std::string& contentType, WebOptions options) {
  // A type set by the caller wins, in any letter case: with "content-type" in the options, the
  // default is not added.
  if (!FindHeader(options.headers, "Content-Type")) options.headers.emplace_back("Content-Type", contentType);
  return {"POST", std::move(address), std::move(body), std::move(options)};
}

}  // namespace

std::shared_ptr<WebRequest> WebRequest::Begin(WebCall call) {
  std::shared_ptr<WebRequest> request(new WebRequest());
  request->id_ = Web::Begin(*request, std::move(call));
  return request;
}

std::shared_ptr<WebRequest> WebRequest::Head(std::string address, WebOptions options) {
  return Begin({"HEAD", std::move(address), "", std::move(options)});
}
std::shared_ptr<WebRequest> WebRequest::Get(std::string address, WebOptions options) {
  return Begin({"GET", std::move(address), "", std::move(options)});
}
std::shared_ptr<WebRequest> WebRequest::Post(std::string address, const WebForm& form, WebOptions options) {
  WebForm::Encoded encoded = form.Encode();
  return Begin(
      PostCall(std::move(address), std::move(encoded.body), encoded.contentType, std::move(options)));
}
std::shared_ptr<WebRequest> WebRequest::Post(std::string address, std::string body, WebOptions options) {
  return Begin(PostCall(std::move(address), std::move(body), "application/octet-stream", std::move(options)));
}

WebRequest::~WebRequest() {
  // Web holds a plain pointer to this object, so an unfinished request must leave its list here.
  // Web::Poll removes an answered one before it calls Complete.
  if (!IsDone()) Web::DropRequest(id_);
}

bool WebRequest::IsAddress(std::string_view text) { return Web::IsAddress(text); }

void WebRequest::Complete(WebAnswer answer) {
  // Only a Success is changed, so a DataError stays one. A missing local file arrives as Success
  // with status 404 and becomes HttpError, but keeps its own error text.
  if (answer.result == WebResult::Success && answer.status >= 400) {
    answer.result = WebResult::HttpError;
    if (answer.error.empty()) answer.error = Format("The answer has status {0}", answer.status);
  }
  answer_ = std::move(answer);
  Finish();
}

std::string WebRequest::Header(std::string_view name) const {
  const std::string* value = FindHeader(answer_.headers, name);
  return value ? *value : "";
}

std::string WebRequest::Text() const {
  constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
  std::string_view text = answer_.body;
  if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
  return ValidUtf8(text);
}

std::shared_ptr<Texture> WebRequest::DecodeTexture() const { return DecodeForeignPicture(answer_.body); }

}  // namespace tansy
