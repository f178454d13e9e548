#pragma once

#include "runtime/Runtime.h"

class ApplicationPopupDynamicAsset;
class ApplicationPopupEvent;
class ITask;
class TaskSequence;

// Shows the popups that the server has scheduled for an event, each no more often than it says. When one was seen last
// is kept on the device.
class ApplicationPopupHelper : public Object {
    CLASS()
public:
    // Of those that are due, the ones whose priority has the highest whole part.
    static Ref<List<Ref<ApplicationPopupDynamicAsset>>> getPopupsToShow(Ref<ApplicationPopupEvent> event);
    // A DynamicAssetPopup for each of them. Each marks itself as seen, also when it is taken out and shown elsewhere.
    static Ref<TaskSequence> getPopupDisplaySequence(Ref<ApplicationPopupEvent> event);
    static Ref<ITask> getPopupDisplaySequenceForFirstAvailableEvent(Ref<List<Ref<ApplicationPopupEvent>>> events);

private:
    static bool isScheduledForNow(Ref<ApplicationPopupDynamicAsset> popup);
    // By the server's clock; -1 for never.
    static double lastSeen(Text key);
    static void markSeen(Text key);

    // For a store that fails; a restart keeps it.
    static inline Ref<Map<Text, double>> _seen;
};
