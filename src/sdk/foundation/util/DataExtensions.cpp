/*
 * Reads values from JSON objects with a fallback, and switches components that may be gone.
 */
#include "sdk/foundation/util/DataExtensions.h"

#include "base/Numbers.h"

namespace tansy {

int DataExtensions::GetInt(const Json& dict, std::string_view key, int defaultValue) {
  const Json* const value = dict.Find(key);
  if (!value) return defaultValue;
  int32_t number = 0;
  TryParseInt32(value->ToText(), number);
  return number;
}

std::string DataExtensions::GetString(const Json& dict, std::string_view key,
                                      const std::string& defaultValue) {
  const Json* const value = dict.Find(key);
  // Unlike in `GetInt`, a key whose value is null gives the default, just like an absent key.
  return value && !value->IsNull() ? value->ToText() : defaultValue;
}

bool FenwickExtenstions::SetActive(Ref<Component> component, bool flag) {
  if (component) component->Object().SetActive(flag);
  // The result tells whether the component exists, not whether its state changed.
  return component.Exists();
}

bool FenwickExtenstions::SetEnable(Ref<Component> component, bool flag) {
  if (component) component->SetEnabled(flag);
  return component.Exists();
}

}  // namespace tansy
