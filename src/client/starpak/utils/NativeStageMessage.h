#pragma once

#include "common/tasks/AbstractTask.h"

class Container;
class DisplayObject;
class HashMap;

// Short notices on top of everything, for developers and test players. They show one after the other, each until its
// time is over or it is touched.
class NativeStageMessage : public AbstractTask {
    CLASS()
public:
    // Also in production and staging, and in a lab that is not for developers.
    static inline bool Enabled = false;

    // Without a duration it shows for 4 seconds.
    static void showNotification(Text text, int color = 0x660000, int durationMS = -1);
    // To everybody.
    static void showNotificationImpl(Text text, int color = 0x660000, int durationMS = -1);
    // Shows nothing.
    static void showNotificationForce(Text force, Text text, int color = 0x660000, int durationMS = -1);

    // How far down the devices with a notch need it, by their model.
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
    // Below it, so that no touch reaches the game.
    Ref<DisplayObject> _mouseBlocker;
    Ref<Container> _banner;
};
