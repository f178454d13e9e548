#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Lets a tester pick a date and a time in the device's time zone, field by field.
class KV_DateTimeChooser : public BaseMessagePopup {
    CLASS()
public:
    // Shows this time in the clip, and lets the tester change it. The clip must contain "year", "yearUp", "yearDown",
    // the same for "month", "day", "hour" and "minute", and also "applyButton" and "closeButton".
    KV_DateTimeChooser(Ref<RaraClip> clip, double time);

    double date;
    bool approved = false;

private:
    void step(int field, int by);
    void showFields();
    void end(bool isApproved);
};
