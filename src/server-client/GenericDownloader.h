#pragma once

#include "engine/objects/Service.h"
#include "engine/time/Routine.h"

#include <functional>
#include <string>

namespace Quendel
{
class Frames;
class Http;

/// Fetches a text file, and asks again at once when that fails.
class GenericDownloader : public Service
{
public:
    using OnText = std::function<void(const std::string& text)>;
    /// The HTTP status of the last attempt; 0 if that got no answer.
    using OnFail = std::function<void(int status)>;

    /// `retries` counts all attempts. Neither callback runs once the owner is gone.
    void DownloadText(Referable* owner, const std::string& url, int retries, OnText onOk, OnFail onFail);
    /// Ends every download, without a callback.
    void StopEngine();

private:
    void Inject(Container& container) override;
    Routine Download(std::string url, int retries, OnText onOk, OnFail onFail);

    Frames* _frames = nullptr;
    Http* _http = nullptr;
    std::vector<Running> _downloads;
};
} // namespace Quendel
