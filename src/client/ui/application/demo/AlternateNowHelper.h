#pragma once

class OrvixRPCObject;

// The date at which the server lets a tester play.
class AlternateNowHelper : public Object {
    CLASS()
public:
    static bool isSet();
    // What the next toggle does.
    static Text caption() { return isSet() ? "Clear Alternate Now" : "Set Alternate Now"; }
    static void onToggleAlternateNow();
    // For this run.
    PROPERTY static Ref<Signal<>> changed();

private:
    static void chooseTime();
    static void tellServer(Text method, Ref<OrvixRPCObject> request, double time);

    static inline Ref<Signal<>> _changed;
};
