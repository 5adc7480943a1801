#pragma once

#include <memory>
#include <string_view>

#include "engine/assets/Assets.h"

namespace tansy::OspreyCore {

/// Loads data that was made in the editor. Its key is the name of the file
/// without ".asset". Returns nullptr if it is missing, which is not an error.
template <class T>
std::shared_ptr<const T> LoadEditorAsset(std::string_view fileName) {
  const std::string_view key = fileName.substr(0, fileName.rfind('.'));
  return Assets::Has(key) ? Assets::Load<T>(key) : nullptr;
}

}  // namespace tansy::OspreyCore
