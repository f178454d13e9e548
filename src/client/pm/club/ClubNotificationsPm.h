#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponse;
class ClubNotification;
class SpinResponse;

// Notifications from the player's club, which arrive with logins, spins and polls. Only the latest one of each club
// waits to be shown.
class ClubNotificationsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    static inline Ref<ClubNotificationsPm> instance;

    // Starts to collect notifications. Called at every start of the application.
    void init();
    void processClubNotifications(Ref<List<Ref<ClubNotification>>> received);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;

    // The notifications that are waiting, in the order in which they arrived.
    PROPERTY Ref<List<Ref<ClubNotification>>> notifications() const { return _queue; }
    bool hasNotificationsToShow() const { return !_queue->isEmpty(); }
    // Removes the notification that arrived first and returns it. Returns null if none is waiting.
    Ref<ClubNotification> removeEarliestNotification();
    // Remembers that this notification was shown, so that older ones of the same club won't be shown.
    void addShownNotification(Ref<ClubNotification> notification) { _shown->push(std::move(notification)); }
    // Whether a notification is on the screen, or about to appear.
    bool isShowing = false;

    // The last notification about the club's progress, or null until one has arrived.
    PROPERTY Ref<ClubNotification> latestProgressNotification() const { return _latestProgress; }

private:
    void addNotification(const Ref<ClubNotification>& notification);
    void afterApplicationLogin(Ref<ApplicationLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> response);
    void onPollingResponse(Ref<BaseOrvixRPCObject> response);
    void startPolling();
    void onTick();

    const Ref<List<Ref<ClubNotification>>> _queue = make<List<Ref<ClubNotification>>>();
    const Ref<List<Ref<ClubNotification>>> _shown = make<List<Ref<ClubNotification>>>();
    Ref<ClubNotification> _latestProgress;
};
