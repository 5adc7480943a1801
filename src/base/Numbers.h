#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace tansy {

/// Formats a number with 15 significant digits (7 for float), without trailing zeros. Numbers with more
/// digits before the decimal point get a form like "1E+15", and very small numbers one like "1E-05".
std::string NumberText(double value);
std::string NumberText(float value);
/// Returns the shortest text that reads back as the same number. Very small and very large numbers get a form
/// like "1E-05" or "1E+15".
std::string ExactText(double value);
std::string ExactText(float value);

// Functions that read a whole text as a number. A sign and blanks around the number are allowed. If the text
// is anything else or the number is out of range, they return false and leave `result` unchanged.
bool TryParseInt32(std::string_view text, int32_t& result);
bool TryParseInt64(std::string_view text, int64_t& result);
bool TryParseFloat(std::string_view text, float& result);
bool TryParseDouble(std::string_view text, double& result);
/// Reads "true" or "false" in any letter case.
bool TryParseBool(std::string_view text, bool& result);

// Conversions to integers. A result outside the range of the type becomes its lowest or highest value.
// `RoundToInt` and `RoundToLong` round halves to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4.
int32_t RoundToInt(double value);
int64_t RoundToLong(double value);
int32_t Truncate(double value);
int32_t Ceiling(double value);
int32_t Floor(double value);

/// Limits a fraction to the range from 0 to 1. Returns 0 for NaN, such as 0/0.
constexpr float ToShare(float value) { return value > 0 ? (value < 1 ? value : 1) : 0; }

}  // namespace tansy
