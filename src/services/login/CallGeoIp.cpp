/*
 * Finds the player's location by asking a web service and keeps the reply text in the preferences.
 * Localize answers from the stored text if it can be read, and in either case starts LookUp as a
 * routine to renew it. Whether LookUp still holds a callback decides if its result also becomes
 * the current _geoData.
 */
#include "services/login/CallGeoIp.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"
#include "server-client/CoreServerSettings.h"

namespace Quendel
{
namespace
{
const std::string cacheKey = "geoip_data";

// Gives nullopt for text that does not parse, so callers need not catch JsonError.
std::optional<GeoIpResult> Read(const std::string& text)
{
    try
    {
        GeoIpResult result;
        FromJson(text, result);
        return result;
    }
    catch (const JsonError&)
    {
        return std::nullopt;
    }
}
} // namespace

void GeoIpResult::Describe(Fields& fields)
{
    fields("geoplugin_request", geoplugin_request)("geoplugin_status", geoplugin_status);
    fields("geoplugin_credit", geoplugin_credit)("geoplugin_city", geoplugin_city);
    fields("geoplugin_region", geoplugin_region)("geoplugin_areaCode", geoplugin_areaCode);
    fields("geoplugin_dmaCode", geoplugin_dmaCode)("geoplugin_countryCode", geoplugin_countryCode);
    fields("geoplugin_countryName", geoplugin_countryName)("geoplugin_continentCode", geoplugin_continentCode);
    fields("geoplugin_latitude", geoplugin_latitude)("geoplugin_longitude", geoplugin_longitude);
    fields("geoplugin_regionCode", geoplugin_regionCode)("geoplugin_regionName", geoplugin_regionName);
    fields("geoplugin_currencyCode", geoplugin_currencyCode)("geoplugin_currencySymbol", geoplugin_currencySymbol);
    fields("geoplugin_currencySymbol_UTF8", geoplugin_currencySymbol_UTF8);
    fields("geoplugin_currencyConverter", geoplugin_currencyConverter);
}

void CallGeoIp::Inject(Container& container)
{
    container.Fill(_frames, _http, _preferences, _analytics);
    _settings = &container.Get<Settings>().Get<CoreServerSettings>();
}

void CallGeoIp::Localize(OnDone onDone)
{
    // The default "-" is not valid JSON, so a first start counts as having nothing cached.
    const std::optional<GeoIpResult> cached = Read(_preferences->GetString(cacheKey, "-"));
    // Without a cached result this resets to the defaults, with "ND" as country code.
    _geoData = cached.value_or(GeoIpResult());
    if (cached)
    {
        LogInfo("GEO IP CACHED!");
        // The exchange empties onDone before the call, so LookUp gets an empty function and the
        // caller is not answered twice.
        if (onDone)
            std::exchange(onDone, nullptr)(true);
    }
    _frames->Start(this, LookUp(onDone));
}

Routine CallGeoIp::LookUp(OnDone onDone)
{
    LogInfo("#networking# Calling geo ip...");
    const HttpResponse response = co_await _http->Get(_settings->GeoIpURL());
    LogInfo("#networking# Geo ip result: " + response.text);

    const bool isAnswered = response.status == 200;
    const std::optional<GeoIpResult> result = isAnswered ? Read(response.text) : std::nullopt;
    // Stores the raw text, which the next start passes through the same Read. Unreadable text
    // never replaces a good entry.
    if (result)
        _preferences->SetString(cacheKey, response.text);
    // The caller already has the cached location, so _geoData keeps it for this run and the new
    // one counts from the next start.
    if (!onDone)
        co_return;

    // Status 200 with unreadable text sends the event; a 503, say, only leads to onDone(false).
    if (result)
        _geoData = *result;
    else if (isAnswered)
        _analytics->SendEvent(ErrorEvent{"GEOIP_FAILED", ErrorEvent::ESeverity::Error, "Failed to get Geo IP"});
    onDone(result.has_value());
}
} // namespace Quendel
