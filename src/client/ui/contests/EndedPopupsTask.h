#pragma once

#include "common/tasks/AbstractTask.h"

class BaseMessagePopup;

// Shows the results of one family of competitions, one popup after the other. Only one such task runs at a time,
// whatever its family, so that no two results lie on top of each other.
class EndedPopupsTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    virtual bool hasPending() const = 0;
    // Takes the next result out of its tracker; null when there is none.
    virtual Ref<BaseMessagePopup> takeNextPopup() = 0;
    // By default every view does but the room loader.
    virtual bool suitsCurrentView() const;
    // After each popup.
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
