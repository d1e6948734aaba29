/*
 * Checks removal that gives up the order of a vector for speed, and shuffling.
 */
#include "Foundation/Collections/ListExtensions.h"

#include <gtest/gtest.h>

namespace QARVO::Common {
namespace {

TEST(Lists, LetTheLastElementTakeAFreePlace) {
    std::vector list{1, 2, 3, 4};
    // The last element, 4, moves into the gap at index 1. Later two elements are left, so index 2
    // is just past the end and throws.
    RemoveUnorderedAt(list, 1);
    EXPECT_EQ(list, (std::vector{1, 4, 3}));
    EXPECT_TRUE(RemoveUnordered(list, 3));
    EXPECT_FALSE(RemoveUnordered(list, 9));
    EXPECT_EQ(list, (std::vector{1, 4}));
    EXPECT_THROW(RemoveUnorderedAt(list, 2), Engine::RangeException);
}

TEST(Lists, KeepAllElementsWhenShuffled) {
    std::vector list{1, 2, 3, 4, 5};
    Shuffle(list);
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, (std::vector{1, 2, 3, 4, 5}));
}

}  // namespace
}  // namespace QARVO::Common
