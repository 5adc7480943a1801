#pragma once

#include <string>

#include "engine/assets/ContentTest.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/util/SceneAttachment.h"

namespace tansy {

/// Runs with tables that the test defines, such as `TablesTest(R"("LootTable": [...])")`. `items` is a JSON
/// object with the templates of the items' pictures, such as `{"Wood_1": {}}`. Only these items can be
/// shown.
class TablesTest : public ContentTest {
 protected:
  explicit TablesTest(const std::string& tables, const std::string& items = "{}")
      : ContentTest({{"Resources/net_config.json", R"({"version": 1, "remoteUrl": "", )" + tables + "}"},
                     {"items/items.json", items}}) {
    Osprey::SceneAttachment::AttachRoutine(Osprey::KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    Osprey::Config::ConfigService::Initialize();
  }
};

}  // namespace tansy
