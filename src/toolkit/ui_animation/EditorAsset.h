#pragma once

#include <memory>
#include <string_view>

#include "engine/assets/Assets.h"

namespace tansy::OspreyCore {

/// Loads a data asset by a file name such as "GameActions.asset". The asset's key is the name without the
/// extension. Returns nullptr, without an error, if the asset is missing.
template <class T>
std::shared_ptr<const T> LoadEditorAsset(std::string_view fileName) {
  const std::string_view key = fileName.substr(0, fileName.rfind('.'));
  return Assets::Has(key) ? Assets::Load<T>(key) : nullptr;
}

}  // namespace tansy::OspreyCore
