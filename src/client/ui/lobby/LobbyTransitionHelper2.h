#pragma once

#include "ui/lobby/LobbyType.h"

class LobbyMainStage;

// Changes from one page of the lobby to another, including the bars and the music.
class LobbyTransitionHelper2 : public Object {
    CLASS()
public:
    explicit LobbyTransitionHelper2(Ref<LobbyMainStage> mainStage) : _mainStage(std::move(mainStage)) {}

    // Changes from the page `source` to the page `target`. The source is null if no page is shown. If another change is
    // still running, it is cut short.
    void gotoLobby(Ref<LobbyType> source, Ref<LobbyType> target, bool animate);

private:
    void changeMusic(Ref<LobbyType> source, Ref<LobbyType> target);
    void crossfade(Text fromRole, Text toRole, double fadeInSeconds);
    static void fadeIn(Text role, double durationSeconds);
    static void showVipPopups();

    const Ref<LobbyMainStage> _mainStage;
};
