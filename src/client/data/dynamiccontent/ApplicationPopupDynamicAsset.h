/*
 * Describes popups that open on certain events, with a limit on how often. The names in the JSON
 * become enum constants while the asset is read, so that code can compare constants instead of
 * texts; containsEvent() then tells whether an event opens the popup.
 */
#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

class ApplicationPopupEvent : public Enum {
    CLASS()
public:
    static Constant<ApplicationPopupEvent> LoginToApplication, LoginToRoom, BackToLobby, ShowVipLobby;
    static Ref<ApplicationPopupEvent> from(Text name) { return constantNamed<ApplicationPopupEvent>(name); }
    static Ref<List<Ref<ApplicationPopupEvent>>> fromStringVector(Ref<List<Text>> names);
};

// How often the player may see the popup.
class ApplicationPopupScheduling : public Enum {
    CLASS()
public:
    static Constant<ApplicationPopupScheduling> EveryTime, Daily, Weekly, Monthly, OneTime, Never;
    static Ref<ApplicationPopupScheduling> from(Text name) { return constantNamed<ApplicationPopupScheduling>(name); }
};

// A popup that opens when one of its events happens.
class ApplicationPopupDynamicAsset : public DynamicAsset {
    CLASS()
public:
    Ref<ApplicationPopupScheduling> scheduling;
    // Empty from the start, so containsEvent() also works before readConstants() has replaced the
    // list.
    Ref<List<Ref<ApplicationPopupEvent>>> events = make<List<Ref<ApplicationPopupEvent>>>();

    virtual bool containsEvent(Ref<ApplicationPopupEvent> event) const { return events->contains(event); }

protected:
    void readConstants(Ref<JSONObject> jsonObject) override;
};
