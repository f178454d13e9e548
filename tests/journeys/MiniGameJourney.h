#pragma once

#include "tests/journeys/AnswerSpoiler.h"
#include "tests/journeys/Journey.h"

#include "common/tasks/ITask.h"
#include "data/minigame/MiniGameData.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/UserPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "sample/server/handlers/MiniGames.h"
#include "ui/minigame/MiniGameTaskFactory.h"

// A journey that starts any mini-game directly, without the event that normally awards it.
struct MiniGameJourney : Journey {
    using Json = sample::Json;
    using Names = std::vector<std::string>;

    static Ref<MiniGameData> read(const Json& record)
    {
        return as<MiniGameData>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(record.dump())));
    }
    static bool canRead(const Json& record)
    {
        try {
            return record.is_object() && read(record).get();
        } catch (const std::exception&) {
            return false;
        }
    }
    void run(Ref<ITask> task)
    {
        endings = 0;
        task->getCompleteSignal()->add(task.object(), [count = &endings] { ++*count; });
        task->execute();
    }
    void play(const Json& record)
    {
        turn([&] { run(MiniGameTaskFactory::createMiniGamePopupOrTask("Journey", read(record))); });
    }
    // Lets the server award a mini-game, and plays it. Returns the server's record of the game.
    Json award(const std::string& kind, const Json& wishes = Json::object())
    {
        Json record = sample::awardMiniGame(game, kind, wishes);
        // Give AnswerSpoiler a whole answer, as if a remote call had returned the mini-game.
        std::string answer = Json{{"success", true}, {"data", record}}.dump();
        spoiler->onAnswer("miniGame." + kind, answer);
        // The client ignores spoiled records that it can't read.
        if (!spoiler->hasSpoiled() || canRead(Json::parse(answer)["data"]))
            play(Json::parse(answer)["data"]);
        return record;
    }
    // Taps the first of these buttons that can be tapped, again and again.
    void playUntil(const std::string& what, const Names& touches, const std::function<bool()>& isOver)
    {
        waitUntil(what, [&] {
            for (size_t i = 0; i < touches.size() && !isOver(); ++i)
                if (auto place = placeToTap(touches[i])) {
                    tapAt(*place);
                    break;
                }
            if (!isOver())
                wait(200);
            return isOver();
        });
    }
    void playToTheEnd(const Names& touches = {"collectButton"})
    {
        playUntil("the end of the mini-game", touches, [&] { return endings > 0; });
    }
    // Expects that the panel fills an upright screen.
    void expectFull(const std::string& panel, const std::string& game)
    {
        picture("upright, " + game);
        waitFor(panel);
        Rectangle place = boundsOf(find(panel));
        EXPECT_GT(place.width, 0.9 * device.width) << game;
        EXPECT_GT(place.height, 0.75 * device.height) << game;
    }
    // Expects that the mini-game has ended once, all its popups are closed, and the balance is the server's.
    void expectSettled()
    {
        EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
        waitUntilAtRest(10'000);
        EXPECT_EQ(endings, 1);
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow()) << screen();
    }

    // How often the last mini-game has completed.
    int endings = 0;
};
