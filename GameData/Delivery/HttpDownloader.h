#pragma once

#include "Engine/Cancellation.h"
#include "Foundation/Logging/Log.h"

#include <memory>
#include <string>

namespace QARVO::HTTP {
struct IHttpRequester;
}

namespace QARVO::Tolvar {

/// Where a document lies, and what of that may be shown when its address holds a secret.
struct DownloadAddress {
    DownloadAddress(std::string address) : Url(address), Shown(std::move(address)) {}
    DownloadAddress(std::string url, std::string shown, std::string secret)
        : Url(std::move(url)), Shown(std::move(shown)), Secret(std::move(secret)) {}

    std::string Url;
    std::string Shown;
    std::string Secret;
};

struct IDownloader {
    virtual ~IDownloader() = default;
    /// The whole document. Workers call this: it waits.
    virtual std::string Download(const DownloadAddress& address,
                                 const Engine::CancellationToken& cancellation) const = 0;
};

/// Turns answers of the service into documents or errors.
class HttpDownloader final : public IDownloader {
public:
    HttpDownloader(Core::Logging::Log logger, std::shared_ptr<HTTP::IHttpRequester> requester)
        : _logger(std::move(logger)), _requester(std::move(requester)) {}
    std::string Download(const DownloadAddress& address, const Engine::CancellationToken& cancellation) const override;

private:
    Core::Logging::Log _logger;
    std::shared_ptr<HTTP::IHttpRequester> _requester;
};

}  // namespace QARVO::Tolvar
