/*
 * Keeps a list of reminders and gives them to the device while the player is away. Pausing or
 * quitting leads through RefreshNotifications to SendNotifications, which collects the kept
 * reminders, those from the settings and those of the generators, and schedules what lies ahead.
 * Coming back leads to CancelNotifications, which withdraws them all and forgets the kept ones
 * whose time has passed. The kept list is written to the preferences after each change, and Awake
 * reads it back before anything else uses it.
 */
#include "services/reminders/LocalPushNotificationApi.h"

#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/logging/Debug.h"
#include "engine/data/Json.h"
#include "engine/objects/Container.h"
#include "engine/outside/notifications/Notifications.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "engine/time/Clock.h"
#include "engine/time/Frames.h"
#include "server-client/UserModel.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<LocalPushNotificationApi> localPushNotificationApi;

constexpr auto pendingKey = "PendingNotifications", idsKey = "PlayNotificationIds";

void Log(const std::string& message)
{
    Debug::Log("#LocalPush# " + message);
}

/// Empty if it is no JSON object.
JsonValue::Members MembersOf(const std::string& text)
try
{
    // Text that doesn't parse throws and ends in the handler below, while valid JSON of another
    // kind, such as a list, gives no members here.
    const JsonValue json = JsonValue::Parse(text);
    return json.If<JsonValue::Members>() ? *json.If<JsonValue::Members>() : JsonValue::Members();
}
catch (const JsonError&)
{
    return {};
}
} // namespace

void ReminderSettings::Words::Describe(Fields& fields)
{
    fields("titleKey", titleKey)("tickerKey", tickerKey)("trackingType", trackingType);
}

void ReminderSettings::PlayNotification::Describe(Fields& fields)
{
    Words::Describe(fields("daysWithoutPlaying", daysWithoutPlaying));
}

void ReminderSettings::WakeUpNotification::Describe(Fields& fields)
{
    Words::Describe(fields("daysFromRegister", daysFromRegister)("hour", hour));
}

void ReminderSettings::Describe(Fields& fields)
{
    fields("playNotifications", playNotifications)("wakeUpNotifications", wakeUpNotifications);
}

void LocalPushNotificationGenerator::Awake()
{
    _localPushSystem = &object.Services().Get<LocalPushNotificationApi>();
    _localPushSystem->SubscribeNotificationGenerator(*this);
}

void LocalPushNotificationGenerator::OnDestroy()
{
    // Empty if Awake never ran, and then there is nothing to leave.
    if (_localPushSystem)
        _localPushSystem->UnsubscribeNotificationGenerator(*this);
}

void LocalPushNotificationApi::Install(Container& container)
{
    // Lets the generators find this component among the services in their Awake.
    container.BindInstance(*this);
}

void LocalPushNotificationApi::Inject(Container& container)
{
    container.Fill(_clock, _localNotificationsManager, _texts, _preferences, _userModel);
    _gameSettings = &container.Get<Settings>().Get<GameSettings>();
    _settings = &container.Get<Settings>().Get<ReminderSettings>();
}

/// Before the first frame, which would deliver what fell due while the game was closed.
void LocalPushNotificationApi::Awake()
{
    Frames& frames = object.Services().Get<Frames>();
    // The flag says what to do: true hands the reminders over, false takes them back.
    frames.paused.Call(this, [this](bool paused) {
        Log("Application paused");
        RefreshNotifications(paused);
    });
    frames.quitting.Call(this, [this] {
        Log("Application quit");
        RefreshNotifications(true);
    });
    _localNotificationsManager->received.Call(
        this, [](const Notification& due) { Log("Received notification with title " + due.title); });
    // Loading has to come first. CancelNotifications saves at its end, and with the list still
    // empty it would overwrite the reminders kept from the last run.
    LoadNotifications();
    CancelNotifications();
}

int LocalPushNotificationApi::CreateNotification(
    std::string title, std::string subTitle, std::string tickerText, std::string trackingType, double seconds)
{
    PendingNotification kept = CreateFakeNotification(
        std::move(title), std::move(subTitle), std::move(tickerText), std::move(trackingType), seconds);
    // The id is chosen before the reminder enters the list, so it is free and emplace can't fail
    // on a duplicate.
    kept.dictionaryId = GetNextNotificationId();
    kept.isInDictionary = true;
    _pendingNotifications.emplace(kept.dictionaryId, kept);
    SaveNotifications();
    return kept.dictionaryId;
}

void LocalPushNotificationApi::RemoveNotification(int id)
{
    // An unknown id removes nothing.
    _pendingNotifications.erase(id);
    SaveNotifications();
}

PendingNotification LocalPushNotificationApi::CreateFakeNotification(
    std::string title, std::string subTitle, std::string tickerText, std::string trackingType, double seconds) const
{
    return {std::move(title), std::move(subTitle), std::move(tickerText), std::move(trackingType),
        _clock->UnixTime() + seconds};
}

int LocalPushNotificationApi::GetNextNotificationId() const
{
    int id = 0;
    // With 0, 1 and 3 taken it returns 2. The id of a reminder that was removed or has expired is
    // therefore given out again.
    while (_pendingNotifications.contains(id))
        ++id;
    return id;
}

void LocalPushNotificationApi::SubscribeNotificationGenerator(LocalPushNotificationGenerator& generator)
{
    Log("Registering notifications generator " + generator.object.name);
    _notificacionGenerators.emplace_back(&generator);
}

void LocalPushNotificationApi::UnsubscribeNotificationGenerator(LocalPushNotificationGenerator& generator)
{
    Log("Unregistering notifications generator " + generator.object.name);
    // References that have become empty are swept out on the way.
    std::erase_if(_notificacionGenerators, [&](const auto& other) { return !other || other == &generator; });
}

void LocalPushNotificationApi::RefreshNotifications(bool send)
{
    // Acts only on a change, so a pause followed by quitting schedules once. The flag starts as
    // false, so a first report that the game isn't paused does nothing.
    if (std::exchange(_notificationsSent, send) == send)
        return;
    if (send)
        SendNotifications();
    else
        CancelNotifications();
}

PendingNotification LocalPushNotificationApi::Reminder(const ReminderSettings::Words& words, double date) const
{
    // The device shows the game's name as the title, and the sentence of titleKey becomes the
    // subtitle.
    return {_gameSettings->APP_NAME, _texts->Get(words.titleKey, TEXT_SHEET), _texts->Get(words.tickerKey, TEXT_SHEET),
        words.trackingType, date};
}

std::vector<PendingNotification> LocalPushNotificationApi::CollectNotifications() const
{
    const double now = _clock->UnixTime();
    // With daysWithoutPlaying at 3 the reminder is due after 259200 seconds, or after 180 in a
    // debug build. The wake-up reminders below count calendar days in both.
    const double day = Debug::isDebugBuild ? 60 : 86400;
    std::vector<PendingNotification> all;
    for (const auto& [id, kept] : _pendingNotifications)
        all.push_back(kept);
    for (const auto& comeBack : _settings->playNotifications)
        all.push_back(Reminder(comeBack, now + comeBack.daysWithoutPlaying * day));
    // Without a first session there is no day to count from. A player who registered on the 1st,
    // with 2 days and hour 18, is reminded on the 3rd at 18:00, unless that has passed.
    if (const int registered = _userModel->first_session; registered > 0)
        for (const auto& wakeUp : _settings->wakeUpNotifications)
            if (const double date = LocalHourOfDay(registered, wakeUp.daysFromRegister, wakeUp.hour); date > now)
                all.push_back(Reminder(wakeUp, date));
    for (LocalPushNotificationGenerator* generator : _notificacionGenerators)
        if (generator)
            std::ranges::move(generator->GenerateNotifications(), std::back_inserter(all));
    // Schedule numbers the reminders in this order. Those with the same date stay in the order in
    // which they were collected.
    std::ranges::stable_sort(all, {}, &PendingNotification::date);
    return all;
}

void LocalPushNotificationApi::SendNotifications()
{
    const double now = _clock->UnixTime();
    // The loop walks a copy, so erasing from the kept list inside it is harmless to the iteration.
    // A reminder that is due and not kept is just left out.
    for (const PendingNotification& notification : CollectNotifications())
        if (notification.date > now)
            Schedule(notification, now);
        else if (notification.isInDictionary)
        {
            Log("Ignoring notification with title " + notification.title + ". Already sent.");
            _pendingNotifications.erase(notification.dictionaryId);
        }
    // Stores the shortened list together with the ids that Schedule has added.
    SaveNotifications();
}

void LocalPushNotificationApi::Schedule(const PendingNotification& notification, double now)
{
    const std::string& title = notification.title;
    Log("Scheduling notification with title " + title + " to be shown at " + LocalTimeText(notification.date, "%T"));
    // The count of those already scheduled serves as the next id, so it is read before Schedule
    // raises it.
    const int id = _localNotificationsManager->ScheduledCount();
    _localNotificationsManager->Schedule(
        {id, title, notification.subTitle}, static_cast<int64_t>(notification.date - now));
    Log("Sending notification with title " + title + " subtitle " + notification.subTitle +
        ". Assigned ID: " + std::to_string(id));
    _playNotificationIds.push_back(id);
}

void LocalPushNotificationApi::CancelNotifications()
{
    Log("Canceling previous scheduled notifications.");
    _localNotificationsManager->CancelAll();
    _localNotificationsManager->SetBadge(0);
    _playNotificationIds.clear();
    // A date equal to now counts as past, just as in SendNotifications. Later reminders stay in
    // the list and are scheduled again when the player next leaves.
    std::erase_if(
        _pendingNotifications, [now = _clock->UnixTime()](const auto& kept) { return kept.second.date <= now; });
    SaveNotifications();
}

void LocalPushNotificationApi::SaveNotifications()
{
    JsonValue::Members members;
    for (const auto& [id, kept] : _pendingNotifications)
        members.emplace_back(std::to_string(id), kept.Serialize());
    // Each id leads to a string that itself holds JSON, the form that LoadNotifications expects.
    _preferences->SetString(pendingKey, JsonValue(std::move(members)).Dump());
    if (_playNotificationIds.empty())
        _preferences->DeleteKey(idsKey);
    else
        _preferences->SetInts(idsKey, _playNotificationIds);
}

void LocalPushNotificationApi::LoadNotifications()
{
    _pendingNotifications.clear();
    // An entry that isn't a string or can't be read is skipped, and the others survive. The id
    // comes from the entry's own text, not from its name, and of two with the same id the first
    // stays.
    for (const auto& [name, value] : MembersOf(_preferences->GetString(pendingKey, "{}")))
        if (const std::string* text = value.If<std::string>())
            if (const std::optional<PendingNotification> kept = PendingNotification::Deserialize(*text))
                _pendingNotifications.emplace(kept->dictionaryId, *kept);
    _playNotificationIds = _preferences->GetInts(idsKey);
}
} // namespace Quendel
