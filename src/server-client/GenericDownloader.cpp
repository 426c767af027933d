/*
 * Runs each download as a routine tied to its owner, and keeps the handles so that StopEngine can
 * end those still under way.
 */
#include "server-client/GenericDownloader.h"

#include "engine/data/Log.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/time/Frames.h"

namespace Quendel
{
void GenericDownloader::Inject(Container& container)
{
    container.Fill(_frames, _http);
}

void GenericDownloader::DownloadText(Referable* owner, const std::string& url, int retries, OnText onOk, OnFail onFail)
{
    // Finished downloads leave the list here, before the new one joins, so it doesn't grow with
    // every file ever fetched.
    std::erase_if(_downloads, [](const Running& download) { return !download; });
    _downloads.push_back(_frames->Start(owner, Download(url, retries, std::move(onOk), std::move(onFail))));
}

void GenericDownloader::StopEngine()
{
    for (Running& download : std::exchange(_downloads, {}))
        download.Stop();
}

Routine GenericDownloader::Download(std::string url, int retries, OnText onOk, OnFail onFail)
{
    for (; retries > 0; --retries)
    {
        const HttpResponse response = co_await _http->Get(url);
        if (response.IsSuccess())
        {
            if (onOk)
                onOk(response.text);
            co_return;
        }
        LogError("ERROR DOWNLOADING " + url + " Pending retries: " + std::to_string(retries));
        // Only the last attempt reports a failure. With `retries` at 0 the loop never starts, and
        // neither callback runs.
        if (retries == 1 && onFail)
            onFail(response.status);
    }
}
} // namespace Quendel
