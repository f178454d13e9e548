#pragma once

#include "common/gui/Destroyable.h"

class ITask;
class RaraClip;
class VideoPokerCard;
class VideoPokerCardView;
class VideoPokerDealResponse;
class VideoPokerHand;

// One of several hands that are played at once, in the clip "hand0", "hand1" and so on. The clip has five cards and a
// "result", which shows the "payoff" and the won "amount". The player can hold cards of the main hand only.
class VideoPokerHandView : public Object, public virtual Destroyable {
    CLASS()
public:
    VideoPokerHandView(
        Ref<RaraClip> gameBoard, int handIndex, bool isMainHand, Ref<VideoPokerHand> loginHand, int flipInterval);
    void init();
    void destroy() override;

    PROPERTY bool isMainHand() const { return _isMainHand; }
    void reset(bool shouldDeal);
    // Returns the task that turns up the new cards of this hand, and shows its win at the end of the game.
    Ref<ITask> getOnDealResponseArrivesTask(Ref<VideoPokerDealResponse> response, bool isAfterDeal);
    // Dims the hand if it hasn't won. The main hand is never dimmed.
    void showOnNoWin();
    void onDrawsOver();

    // ---- Holding cards of the main hand ----
    Ref<List<int>> getHeldCardIndices() const;
    void holdDeuces(Ref<VideoPokerHand> hand);
    void showAutoHold(Ref<VideoPokerHand> hand);
    void unhold(bool byPlayer);

    // ---- Copying held cards to the other hands ----
    void revealAndHoldIndex(int position, Ref<VideoPokerCard> card);
    void hideIndex(int position);

private:
    void holdAndAnnounce(int position);
    void showWin(Ref<VideoPokerHand> hand);

    Ref<RaraClip> _clip, _result;
    int _handIndex;
    bool _isMainHand;
    Ref<VideoPokerHand> _loginHand;
    int _flipInterval;
    Ref<List<Ref<VideoPokerCardView>>> _cards;
};
