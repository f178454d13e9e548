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

// Shows an advert where the server has scheduled one, and reports whether there was one to show.
class InterstitialOpportunityTask : public AbstractTask {
    CLASS()
public:
    InterstitialOpportunityTask(Ref<InterstitialEvent> event, Ref<AdSource> source);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // Answers whether the network has one; onEnded() follows then.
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
