#pragma once

#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/ScriptingUtils.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "sample/server/handlers/Economy.h"
#include "tests/journeys/Journey.h"

// A player on the way to a game of the casino's page.
struct CasinoJourney : Journey {
    // With coins to spare, and far from the next level.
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

    // From now on answers come late, twice and out of order, or never; some calls fail before they are carried out.
    void spoil(const std::string& call)
    {
        for (auto* how : {"late", "twice", "lost", "never"})
            server.behave({{"what", call}, {"how", how}, {"ms", how[1] == 'a' ? 3500 : 0}, {"chance", 0.07}});
        allowError("");
    }

    // On such a line a call may fail for good, and say so.
    void closeAnyPopup()
    {
        if (BaseMessagePopup::hasOpenModalWindow())
            closePopups();
    }

    // Of the last such call.
    sample::Json lastAsked(const std::string& call)
    {
        sample::Json last;
        for (auto& asked : server.asked())
            if (asked.value("call", "") == call)
                last = asked["parameters"];
        return last;
    }

    // From now on `heard` gets the rest of the name of each sound that begins so.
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
