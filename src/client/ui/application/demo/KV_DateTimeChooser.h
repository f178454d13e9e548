#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Picks a date and a time of the device's zone, field by field.
class KV_DateTimeChooser : public BaseMessagePopup {
    CLASS()
public:
    // The clip has "year", "yearUp", "yearDown", the same for "month", "day", "hour" and "minute", "applyButton" and
    // "closeButton".
    KV_DateTimeChooser(Ref<RaraClip> clip, double time);

    double date;
    bool approved = false;

private:
    void step(int field, int by);
    void showFields();
    void end(bool isApproved);
};
