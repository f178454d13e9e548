#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;
class RaraPak;
class SmartButton;
class SoundDefinition;

// What the screens of the module features need beside GuiUtils.
class ModulesGuiUtils : public Object {
    CLASS()
public:
    // A pane above all screens and popups that takes every touch. There is one, however often it is asked for.
    static void addGlass();
    static void removeGlass();

    static Ref<SoundDefinition> playSoundInfinitely(Ref<RaraPak> pak, Text linkageName);
    // A button that only developers and test players see. Null when there is none.
    static Ref<SmartButton> fishDevButton(Ref<RaraClip> container, Text name, Function<void()> onClicked);
    static void unregisterAndDeleteFromCache(Text pakName);

private:
    static inline Ref<DisplayObject> _glass;
};
