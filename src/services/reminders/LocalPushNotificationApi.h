#pragma once

#include "engine/objects/GameObject.h"
#include "services/reminders/PendingNotification.h"

#include <map>

namespace Quendel
{
class Clock;
class INotifications;
class Localization;
class LocalPushNotificationApi;
class Preferences;
class UserModel;
struct GameSettings;

/// The reminders that don't depend on the game's state. Their keys are of the sheet "NATIVE".
struct ReminderSettings
{
    struct Words
    {
        std::string titleKey; // the sentence, under the game's name
        std::string tickerKey;
        std::string trackingType;

        void Describe(Fields& fields);
    };
    struct PlayNotification : Words
    {
        int daysWithoutPlaying = 0; // minutes in a development build

        void Describe(Fields& fields);
    };
    struct WakeUpNotification : Words
    {
        int daysFromRegister = 0;
        int hour = 0;

        void Describe(Fields& fields);
    };

    std::vector<PlayNotification> playNotifications;
    std::vector<WakeUpNotification> wakeUpNotifications;

    void Describe(Fields& fields);
};

/// Says what there is to be reminded of, each time the player leaves. It only has to stand in a scene.
class LocalPushNotificationGenerator : public Component
{
public:
    virtual std::vector<PendingNotification> GenerateNotifications() = 0;

protected:
    LocalPushNotificationApi& LocalPushSystem() const { return *_localPushSystem; }

private:
    void Awake() final;
    void OnDestroy() final;

    Ref<LocalPushNotificationApi> _localPushSystem;
};

/// Hands the reminders to the device when the game is put away or quits, and takes them back when the player returns.
/// It binds itself for its scene.
class LocalPushNotificationApi : public Component
{
public:
    static constexpr auto TEXT_SHEET = "NATIVE";

    /// It is kept between runs, until its time has passed. Returns its id.
    int CreateNotification(
        std::string title, std::string subTitle, std::string tickerText, std::string trackingType, double seconds);
    void RemoveNotification(int id);
    /// For a generator: it is not kept.
    PendingNotification CreateFakeNotification(std::string title, std::string subTitle, std::string tickerText,
        std::string trackingType, double seconds) const;
    /// The smallest that is free.
    int GetNextNotificationId() const;

    void SubscribeNotificationGenerator(LocalPushNotificationGenerator& generator);
    void UnsubscribeNotificationGenerator(LocalPushNotificationGenerator& generator);

private:
    void Install(Container& container) override;
    void Inject(Container& container) override;
    void Awake() override;

    void RefreshNotifications(bool send);
    void SendNotifications();
    void CancelNotifications();
    void SaveNotifications();
    void LoadNotifications();

    /// The earliest first.
    std::vector<PendingNotification> CollectNotifications() const;
    PendingNotification Reminder(const ReminderSettings::Words& words, double date) const;
    void Schedule(const PendingNotification& notification, double now);

    const GameSettings* _gameSettings = nullptr;
    const ReminderSettings* _settings = nullptr;
    Clock* _clock = nullptr;
    INotifications* _localNotificationsManager = nullptr;
    Localization* _texts = nullptr;
    Preferences* _preferences = nullptr;
    UserModel* _userModel = nullptr;

    bool _notificationsSent = false;
    std::map<int, PendingNotification> _pendingNotifications;
    std::vector<int> _playNotificationIds; // the device's, of the last sending
    std::vector<Ref<LocalPushNotificationGenerator>> _notificacionGenerators;
};
} // namespace Quendel
