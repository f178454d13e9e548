#pragma once

class HashMap;
class HashSet;
class ITask;
class MiniGameData;
class MiniGameSessionClaimResponse;
class MiniGameSessionData;
class SpinResponse;

// The mini-games that the player has won. Those that were won in a spin are kept until they start. Those that were won
// in other mini-games are claimed from the server, and kept by their session ids.
class MiniGamePm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<MiniGamePm> instance;

    // ---- Won in a spin ----
    // Keeps the mini-games that the response contains until they start. Must be called once for each response, even if
    // it contains the results of several spins.
    void onSpinResponse(Ref<SpinResponse> response);
    // Must be called when a mini-game starts, or when its prize is granted without playing it.
    static void onStarted(Ref<MiniGameData> game);
    // Returns a task that plays the mini-games that a spin has won, but that haven't started. They usually start when
    // the reels have stopped, which the player may not have waited for.
    Ref<ITask> createUnstartedGamesTask();

    // ---- Won in another mini-game ----
    // Claims a mini-game that was won. `onClaimed` is called before getMiniGameData() can return the game. `onFailed`
    // is called when all attempts have failed.
    void claimPrizedMiniGame(Value source, Text sessionId, Function<void(Ref<MiniGameSessionClaimResponse>)> onClaimed,
        Function<void()> onFailed = nullptr);
    // Claims a mini-game and grants its prize without playing it. Does nothing for null, or if the game has been
    // claimed before.
    void claimUnplayed(Ref<MiniGameSessionData> session);
    bool isClaimedUnplayed(Text sessionId) const;
    // Returns the claimed mini-game with this session id, or null if it hasn't been claimed.
    Ref<MiniGameData> getMiniGameData(Text sessionId) const;
    PROPERTY Ref<HashMap> claimedMiniGames() const { return _claimedMiniGames; }

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    const Ref<List<Ref<MiniGameData>>> _unstartedGames = make<List<Ref<MiniGameData>>>();
    Ref<HashMap> _claimedMiniGames;
    // The session ids of all mini-games that were claimed, and of those that claimUnplayed() has claimed. An id is
    // added when the call is sent, before the server has answered.
    Ref<HashSet> _claimedSessions, _unplayedSessions;
};
