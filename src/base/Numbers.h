#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace tansy {

/// 15 significant digits (7 for float), zeros after the point dropped, plain
/// while the decimal exponent is above -5 and below the digit count, else
/// "1E+15" or "1E-05".
std::string NumberText(double value);
std::string NumberText(float value);
/// The shortest text that reads back as the same number; plain while the decimal
/// exponent is above -5 and below 15.
std::string ExactText(double value);
std::string ExactText(float value);

/// Each takes the whole text, blanks around it and a sign allowed. Out of
/// range or anything else is "does not parse" and leaves the result untouched.
bool TryParseInt32(std::string_view text, int32_t& result);
bool TryParseInt64(std::string_view text, int64_t& result);
bool TryParseFloat(std::string_view text, float& result);
bool TryParseDouble(std::string_view text, double& result);
/// "true" and "false" in any letter case.
bool TryParseBool(std::string_view text, bool& result);

/// Ties go to the even neighbour; saturates at the ends of the range.
int32_t RoundToInt(double value);
int64_t RoundToLong(double value);
int32_t Truncate(double value);
int32_t Ceiling(double value);
int32_t Floor(double value);

/// A share of a whole: 0 to 1, and 0 for what is no number, such as 0/0.
constexpr float ToShare(float value) { return value > 0 ? (value < 1 ? value : 1) : 0; }

}  // namespace tansy
