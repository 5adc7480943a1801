#include "engine/web/HttpTransfers.h"

#include <curl/curl.h>
#include <map>

#include "base/Utf.h"

namespace tansy {

namespace {

constexpr size_t LongestHead = size_t{256} << 10;
constexpr long MostRedirects = 5;

struct FreeList {
  void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};
using HeaderLines = std::unique_ptr<curl_slist, FreeList>;

HeaderLines LinesOf(const WebHeaders& headers) {
  HeaderLines lines;
  const auto add = [&lines](std::string line) {
    // Remove line breaks, since they would start another header.
    std::erase_if(line, [](char c) { return c == '\r' || c == '\n' || c == '\0'; });
    lines.reset(curl_slist_append(lines.release(), line.c_str()));
  };
  // For curl, a header without a value has to be written as "name;".
  for (const auto& [name, value] : headers) add(value.empty() ? name + ";" : name + ": " + value);
  // Keep curl from asking the server whether it may send a long body: many servers never answer that
  // question.
  add("Expect:");
  return lines;
}

}  // namespace

/// A request on the network, with the data that curl reads and writes while the request runs.
struct HttpTransfers::Transfer {
  Transfer(uint64_t ofRequest, const WebCall& call)
      : id(ofRequest),
        body(call.body),
        sizeLimit(call.options.sizeLimit),
        lines(LinesOf(call.options.headers)) {
    answer.status = 0;
    const std::string address = CleanAddress(call.address).value_or("");
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_HTTPHEADER, lines.get());
    set(CURLOPT_USERAGENT, "Tansy Brae");
    set(CURLOPT_NOSIGNAL, 1L);
    // When a request is cancelled or takes too long, end it without waiting for the name server.
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_TCP_KEEPALIVE, 1L);
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(call.options.timeout * 1000));
    set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(call.options.patience));
    set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(call.options.patience));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    if (call.options.unpack) set(CURLOPT_ACCEPT_ENCODING, "");

    // Follows redirects, but never from HTTPS to plain HTTP.
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, MostRedirects);
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, ToLower(address).starts_with("https:") ? "https" : "http,https");
    set(CURLOPT_SSL_VERIFYPEER, 1L);
    // Use only the file that contains all certificates. If a folder of certificates is set, too, curl can't
    // cache them and reads all of them again for each request.
    set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
    set(CURLOPT_SSL_VERIFYHOST, 2L);

    if (call.method == "HEAD") set(CURLOPT_NOBODY, 1L);
    if (call.method == "POST") {
      set(CURLOPT_POST, 1L);
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
      set(CURLOPT_POSTFIELDS, body.data());
    }
    set(CURLOPT_HEADERFUNCTION, &TakeHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &TakeBody);
    set(CURLOPT_WRITEDATA, this);
  }
  ~Transfer() { curl_easy_cleanup(handle); }
  Transfer(const Transfer&) = delete;

  static size_t TakeHeader(const char* bytes, size_t, size_t count, void* transfer) {
    return static_cast<Transfer*>(transfer)->TakeHeaderLine({bytes, count}) ? count : 0;
  }
  static size_t TakeBody(const char* bytes, size_t, size_t count, void* transfer) {
    Transfer& self = *static_cast<Transfer*>(transfer);
    self.isTooLong = count > self.sizeLimit - self.answer.body.size();
    if (self.isTooLong) return 0;
    self.answer.body.append(bytes, count);
    return count;
  }
  bool TakeHeaderLine(std::string_view line) {
    headSize += line.size();
    if (headSize > LongestHead) return false;
    // Drops the headers of redirects and interim responses: only the last response counts.
    if (line.starts_with("HTTP/")) answer.headers.clear();
    const size_t colon = line.find(':');
    if (colon != std::string_view::npos)
      answer.headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    return true;
  }

  WebAnswer End(CURLcode code) {
    if (code == CURLE_OK) {
      long status = 0;
      curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
      answer.status = static_cast<int>(status);
      return std::move(answer);
    }
    const bool isData = isTooLong || code == CURLE_BAD_CONTENT_ENCODING;
    return {.status = 0,
            .result = isData ? WebResult::DataError : WebResult::ConnectionError,
            .error = isTooLong ? "The body is too long" : curl_easy_strerror(code)};
  }

  uint64_t id;
  std::string body;
  size_t sizeLimit;
  size_t headSize = 0;
  bool isTooLong = false;
  HeaderLines lines;
  WebAnswer answer;
  CURL* handle = curl_easy_init();
};

struct HttpTransfers::Network {
  Network() {
    [[maybe_unused]] static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
  }
  ~Network() {
    while (!transfers.empty()) Remove(transfers.begin()->first);
    curl_multi_cleanup(multi);
  }
  void Remove(uint64_t id) {
    const auto place = transfers.find(id);
    if (place == transfers.end()) return;
    curl_multi_remove_handle(multi, place->second.handle);
    transfers.erase(place);
  }

  CURLM* multi;
  std::map<uint64_t, Transfer> transfers;
};

HttpTransfers::HttpTransfers() : network_(std::make_unique<Network>()) {}
HttpTransfers::~HttpTransfers() = default;

void HttpTransfers::Begin(uint64_t id, const WebCall& call) {
  const Transfer& transfer = network_->transfers.try_emplace(id, id, call).first->second;
  curl_multi_add_handle(network_->multi, transfer.handle);
}

void HttpTransfers::Cancel(uint64_t id) { network_->Remove(id); }

std::vector<std::pair<uint64_t, WebAnswer>> HttpTransfers::Poll() {
  std::vector<std::pair<uint64_t, WebAnswer>> ended;
  int running = 0, waiting = 0;
  curl_multi_perform(network_->multi, &running);
  while (const CURLMsg* message = curl_multi_info_read(network_->multi, &waiting)) {
    if (message->msg != CURLMSG_DONE) continue;
    const CURLcode code = message->data.result;
    Transfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    ended.emplace_back(transfer->id, transfer->End(code));
    network_->Remove(transfer->id);
  }
  return ended;
}

std::optional<std::string> HttpTransfers::CleanAddress(std::string_view text) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
  if (curl_url_set(parts.get(), CURLUPART_URL, std::string(text).c_str(),
                   CURLU_URLENCODE | CURLU_ALLOW_SPACE))
    return {};
  const auto part = [&parts](CURLUPart which) {
    char* value = nullptr;
    if (curl_url_get(parts.get(), which, &value, 0)) return std::string();
    const std::unique_ptr<char, decltype(&curl_free)> owned(value, &curl_free);
    return std::string(value);
  };
  const std::string scheme = part(CURLUPART_SCHEME);
  if ((scheme != "http" && scheme != "https") || part(CURLUPART_HOST).empty()) return {};
  return part(CURLUPART_URL);
}

}  // namespace tansy
