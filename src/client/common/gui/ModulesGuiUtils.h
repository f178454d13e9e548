#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;
class RaraPak;
class SmartButton;
class SoundDefinition;

// Functions for the screens of modules, in addition to GuiUtils. Modules are features, such as popups and mini-games,
// that scripts can replace.
class ModulesGuiUtils : public Object {
    CLASS()
public:
    // Adds an invisible pane above all screens and popups that catches every touch. There is never more than one.
    static void addGlass();
    static void removeGlass();

    static Ref<SoundDefinition> playSoundInfinitely(Ref<RaraPak> pak, Text linkageName);
    // Finds a button that only developers and test players see, and lets a click call the function. Returns null if the
    // button doesn't exist.
    static Ref<SmartButton> fishDevButton(Ref<RaraClip> container, Text name, Function<void()> onClicked);
    static void unregisterAndDeleteFromCache(Text pakName);

private:
    static inline Ref<DisplayObject> _glass;
};
