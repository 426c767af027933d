#pragma once

#include "core-runtime/time/TimeService.h"
#include "engine/objects/Service.h"

#include <functional>
#include <string>

namespace Quendel
{
struct CoreServerSettings;
class Fields;
class Frames;
class Http;
class IAnalyticsProvider;
class Preferences;
class Routine;

/// Where the player is, under the keys of the service that says so.
struct GeoIpResult
{
    std::string geoplugin_request;
    std::string geoplugin_status;
    std::string geoplugin_credit;
    std::string geoplugin_city;
    std::string geoplugin_region;
    std::string geoplugin_areaCode;
    std::string geoplugin_dmaCode;
    std::string geoplugin_countryCode = "ND";
    std::string geoplugin_countryName = "No disp";
    std::string geoplugin_continentCode = "ND";
    std::string geoplugin_latitude;
    std::string geoplugin_longitude;
    std::string geoplugin_regionCode;
    std::string geoplugin_regionName;
    std::string geoplugin_currencyCode;
    std::string geoplugin_currencySymbol;
    std::string geoplugin_currencySymbol_UTF8;
    std::string geoplugin_currencyConverter;

    void Describe(Fields& fields);
};

/// Finds out the player's country.
class CallGeoIp : public Service, public IPlayerCountry
{
public:
    using OnDone = std::function<void(bool isKnown)>;

    /// Answers at once with what an earlier start found out, else when the service has answered or failed.
    /// It asks the service in any case, for the next start.
    void Localize(OnDone onDone);

    const GeoIpResult& GeoData() const { return _geoData; }
    std::string CountryCode() const override { return _geoData.geoplugin_countryCode; }

private:
    void Inject(Container& container) override;
    Routine LookUp(OnDone onDone);

    Frames* _frames = nullptr;
    Http* _http = nullptr;
    Preferences* _preferences = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
    const CoreServerSettings* _settings = nullptr;

    GeoIpResult _geoData;
};
} // namespace Quendel
