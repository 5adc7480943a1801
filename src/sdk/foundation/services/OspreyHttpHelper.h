#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy::Osprey {

/// Sends small requests and gives back their text. At most four are under way at
/// once; the others wait for their turn.
class OspreyHttpHelper : public Component {
 public:
  using Fields = OrderedMap<std::string, std::string>;
  /// None when the request failed.
  using Callback = std::function<void(const std::optional<std::string>& text)>;

  static Ref<OspreyHttpHelper> Instance();
  void OnCreate() override;

  /// A form when there are fields, else a plain request; the file needs a form.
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
