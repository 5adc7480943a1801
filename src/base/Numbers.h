#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace tansy {

/// Formats a number with 15 significant digits (7 for float), without trailing zeros. Exponents
/// from -4 up to the number of digits give plain notation, all others "1E+15" or "1E-05".
std::string NumberText(double value);
std::string NumberText(float value);
/// Returns the shortest text that reads back as the same number. Exponents from -4 to 14 give plain notation.
std::string ExactText(double value);
std::string ExactText(float value);

/// Read the whole text as a number; blanks around it and a sign are allowed. Return false
/// and leave `result` unchanged if the text is anything else or the number is out of range.
bool TryParseInt32(std::string_view text, int32_t& result);
bool TryParseInt64(std::string_view text, int64_t& result);
bool TryParseFloat(std::string_view text, float& result);
bool TryParseDouble(std::string_view text, double& result);
/// Accepts "true" and "false" in any letter case.
bool TryParseBool(std::string_view text, bool& result);

/// Round ties to the even neighbour. All conversions below saturate at the ends of the range.
int32_t RoundToInt(double value);
int64_t RoundToLong(double value);
int32_t Truncate(double value);
int32_t Ceiling(double value);
int32_t Floor(double value);

/// Limits a share to the range from 0 to 1. NaN, such as 0/0, gives 0.
constexpr float ToShare(float value) { return value > 0 ? (value < 1 ? value : 1) : 0; }

}  // namespace tansy
