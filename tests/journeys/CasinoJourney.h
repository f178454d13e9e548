#pragma once

#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/ScriptingUtils.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "sample/server/handlers/Economy.h"
#include "tests/journeys/Journey.h"

// A journey to the table games, which have their own page in the lobby.
struct CasinoJourney : Journey {
    // Starts with enough coins for all bets, at the beginning of a level, so that no level-up interrupts the games.
    void startRich(const std::string& scene = "")
    {
        start(scene);
        game.player["user"]["balance"] = 50'000'000;
        setLevel(game, 80, 0);
    }

    void walkTo(const std::string& room)
    {
        waitForLobby();
        if (!sees("casinoLobbyPanel"))
            tap("casinoLobbyButton");
        wait(1000);
        for (int swipes = 0; swipes < 3 && !canTap("room_" + room); ++swipes, wait(1000))
            drag("casinoLobbyPanel/roomList", {-500, 0});
        tap("room_" + room);
        waitForRoom();
    }

    // Disturbs this remote call from now on: answers are late, repeated or lost, and some requests never reach the
    // server.
    void spoil(const std::string& call)
    {
        for (auto* how : {"late", "twice", "lost", "never"})
            server.behave({{"what", call}, {"how", how}, {"ms", how[1] == 'a' ? 3500 : 0}, {"chance", 0.07}});
        allowError("");
    }

    // Disturbed calls can fail, and show an error in a popup.
    void closeAnyPopup()
    {
        if (BaseMessagePopup::hasOpenModalWindow())
            closePopups();
    }

    // The parameters of the last request of this remote call.
    sample::Json lastAsked(const std::string& call)
    {
        sample::Json last;
        for (auto& asked : server.asked())
            if (asked.value("call", "") == call)
                last = asked["parameters"];
        return last;
    }

    // From now on, adds the name of each sound that begins with `beginning` to `heard`, without the beginning.
    void listenFor(const std::string& beginning)
    {
        ScriptingUtils::registerAspect(
            "SoundDefinition.soundChannelCreated", {clock, [this, beginning](Ref<AspectJoinPoint> point) {
                                                        auto name = point->data().as<SoundDefinition>()->linkageName();
                                                        if (name.orEmpty().starts_with(beginning))
                                                            heard += name.str().substr(beginning.size()) + " ";
                                                    }});
    }
    std::string heard;

    static std::string written(double coins) { return NumberFormatUtils::formatNumber(coins).str(); }
};
