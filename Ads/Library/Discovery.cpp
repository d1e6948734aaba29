/*
 * Creates an object of each usable candidate class, asks it whether it is valid, and returns the
 * one that says yes. With none or several it logs an error and returns null, so the caller must be
 * ready for null.
 */
#include "Ads/Library/Discovery.h"

namespace QARVO::Ads::Utility {

std::shared_ptr<void> Utils::Only(const Core::Logging::Log& logger, const Types& candidates,
                                  bool (*isValid)(const std::shared_ptr<void>&)) {
    std::vector<std::pair<const Engine::TypeInfo*, std::shared_ptr<void>>> valid;
    for (const Engine::TypeInfo* type : candidates) {
        if (type->isAbstract || !type->isDescribed)
            continue;
        try {
            // A class marked with MadeWithLog brings its own factory, because its constructor
            // takes the log.
            const MadeWithLog* const withLog = type->markers.Find<MadeWithLog>();
            auto made = withLog ? withLog->make(logger) : type->MakeShared();
            if (!made)
                logger.ErrorFormat("Could not create provider of type {0}", type->name);
            else if (isValid(made))
                valid.emplace_back(type, std::move(made));
        } catch (const std::exception& failure) {
            // A class that throws while it is made or checked is passed over, and the rest still
            // get their turn.
            logger.ErrorFormat("Exception while creating instance of type {0}. {1}", type->name, failure.what());
        }
    }

    if (valid.size() == 1)
        return valid.front().second;
    if (valid.empty()) {
        logger.Error("Could not find any valid provider!");
        return nullptr;
    }
    // Choosing one of several would make the result depend on the order of the candidates.
    logger.Error("We found multiple valid providers. This should not happen. The found types are:");
    for (const auto& [type, made] : valid)
        logger.Error(type->name);
    return nullptr;
}

}  // namespace QARVO::Ads::Utility
