#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy::Osprey {

/// Sends HTTP requests, and passes the text of each response to a callback. At most four requests run at the
/// same time; others wait.
class OspreyHttpHelper : public Component {
 public:
  using Fields = OrderedMap<std::string, std::string>;
  /// Called with the text of the response, or with nullopt if the request failed.
  using Callback = std::function<void(const std::optional<std::string>& text)>;

  static Ref<OspreyHttpHelper> Instance();
  void OnCreate() override;

  /// Sends an HTTP request. If `param` is empty, it is a GET request, and `binaryData` is ignored. Otherwise,
  /// it is a POST request with a form: the fields in `param`, and `binaryData` as a file.
  void MakeRequest(const std::string& url, Callback callback, const Fields& param = {},
                   std::optional<std::string> binaryData = {}, int timeoutSecond = 10);

  static int GetCurTotalRequestCount() { return *totalRequestCount; }
  static void UseRequestCount() { ++*totalRequestCount; }
  static void RecycleRequestCount();

 private:
  Routine Request(std::string url, Callback callback, Fields param, std::optional<std::string> binaryData,
                  int timeoutSecond);

  static inline RunState<Ref<OspreyHttpHelper>> _instance;
  static inline RunState<int> totalRequestCount;
};

}  // namespace tansy::Osprey
