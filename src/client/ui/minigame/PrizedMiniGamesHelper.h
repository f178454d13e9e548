#pragma once

#include "common/tasks/AbstractTask.h"

class MiniGameData;
class MiniGameSessionClaimResponse;
class MiniGameSessionData;
class RaraClip;

// Claims and plays mini-games that were won, one after the other. Games that can't be claimed or played are skipped.
// After cancel(), no further games are claimed, but one that has already been claimed is still played.
class PrizedMiniGamesHelper : public AbstractTask {
    CLASS()
public:
    // Create a task that claims and plays these mini-games. `view` can contain a message that is shown while a game
    // loads.
    static Ref<PrizedMiniGamesHelper> createTaskForPrizes(
        Ref<List<Ref<MiniGameSessionData>>> sessions, Ref<RaraClip> view = nullptr);
    static Ref<PrizedMiniGamesHelper> createTaskForPrize(
        Ref<MiniGameSessionData> session, Ref<RaraClip> view = nullptr);

    // The first game that was claimed, or null.
    PROPERTY Ref<MiniGameData> firstMiniGameData() const { return _firstMiniGameData; }
    void cancel() override { _isCancelled = true; }

protected:
    void executeImpl(Ref<ExecutionContext>) override { claimNext(); }

private:
    void claimNext();
    void play(Ref<MiniGameSessionClaimResponse> response);

    std::vector<Ref<MiniGameSessionData>> _sessions;
    size_t _next = 0;
    Ref<RaraClip> _view;
    Ref<MiniGameData> _firstMiniGameData;
    bool _isCancelled = false;
};
