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

// A player who is awarded mini-games out of the blue.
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
    // Gives its record.
    Json award(const std::string& kind, const Json& wishes = Json::object())
    {
        Json record = sample::awardMiniGame(game, kind, wishes);
        // Many answers can bring it.
        std::string answer = Json{{"success", true}, {"data", record}}.dump();
        spoiler->meet("miniGame." + kind, answer);
        // The client drops what it can't read.
        if (!spoiler->hasSpoiled() || canRead(Json::parse(answer)["data"]))
            play(Json::parse(answer)["data"]);
        return record;
    }
    // Touches the first of these that can be touched, again and again.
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
    // It makes use of an upright screen.
    void expectFull(const std::string& panel, const std::string& game)
    {
        picture("upright, " + game);
        waitFor(panel);
        Rectangle place = boundsOf(find(panel));
        EXPECT_GT(place.width, 0.9 * device.width) << game;
        EXPECT_GT(place.height, 0.75 * device.height) << game;
    }
    // It has ended once, nothing of it is left, and the player has what the server says.
    void expectSettled()
    {
        EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
        waitUntilAtRest(10'000);
        EXPECT_EQ(endings, 1);
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow()) << screen();
    }

    // How often the last task has completed.
    int endings = 0;
};
