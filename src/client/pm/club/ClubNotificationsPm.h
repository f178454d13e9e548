#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponse;
class ClubNotification;
class SpinResponse;

// What has happened in the player's club, as logins, spins and polls tell it. Of each club only the latest news waits
// to be shown.
class ClubNotificationsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    static inline Ref<ClubNotificationsPm> instance;

    // By the modules, in each run.
    void init();
    void processClubNotifications(Ref<List<Ref<ClubNotification>>> received);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;

    // Those that wait, the oldest first.
    PROPERTY Ref<List<Ref<ClubNotification>>> notifications() const { return _queue; }
    bool hasNotificationsToShow() const { return !_queue->isEmpty(); }
    // Null when none waits.
    Ref<ClubNotification> removeEarliestNotification();
    // Nothing older of its club is shown after it.
    void addShownNotification(Ref<ClubNotification> notification) { _shown->push(std::move(notification)); }
    // One is on the screen, or on its way there.
    bool isShowing = false;

    // Null before the first.
    PROPERTY Ref<ClubNotification> latestProgressNotification() const { return _latestProgress; }

private:
    void takeIn(const Ref<ClubNotification>& notification);
    void afterApplicationLogin(Ref<ApplicationLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> response);
    void onPollingResponse(Ref<BaseOrvixRPCObject> response);
    void startPolling();
    void onTick();

    const Ref<List<Ref<ClubNotification>>> _queue = make<List<Ref<ClubNotification>>>();
    const Ref<List<Ref<ClubNotification>>> _shown = make<List<Ref<ClubNotification>>>();
    Ref<ClubNotification> _latestProgress;
};
