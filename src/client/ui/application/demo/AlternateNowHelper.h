#pragma once

class OrvixRPCObject;

// Lets a tester play on another date, which the server then uses instead of the real one.
class AlternateNowHelper : public Object {
    CLASS()
public:
    static bool isSet();
    // Returns the button text for what onToggleAlternateNow() will do next.
    static Text caption() { return isSet() ? "Clear Alternate Now" : "Set Alternate Now"; }
    static void onToggleAlternateNow();
    // Dispatched when the date was set or cleared. Listeners are removed at a restart.
    PROPERTY static Ref<Signal<>> changed();

private:
    static void chooseTime();
    static void tellServer(Text method, Ref<OrvixRPCObject> request, double time);

    static inline Ref<Signal<>> _changed;
};
