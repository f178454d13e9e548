#pragma once

#include "runtime/Runtime.h"

class CoinsLauncherConfiguration;
class DisplayObject;
class InviteFriend;
class RaraClipsImageCache;
class RedshiftEvent;
class SideBarEntry;

// Creates the links with which players of the Mirtaz edition invite others to the game.
class MirtazOneLinkHelper : public Object {
    CLASS()
public:
    // Returns the parameters of a shared link: who sent it, and on which occasion. `buddyProgramName` may be null.
    static Text createMirtazOneLinkParams(Text buddyProgramName, Text event);
    // Opens the device's share sheet with the invitation.
    static void performInviteRequest();
    // The reward for inviting a friend, or null if the server offers none.
    PROPERTY static Ref<InviteFriend> inviteFriend();
};

// Lets scripts build a side bar of their own.
class MirtazSideBarHelper : public Object {
    CLASS()
public:
    // Creates new entries for the side bar.
    static Ref<List<Ref<SideBarEntry>>> getSideBarEntries();
};

// Caches of players' pictures. They are kept when a screen closes, until the application restarts.
class MirtazImageCaches : public Object {
    CLASS()
public:
    // Returns the cache with this name, and creates it if it doesn't exist or has been destroyed.
    static Ref<RaraClipsImageCache> named(Text name, int size);

private:
    static inline Ref<Map<Text, Ref<RaraClipsImageCache>>> _caches;
};

// Lets energy fly to the bottom bar, as coins fly to the top bar. This is only an animation: the caller has to add the
// energy to the team.
class EnergyLauncherHelper : public Object {
    CLASS()
public:
    // Lets `energy` pieces fly, but 20 at most. If `energy` is -1, the configuration of the source clip says how many.
    static void moveToBottom(Ref<DisplayObject> sourceClip, int energy = -1);
    static Ref<CoinsLauncherConfiguration> createDefaultTopBarCoinsLauncher(Ref<DisplayObject> source);
};

// Measures how long the phases of an animation take, for example when a level is celebrated, and reports the
// milliseconds for the game's statistics.
class MirtazRedshiftEventsHelper : public Object {
    CLASS()
public:
    PROPERTY static Ref<MirtazRedshiftEventsHelper> instance();
    void logStart(Text name, Value owner = nullptr);
    // Ends the phase with this name, and reports how long it took. Does nothing if the phase hasn't been started.
    void logEnd(Text name);

private:
    static inline Ref<MirtazRedshiftEventsHelper> _instance;
    const Ref<Map<Text, int>> _began = make<Map<Text, int>>();
};

// Measures the frame rate during a level-up.
class LevelUpFpsHelper : public Object {
    CLASS()
public:
    static void start();
    static void stop();
    // Writes the frame rate since start() into the event's field `number9`.
    static void setOnNumber9(Ref<RedshiftEvent> event);

private:
    static void countFrame() { ++_frames; }

    static inline int _began = 0, _frames = 0;
};

// Settings that a test player has chosen for the reels.
class MirtazSpinProperties : public Object {
    CLASS()
public:
    // How fast the reels stop: "0" regular, "1" turbo, "2" slow, "3" very slow.
    static inline Text HOOKED_STOP_SPEED;
    // Returns the factor by which everything in the room is faster while the reels are stopping.
    static double stopSpeedFactor();
};
