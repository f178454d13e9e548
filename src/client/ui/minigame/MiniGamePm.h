#pragma once

class HashMap;
class HashSet;
class MiniGameData;
class MiniGameSessionClaimResponse;
class MiniGameSessionData;

// Claims the mini-games that were won in other ones, and keeps them by their sessions.
class MiniGamePm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<MiniGamePm> instance;

    // The first callback is called before the game is kept; the second when the call has failed for good.
    void claimPrizedMiniGame(Value source, Text sessionId, Function<void(Ref<MiniGameSessionClaimResponse>)> onClaimed,
        Function<void()> onFailed = nullptr);
    // Claims a game that the player will not see, and pays it. Nothing for null, and for one that was claimed before.
    void claimUnplayed(Ref<MiniGameSessionData> session);
    bool isClaimedUnplayed(Text sessionId) const;
    // Null for one that was not claimed.
    Ref<MiniGameData> getMiniGameData(Text sessionId) const;
    PROPERTY Ref<HashMap> claimedMiniGames() const { return _claimedMiniGames; }

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<HashMap> _claimedMiniGames;
    // Also those whose answer is still to come.
    Ref<HashSet> _claimedSessions, _unplayedSessions;
};
