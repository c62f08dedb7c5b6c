#pragma once

// What content files may say of a field, beyond what its type tells. The game does not start with files that
// say something else.
namespace types {

// No number in a content file is farther from 0.
constexpr double LargestFigure = 1'000'000;
// For a whole one called "count" or "amount", which says how many things to make, unless it has a Within.
constexpr double LargestCount = 10'000;

// On a field that is a number. Both ends are allowed.
struct Within {
  double least;
  double most = LargestFigure;
};

// On a list that needs at least one item.
struct NotEmpty {};

// On a list of records, of which no two may have the same in that field.
struct DistinctBy {
  const char* field;
};

// On a reference that its class can do without. All others must refer to something.
struct MayBeEmpty {};

}  // namespace types
