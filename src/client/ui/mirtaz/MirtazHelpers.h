#pragma once

#include "runtime/Runtime.h"

class CoinsLauncherConfiguration;
class DisplayObject;
class InviteFriend;
class RaraClipsImageCache;
class RedshiftEvent;
class SideBarEntry;

// The links by which players of the Mirtaz edition bring others into the game.
class MirtazOneLinkHelper : public Object {
    CLASS()
public:
    // What a shared link carries: who sent it, and on which occasion. The buddy may be null.
    static Text createMirtazOneLinkParams(Text buddyProgramName, Text event);
    // Hands the invitation to the device's share sheet.
    static void performInviteRequest();
    // Null when the server offers nothing for it.
    PROPERTY static Ref<InviteFriend> inviteFriend();
};

class MirtazSideBarHelper : public Object {
    CLASS()
public:
    // New ones, for a side bar that a script builds.
    static Ref<List<Ref<SideBarEntry>>> getSideBarEntries();
};

// The edition's caches of players' pictures, which outlive their screens but not a run of the application.
class MirtazImageCaches : public Object {
    CLASS()
public:
    // One that was destroyed is made anew.
    static Ref<RaraClipsImageCache> named(Text name, int size);

private:
    static inline Ref<Map<Text, Ref<RaraClipsImageCache>>> _caches;
};

// Flies energy to the bottom bar, as coins fly to the top bar. Whoever calls has added it to the team.
class EnergyLauncherHelper : public Object {
    CLASS()
public:
    // So many pieces, and twenty at most; with -1 as many as the configuration says.
    static void moveToBottom(Ref<DisplayObject> sourceClip, int energy = -1);
    static Ref<CoinsLauncherConfiguration> createDefaultTopBarCoinsLauncher(Ref<DisplayObject> source);
};

// Reports how long the phases of a presentation took, in milliseconds.
class MirtazRedshiftEventsHelper : public Object {
    CLASS()
public:
    PROPERTY static Ref<MirtazRedshiftEventsHelper> instance();
    void logStart(Text name, Value owner = nullptr);
    // Nothing for a phase that has not begun.
    void logEnd(Text name);

private:
    static inline Ref<MirtazRedshiftEventsHelper> _instance;
    const Ref<Map<Text, int>> _began = make<Map<Text, int>>();
};

// The frames a second that the device has drawn since a level-up began.
class LevelUpFpsHelper : public Object {
    CLASS()
public:
    static void start();
    static void stop();
    static void setOnNumber9(Ref<RedshiftEvent> event);

private:
    static void countFrame() { ++_frames; }

    static inline int _began = 0, _frames = 0;
};

// What a test player has chosen for the reels.
class MirtazSpinProperties : public Object {
    CLASS()
public:
    // "0" regular, "1" turbo, "2" slow, "3" very slow.
    static inline Text HOOKED_STOP_SPEED;
    // By which all of the room is quicker while its reels stop.
    static double stopSpeedFactor();
};
