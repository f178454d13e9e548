#pragma once

#include "common/tasks/AbstractTask.h"

class MiniGameData;
class MiniGameSessionClaimResponse;
class MiniGameSessionData;
class RaraClip;

// Claims and plays prized sessions one after the other. One that can't be claimed or played is passed over. Cancelled,
// it claims no more; a game that is claimed already is still played.
class PrizedMiniGamesHelper : public AbstractTask {
    CLASS()
public:
    // The view may show that a game loads.
    static Ref<PrizedMiniGamesHelper> createTaskForPrizes(
        Ref<List<Ref<MiniGameSessionData>>> sessions, Ref<RaraClip> view = nullptr);
    static Ref<PrizedMiniGamesHelper> createTaskForPrize(
        Ref<MiniGameSessionData> session, Ref<RaraClip> view = nullptr);

    // Null while none is claimed.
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
