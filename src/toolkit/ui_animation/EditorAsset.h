#pragma once

#include <memory>
#include <string_view>

#include "engine/assets/Assets.h"

namespace tansy::OspreyCore {

/// Data that was made in the editor: its key is the name of its file without
/// ".asset". None when it is missing, which is no mistake.
template <class T>
std::shared_ptr<const T> LoadEditorAsset(std::string_view fileName) {
  const std::string_view key = fileName.substr(0, fileName.rfind('.'));
  return Assets::Has(key) ? Assets::Load<T>(key) : nullptr;
}

}  // namespace tansy::OspreyCore
