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
    // Returns a sequence with a DynamicAssetPopup for each of them. Each popup is marked as seen when it was shown,
    // even if it was removed from the sequence and shown elsewhere.
    static Ref<TaskSequence> getPopupDisplaySequence(Ref<ApplicationPopupEvent> event);
    static Ref<ITask> getPopupDisplaySequenceForFirstAvailableEvent(Ref<List<Ref<ApplicationPopupEvent>>> events);

private:
    static bool isScheduledForNow(Ref<ApplicationPopupDynamicAsset> popup);
    // The time by the server's clock, or -1 if the popup was never seen.
    static double lastSeen(Text key);
    static void markSeen(Text key);

    // Used if the times can't be stored on the device. A restart keeps them.
    static inline Ref<Map<Text, double>> _seen;
};
