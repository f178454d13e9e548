#pragma once

#include "ui/lobby/LobbyType.h"

class LobbyMainStage;

// Takes the lobby from one page to another, with its bars and its music.
class LobbyTransitionHelper2 : public Object {
    CLASS()
public:
    explicit LobbyTransitionHelper2(Ref<LobbyMainStage> mainStage) : _mainStage(std::move(mainStage)) {}

    // The source is null when no page is shown. A change that is under way ends at once.
    void gotoLobby(Ref<LobbyType> source, Ref<LobbyType> target, bool animate);

private:
    void changeMusic(Ref<LobbyType> source, Ref<LobbyType> target);
    void crossfade(Text fromRole, Text toRole, double fadeInSeconds);
    static void fadeIn(Text role, double durationSeconds);
    static void showVipPopups();

    const Ref<LobbyMainStage> _mainStage;
};
