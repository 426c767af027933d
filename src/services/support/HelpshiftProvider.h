#pragma once

#include "engine/data/Json.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class ISupport;
class Preferences;
class PushMessaging;
struct PushMessage;
class UserModel;

struct HelpshiftSettings
{
    enum class YesNo
    {
        yes,
        no,
    };
    enum class ContactUs
    {
        always,
        never,
        after_viewing_faqs,
        after_marking_answer_unhelpful,
    };

    /// What the help desk is told when it is installed, in its own words.
    struct InstallConfig
    {
        YesNo enableInAppNotification = YesNo::yes;
        YesNo enableDefaultFallbackLanguage = YesNo::yes;
        YesNo disableEntryExitAnimations = YesNo::no;
        YesNo enableInboxPolling = YesNo::no;
        YesNo enableLogging = YesNo::yes;
        YesNo enableAutomaticThemeSwitching = YesNo::yes;
        YesNo disableErrorReporting = YesNo::no;
        int screenOrientation = 1; // -1 any, 0 landscape, 1 portrait
        std::vector<std::string> supportedFileFormats = {"token"};

        void Describe(Fields& fields);
    };

    /// The same for each of its screens.
    struct ApiConfig
    {
        ContactUs enableContactUs = ContactUs::after_viewing_faqs;
        YesNo gotoConversationAfterContactUs = YesNo::no;
        YesNo requireEmail = YesNo::no;
        YesNo hideNameAndEmail = YesNo::no;
        YesNo enableFullPrivacy = YesNo::no;
        YesNo showSearchOnNewConversation = YesNo::no;
        YesNo showConversationResolutionQuestion = YesNo::yes;
        YesNo enableTypingIndicator = YesNo::yes;
        YesNo showConversationInfoScreen = YesNo::yes;

        void Describe(Fields& fields);
    };

    std::string apiKey;
    std::string domainName;
    std::string appIdAndroid;
    InstallConfig install;
    ApiConfig api;

    JsonValue MapInstallConfig() const { return ToJsonValue(install); }
    JsonValue MapApiConfig() const { return ToJsonValue(api); }
    void Describe(Fields& fields);
};

inline std::vector<std::string_view> Names(HelpshiftSettings::YesNo)
{
    return {"yes", "no"};
}

inline std::vector<std::string_view> Names(HelpshiftSettings::ContactUs)
{
    return {"always", "never", "after_viewing_faqs", "after_marking_answer_unhelpful"};
}

/// Opens the help desk as the player's account, and hands it the push messages that are its own.
class HelpshiftProvider : public Service
{
public:
    /// The questions of one section, or all of them.
    void ShowFAQS(const std::string& section = "");
    void ShowConversation();

private:
    void Inject(Container& container) override;
    void Awake() override;
    void LogWhatTheDeskTells();
    /// Before each screen again, since the account or the token may have changed.
    void ConfigureUser();
    void OnMessageReceived(const PushMessage& message);

    const HelpshiftSettings* _settings = nullptr;
    ISupport* _support = nullptr;
    UserModel* _userModel = nullptr;
    Preferences* _preferences = nullptr;
    PushMessaging* _push = nullptr;
};
} // namespace Quendel
