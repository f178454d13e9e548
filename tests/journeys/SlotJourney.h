#pragma once

#include "tests/client/v00/ui/slot/reels/ReelChecks.h"
#include "tests/journeys/Journey.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

// A journey at a slot machine, which also records the sounds.
struct SlotJourney : Journey {
    void sitDown(const std::string& key, const std::string& scene = "")
    {
        start(scene);
        enter(key);
        closePopups();
        listen();
    }
    void listen()
    {
        on("SoundDefinition.soundChannelCreated", [this](Ref<AspectJoinPoint> point) {
            _heard.push_back(std::string(point->data().as<SoundDefinition>()->role.orEmpty()));
        });
    }

    // Registers a listener for a hook, as scripts do.
    template <class F> void on(const Text& hook, F listener) { ScriptingUtils::registerAspect(hook, {self, listener}); }
    void answer(const Text& hook, Value value)
    {
        on(hook, [value](Ref<AspectJoinPoint> point) { point->setReplacedData(value); });
    }

    // Returns the roles of the sounds that have started since the last call, if they contain any of these words.
    std::string heard(std::initializer_list<const char*> words)
    {
        std::string roles;
        for (auto& role : std::exchange(_heard, {}))
            if (std::ranges::any_of(words, [&](auto* word) { return role.find(word) != role.npos; }))
                roles += (roles.empty() ? "" : " ") + role;
        return roles;
    }
    static bool sounds(const Text& role) { return SlotSoundPlayer::instance()->getSound(role)->isPlaying(); }

    static Ref<ISlotRoomManager> room() { return SlotRoomManager::instance; }
    static Ref<ISlotReelsManager> reelsManager() { return room()->slotReelsManager(); }
    static Ref<SlotReelView> reels() { return as<SlotReelView>(reelsManager()->getSlotReelView()); }
    static bool doReelsTurn() { return !room()->gameState()->isReadyToSpin(); }

    // The symbols that the server has sent, in the format of shownOn().
    static std::string dealt()
    {
        std::string names;
        for (auto column : room()->currentRoomState()->getCurrentSpinResult()->resultReels)
            for (int line = 0; line < column->size(); ++line)
                names += (names.empty() ? "" : line == 0 ? " | " : " ") + column[line].str();
        return names;
    }

    template <class Test> void framesUntil(Test test)
    {
        for (int frames = 0; !test(); clock->advanceFrames())
            if (++frames > 3600)
                throw Error("It never happens");
    }
    void waitForReel(int reel)
    {
        framesUntil([&] { return reels()->getReel(reel)->status() == ReelSpinningStatus::Stopping; });
    }
    void waitForStop()
    {
        framesUntil([] { return !doReelsTurn(); });
    }
    // Starts a spin and stops it with a tap, before any reel stops by itself.
    void spinAndStopQuickly(const std::string& wish)
    {
        beginSpin(wish);
        framesUntil([] { return room()->gameState() == SlotGameState::SpinningResultArrived; });
        clock->advanceFrames(4);
        tap("_spinButton");
        waitForStop();
    }

    Ref<Object> self = make<Container>();

private:
    std::vector<std::string> _heard;
};
