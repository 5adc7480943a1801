#pragma once

// TANSY_FOR_EACH(macro, a, b, c) expands to macro(a) macro(b) macro(c), for up to 340 arguments. The
// preprocessor unfolds one argument per scan; the TANSY_EXPAND macros make it scan often enough.
#define TANSY_PARENS ()
#define TANSY_EXPAND(...) TANSY_EXPAND4(TANSY_EXPAND4(TANSY_EXPAND4(TANSY_EXPAND4(__VA_ARGS__))))
#define TANSY_EXPAND4(...) TANSY_EXPAND3(TANSY_EXPAND3(TANSY_EXPAND3(TANSY_EXPAND3(__VA_ARGS__))))
#define TANSY_EXPAND3(...) TANSY_EXPAND2(TANSY_EXPAND2(TANSY_EXPAND2(TANSY_EXPAND2(__VA_ARGS__))))
#define TANSY_EXPAND2(...) TANSY_EXPAND1(TANSY_EXPAND1(TANSY_EXPAND1(TANSY_EXPAND1(__VA_ARGS__))))
#define TANSY_EXPAND1(...) __VA_ARGS__

#define TANSY_FOR_EACH(macro, ...) __VA_OPT__(TANSY_EXPAND(TANSY_FOR_EACH_STEP(macro, __VA_ARGS__)))
#define TANSY_FOR_EACH_STEP(macro, first, ...) \
  macro(first) __VA_OPT__(TANSY_FOR_EACH_AGAIN TANSY_PARENS(macro, __VA_ARGS__))
#define TANSY_FOR_EACH_AGAIN() TANSY_FOR_EACH_STEP

// TANSY_IF_LIST(x, yes, no) expands to `yes` if x stands in parentheses, otherwise to `no`.
#define TANSY_IF_LIST(x, yes, no) TANSY_THIRD_OF(TANSY_TWO_ARGUMENTS x, yes, no, )
#define TANSY_TWO_ARGUMENTS(...) ~, ~
#define TANSY_THIRD_OF(...) TANSY_THIRD(__VA_ARGS__)
#define TANSY_THIRD(a, b, c, ...) c
