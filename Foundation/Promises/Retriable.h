#pragma once

#include "Foundation/Promises/Promise.h"

namespace QARVO::Common {

/// Tries again while the failure is one that is worth it. Nothing uses it yet.
struct Retriable {
    static constexpr int DefaultMaxRetries = 3;

    template <class T, class E>
    using PromiseMaker = std::function<std::shared_ptr<Promise<T, E>>(IStepTaskHost&)>;  // one attempt
    template <class T, class E>
    using PromiseMakerWithoutHandler = std::function<std::shared_ptr<Promise<T, E>>()>;
    template <class E>
    using RetryErrorChecker = std::function<bool(const E&)>;  // whether to try again after this error
    template <class E>
    using RetryErrorLogger = std::function<void(const E&)>;

    template <class T, class E>
    struct Config {
        int maxRetries = DefaultMaxRetries;  // after the first retry, so there are up to two more attempts
        PromiseMaker<T, E> makePromise;
        RetryErrorChecker<E> retryErrorChecker;
        RetryErrorLogger<E> retryErrorLogger;  // may be empty

        std::shared_ptr<Promise<T, E>> HandleAndReturn(IStepTaskHost& host) const { return Execute(host, *this); }
    };

    template <class T, class E>
    static Config<T, E> Make(PromiseMaker<T, E> makePromise, RetryErrorChecker<E> retryErrorChecker,
                             int maxRetries = DefaultMaxRetries, RetryErrorLogger<E> retryErrorLogger = {}) {
        return {maxRetries, std::move(makePromise), std::move(retryErrorChecker), std::move(retryErrorLogger)};
    }
    template <class T, class E>
    static Config<T, E> Make(PromiseMakerWithoutHandler<T, E> makePromise, RetryErrorChecker<E> retryErrorChecker,
                             int maxRetries = DefaultMaxRetries, RetryErrorLogger<E> retryErrorLogger = {}) {
        return Make<T, E>(PromiseMaker<T, E>([make = std::move(makePromise)](IStepTaskHost&) { return make(); }),
                          std::move(retryErrorChecker), maxRetries, std::move(retryErrorLogger));
    }

    /// The promise stays pending for ever when an attempt can't even be made; the log tells why.
    template <class T, class E>
    static std::shared_ptr<Promise<T, E>> Execute(IStepTaskHost& host, Config<T, E> config) {
        auto result = std::make_shared<DeferredOf<T, E>>();
        host.StartStepTask(Attempt(&host, std::move(config), result));
        return result;
    }

private:
    template <class T, class E>
    static Engine::Routine Attempt(IStepTaskHost* host, Config<T, E> config, std::shared_ptr<DeferredOf<T, E>> result) {
        for (int retries = 0;; ++retries) {
            const std::shared_ptr<Promise<T, E>> promise = config.makePromise(*host);
            std::vector<std::shared_ptr<IPromise>> waitedFor(1, promise);
            co_await WaitForPromise(std::move(waitedFor));
            if (promise->Resolved()) {
                result->Resolve(promise->Value());
                co_return;
            }
            if (retries > config.maxRetries || !config.retryErrorChecker(promise->Error())) {
                result->Reject(promise->Error());
                co_return;
            }
            if (config.retryErrorLogger)
                config.retryErrorLogger(promise->Error());
        }
    }
};

}  // namespace QARVO::Common
