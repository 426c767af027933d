/*
 * Connects the game to the help desk: it installs the desk with the configured options, logs the
 * player in and opens its screens. On waking it also starts to pass on new device tokens and those
 * push messages that are marked as the desk's. The account and the stored token are sent again
 * before a screen opens, so a change of player between two visits is picked up.
 */
#include "services/support/HelpshiftProvider.h"

#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/outside/notifications/PushMessaging.h"
#include "engine/outside/support/Support.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "server-client/UserModel.h"
#include "services/push/FirebaseMessagingController.h"

namespace Quendel
{
// The texts are the option names that the desk receives, so renaming one changes what is sent and
// not just the settings.
void HelpshiftSettings::InstallConfig::Describe(Fields& fields)
{
    fields("enableInAppNotification", enableInAppNotification);
    fields("enableDefaultFallbackLanguage", enableDefaultFallbackLanguage);
    fields("disableEntryExitAnimations", disableEntryExitAnimations)("enableInboxPolling", enableInboxPolling);
    fields("enableLogging", enableLogging)("enableAutomaticThemeSwitching", enableAutomaticThemeSwitching);
    fields("disableErrorReporting", disableErrorReporting)("screenOrientation", screenOrientation);
    fields("supportedFileFormats", supportedFileFormats);
}

void HelpshiftSettings::ApiConfig::Describe(Fields& fields)
{
    fields("enableContactUs", enableContactUs)("gotoConversationAfterContactUs", gotoConversationAfterContactUs);
    fields("requireEmail", requireEmail)("hideNameAndEmail", hideNameAndEmail)("enableFullPrivacy", enableFullPrivacy);
    fields("showSearchOnNewConversation", showSearchOnNewConversation);
    fields("showConversationResolutionQuestion", showConversationResolutionQuestion);
    fields("enableTypingIndicator", enableTypingIndicator)("showConversationInfoScreen", showConversationInfoScreen);
}

void HelpshiftSettings::Describe(Fields& fields)
{
    fields("apiKey", apiKey)("domainName", domainName)("appIdAndroid", appIdAndroid);
    // Both groups are described into the same fields as the keys above, not nested under names of
    // their own. Their names must therefore stay distinct from each other and from those three.
    install.Describe(fields);
    api.Describe(fields);
}

void HelpshiftProvider::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<HelpshiftSettings>();
    container.Fill(_support, _userModel, _preferences, _push);
}

void HelpshiftProvider::Awake()
{
    // The desk is installed and logged in before the listeners below can hand it a token or a
    // message.
    ConfigureUser();
    // A token that arrives during play goes to the desk at once, without waiting for the next
    // screen.
    _push->tokenReceived.Call(this, [this](const std::string& token) { _support->RegisterDeviceToken(token); });
    _push->messageReceived.Call(this, &HelpshiftProvider::OnMessageReceived);
    LogWhatTheDeskTells();
}

void HelpshiftProvider::LogWhatTheDeskTells()
{
    // Static and without captures, so the handlers below can use it without capturing anything.
    static constexpr auto log = [](const std::string& line) { LogInfo("#helpshift# " + line); };
    _support->sessionBegan.Call(this, [](const std::string& text) { log("session began with message: " + text); });
    _support->sessionEnded.Call(this, [](const std::string& text) { log("session ended with message: " + text); });
    _support->conversationEnded.Call(this, [] { log("conversation ended"); });
    _support->unreadMessagesCounted.Call(
        this, [](int count) { log("unread messages count: " + std::to_string(count)); });
    _support->conversationChecked.Call(this,
        [](bool isActive) { log(std::string("convesation active with status: ") + (isActive ? "True" : "False")); });
}

// It runs on waking and again for each screen, so the desk gets Install and Login many times in
// one session.
void HelpshiftProvider::ConfigureUser()
{
    _support->Install(_settings->apiKey, _settings->domainName, _settings->appIdAndroid, _settings->MapInstallConfig());
    // The account id serves for both arguments.
    _support->Login(_userModel->id_user, _userModel->id_user);
    // Covers a token that came before this service was listening, such as in an earlier run. On a
    // device that has none yet the text is empty and nothing is registered.
    if (const auto token = _preferences->GetString(FirebaseMessagingController::LAST_TOKEN_KEY); !token.empty())
        _support->RegisterDeviceToken(token);
}

void HelpshiftProvider::ShowFAQS(const std::string& section)
{
    // Comes first, so the questions open under the account that is current now and not the one
    // from waking.
    ConfigureUser();
    _support->ShowFaqs(section, _settings->MapApiConfig());
}

void HelpshiftProvider::ShowConversation()
{
    ConfigureUser();
    _support->ShowConversation(_settings->MapApiConfig());
}

void HelpshiftProvider::OnMessageReceived(const PushMessage& message)
{
    // Looked up with find because a message need not say where it comes from. One without an
    // origin, or with another, is left alone.
    if (const auto origin = message.data.find("origin"); origin != message.data.end() && origin->second == "helpshift")
        _support->HandlePush(message.data);
}
} // namespace Quendel
