#pragma once

// FOR_EACH(macro, a, b, …) expands to macro(a) macro(b) …, for up to 352 items.
//
// A macro cannot expand itself: sixteen of them take an item each, and the last one leaves the rest to the
// next scan of the text. Every scan costs time in every file, so there are no more of them than long lists
// need.

#define FOR_EACH(macro, ...) __VA_OPT__(FOR_EACH_SCAN(FOR_EACH_1(macro, __VA_ARGS__)))

#define FOR_EACH_1(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_2(macro, __VA_ARGS__))
#define FOR_EACH_2(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_3(macro, __VA_ARGS__))
#define FOR_EACH_3(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_4(macro, __VA_ARGS__))
#define FOR_EACH_4(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_5(macro, __VA_ARGS__))
#define FOR_EACH_5(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_6(macro, __VA_ARGS__))
#define FOR_EACH_6(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_7(macro, __VA_ARGS__))
#define FOR_EACH_7(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_8(macro, __VA_ARGS__))
#define FOR_EACH_8(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_9(macro, __VA_ARGS__))
#define FOR_EACH_9(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_10(macro, __VA_ARGS__))
#define FOR_EACH_10(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_11(macro, __VA_ARGS__))
#define FOR_EACH_11(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_12(macro, __VA_ARGS__))
#define FOR_EACH_12(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_13(macro, __VA_ARGS__))
#define FOR_EACH_13(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_14(macro, __VA_ARGS__))
#define FOR_EACH_14(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_15(macro, __VA_ARGS__))
#define FOR_EACH_15(macro, item, ...) macro(item) __VA_OPT__(FOR_EACH_16(macro, __VA_ARGS__))
#define FOR_EACH_16(macro, item, ...) \
  macro(item) __VA_OPT__(FOR_EACH_AGAIN FOR_EACH_PARENS(macro, __VA_ARGS__))
#define FOR_EACH_AGAIN() FOR_EACH_1
#define FOR_EACH_PARENS ()

#define FOR_EACH_SCAN(...) FOR_EACH_SCAN_5(FOR_EACH_SCAN_5(FOR_EACH_SCAN_5(FOR_EACH_SCAN_5(__VA_ARGS__))))
#define FOR_EACH_SCAN_5(...) FOR_EACH_SCAN_1(FOR_EACH_SCAN_1(FOR_EACH_SCAN_1(FOR_EACH_SCAN_1(__VA_ARGS__))))
#define FOR_EACH_SCAN_1(...) __VA_ARGS__
