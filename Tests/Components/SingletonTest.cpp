/*
 * Checks that a lazily made singleton is initialised once under concurrent first calls, and that a
 * failed initialisation is tried again at the next call.
 */
#include "Foundation/Singletons/Singleton.h"

#include <gtest/gtest.h>

#include <thread>
#include <vector>

namespace QARVO::Components::Singletons {
namespace {

class Slow final : public Singleton<Slow> {
public:
    int Starts = 0;
    bool IsReady = false;

private:
    friend class Singleton;
    Slow() = default;
    void Initialize() override {
        // Asking for the instance from within its own initialisation must return this object and
        // neither wait for itself nor start a second one.
        EXPECT_EQ(&Instance(), this);
        ++Starts;
        // Holds the start open, so that the other threads ask while IsReady is still false.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        IsReady = true;
    }
};

TEST(Singleton, IsMadeOnceAndNeverHandedOutHalfMade) {
    std::vector<std::jthread> askers;
    for (int i = 0; i < 8; ++i)
        askers.emplace_back([] { EXPECT_TRUE(Slow::Instance().IsReady); });
    // Destroying a jthread joins it, so Starts is read after the askers are done.
    askers.clear();
    EXPECT_EQ(Slow::Instance().Starts, 1);
}

class FailsAtFirst final : public Singleton<FailsAtFirst> {
    friend class Singleton;
    FailsAtFirst() = default;
    void Initialize() override {
        // Static, so it outlasts the failed object: exchange returns false once, then true.
        if (!std::exchange(_hasFailed, true))
            throw std::runtime_error("no disk");
    }
    static inline bool _hasFailed = false;
};

TEST(Singleton, IsMadeAnewAfterAFailure) {
    EXPECT_THROW(FailsAtFirst::Instance(), std::runtime_error);
    EXPECT_NO_THROW(FailsAtFirst::Instance());
}

}  // namespace
}  // namespace QARVO::Components::Singletons
