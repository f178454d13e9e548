#pragma once

#include "common/tasks/AbstractTask.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class InterstitialEvent;

class AdSource : public Enum {
    CLASS()
public:
    static Constant<AdSource> Supersonic, AdMob, Chartboost;
};

class ReportInterstitialActivityRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ReportInterstitialActivityRequest(
        Ref<AdSource> source = nullptr, bool available = false, bool shown = false)
        : adSource(source), available(available), shown(shown)
    {
    }

    SENT Ref<AdSource> adSource;
    SENT bool available, shown;
};

// Shows an advert if the server has scheduled one for this event. Reports to the server whether the network had one.
class InterstitialOpportunityTask : public AbstractTask {
    CLASS()
public:
    InterstitialOpportunityTask(Ref<InterstitialEvent> event, Ref<AdSource> source);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // Starts to show the advert. Returns false if the network has none. Otherwise, onEnded() is called later.
    virtual bool startShowing() = 0;
    void onEnded(bool wasShown) { end(true, wasShown); }

    const Ref<InterstitialEvent> _event;

private:
    bool isScheduled() const;
    void end(bool wasAvailable, bool wasShown);

    const Ref<AdSource> _source;
};

class ShowInterstitialTask : public InterstitialOpportunityTask {
    CLASS()
public:
    explicit ShowInterstitialTask(Ref<InterstitialEvent> event);

protected:
    bool startShowing() override;
};

class ShowSupersonicInterstitialTask : public InterstitialOpportunityTask {
    CLASS()
public:
    explicit ShowSupersonicInterstitialTask(Ref<InterstitialEvent> event);

protected:
    bool startShowing() override;

private:
    void show();
};
