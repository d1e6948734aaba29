#pragma once

#include "Backend/Accounts/MockBackEnd.h"

namespace QARVO::Dunrail::Meta {

/// A mailbox with one letter, for trying the mail without a back end. Nothing uses it yet.
class MockMailBoxServiceResolver final : public MockRequestResolver {
public:
    MockMailBoxServiceResolver(std::string id, std::shared_ptr<Engine::HttpClient> httpClient,
                               Core::Logging::Log logger);
};

}  // namespace QARVO::Dunrail::Meta
