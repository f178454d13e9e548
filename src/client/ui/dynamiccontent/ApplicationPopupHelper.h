#pragma once

#include "runtime/Runtime.h"

class ApplicationPopupDynamicAsset;
class ApplicationPopupEvent;
class ITask;
class TaskSequence;

// Shows the popups that the server has scheduled for an event, each no more often than its schedule says. The device
// stores when each popup was last seen.
class ApplicationPopupHelper : public Object {
    CLASS()
public:
    // Returns the popups that are due and have the highest priority. Fractions of the priority don't count.
    static Ref<List<Ref<ApplicationPopupDynamicAsset>>> getPopupsToShow(Ref<ApplicationPopupEvent> event);
    // Returns a sequence that shows the popups from getPopupsToShow() one after the other. Each popup is marked as seen
    // when it was shown, even if it was removed from the sequence and shown elsewhere.
    static Ref<TaskSequence> getPopupDisplaySequence(Ref<ApplicationPopupEvent> event);
    static Ref<ITask> getPopupDisplaySequenceForFirstAvailableEvent(Ref<List<Ref<ApplicationPopupEvent>>> events);

private:
    static bool isScheduledForNow(Ref<ApplicationPopupDynamicAsset> popup);
    // Returns when the popup was last seen, by the server's clock, or -1 if it was never seen.
    static double lastSeen(Text key);
    static void markSeen(Text key);

    // The times at which popups were last seen, in case they can't be stored on the device. A restart keeps them.
    static inline Ref<Map<Text, double>> _seen;
};
