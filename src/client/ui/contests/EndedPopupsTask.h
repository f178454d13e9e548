#pragma once

#include "common/tasks/AbstractTask.h"

class BaseMessagePopup;

// Shows the results of one kind of contest, one popup after the other. Only one such task runs at a time, so that
// results of different kinds don't cover each other.
class EndedPopupsTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    virtual bool hasPending() const = 0;
    // Takes the next result off the list of results that are still to be shown. Returns a popup for it, or null if
    // there is none.
    virtual Ref<BaseMessagePopup> takeNextPopup() = 0;
    // Returns whether results may be shown on the current screen. By default, this is true everywhere except in the
    // room loader.
    virtual bool suitsCurrentView() const;
    // Returns whether another popup may follow this one. Called after each popup.
    virtual bool goesOnAfter(Ref<BaseMessagePopup>) { return true; }

    void executeImpl(Ref<ExecutionContext> context) override;

private:
    bool canShow() const;
    void showNext();
    void onPopupEnded();
    void finish();
    static void forgetRunning() { _running = nullptr; }

    static inline Ref<EndedPopupsTask> _running;
    Ref<BaseMessagePopup> _popup;
};
