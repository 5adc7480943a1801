#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy::Osprey {

/// Sends small requests and returns the text of the response. At most four requests run at the same time;
/// others wait.
class OspreyHttpHelper : public Component {
 public:
  using Fields = OrderedMap<std::string, std::string>;
  /// Called with the text of the response, or with nullopt if the request failed.
  using Callback = std::function<void(const std::optional<std::string>& text)>;

  static Ref<OspreyHttpHelper> Instance();
  void OnCreate() override;

  /// Sends a request: a form with the fields in `param`, or a GET request if `param` is empty. `binaryData`
  /// is sent as a file in the form, so it is ignored if `param` is empty.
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
