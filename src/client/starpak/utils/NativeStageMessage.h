#pragma once

#include "common/tasks/AbstractTask.h"

class Container;
class DisplayObject;
class HashMap;

// A short notice above everything else, for developers and test players. Notices appear one after the other. Each
// disappears after some time, or when it is clicked.
class NativeStageMessage : public AbstractTask {
    CLASS()
public:
    // Whether notices are shown in every environment, and not only in those for developers.
    static inline bool Enabled = false;

    // Shows a notice for this time, or for 4 seconds if the duration is -1.
    static void showNotification(Text text, int color = 0x660000, int durationMS = -1);
    // Shows the notice in every environment.
    static void showNotificationImpl(Text text, int color = 0x660000, int durationMS = -1);
    // Does nothing.
    static void showNotificationForce(Text force, Text text, int color = 0x660000, int durationMS = -1);

    // The height of the notch in pixels, by device model. Notices are placed below it.
    PROPERTY static Ref<HashMap> Notches();
    static double computeY();

    NativeStageMessage(Text text, int backgroundColor, int durationMS);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void removeMessage();
    Ref<Container> createBanner() const;

    Text _text;
    int _backgroundColor;
    int _durationMS;
    // An object below the notice that keeps touches from reaching the game.
    Ref<DisplayObject> _mouseBlocker;
    Ref<Container> _banner;
};
