/*
 * Checks the buffer's size limits on one thread and its order between two.
 */
#include "Foundation/Threads/ConcurrentRingBuffer.h"

#include <gtest/gtest.h>

#include <memory>

namespace QARVO::Ads {
namespace {

TEST(ConcurrentRingBuffer, HoldsAPowerOfTwo) {
    // Sizes round up to a power of two, at least 2. So 10 below becomes 16, and the seventeenth
    // item is refused.
    EXPECT_EQ(ConcurrentRingBuffer<int>(-3).Capacity(), 2);
    EXPECT_EQ(ConcurrentRingBuffer<int>(4).Capacity(), 4);

    ConcurrentRingBuffer<int> buffer(10);
    EXPECT_FALSE(buffer.TryDequeue());
    for (int i = 0; i < 16; ++i)
        EXPECT_TRUE(buffer.TryEnqueue(i));
    EXPECT_FALSE(buffer.TryEnqueue(16));
    EXPECT_EQ(buffer.TryDequeue(), 0);
    EXPECT_EQ(buffer.Count(), 15);
}

TEST(ConcurrentRingBuffer, BringsEveryItemOverInOrder) {
    constexpr int count = 20'000;
    // Eight places for 20,000 items make the threads wait for each other, and unique_ptr proves
    // that items are moved, not copied.
    ConcurrentRingBuffer<std::unique_ptr<int>> buffer(8);
    std::thread producer([&] {
        for (int i = 0; i < count; ++i)
            buffer.Enqueue(std::make_unique<int>(i));
    });

    int inOrder = 0;
    for (int i = 0; i < count; ++i)
        inOrder += *buffer.Dequeue() == i;
    producer.join();

    EXPECT_EQ(inOrder, count);
    EXPECT_EQ(buffer.Count(), 0);
}

}  // namespace
}  // namespace QARVO::Ads
