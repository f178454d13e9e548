#pragma once

#include "common/gui/Destroyable.h"

class ITask;
class RaraClip;
class VideoPokerCard;
class VideoPokerCardView;
class VideoPokerDealResponse;
class VideoPokerHand;

// One of several hands that are played at once: the clip "hand" and its index, with five cards and a "result", whose
// "payoff" has a label for each, and whose "amount" tells the win. The player holds cards on the main hand only.
class VideoPokerHandView : public Object, public virtual Destroyable {
    CLASS()
public:
    VideoPokerHandView(
        Ref<RaraClip> gameBoard, int handIndex, bool isMainHand, Ref<VideoPokerHand> loginHand, int flipInterval);
    void init();
    void destroy() override;

    PROPERTY bool isMainHand() const { return _isMainHand; }
    void reset(bool shouldDeal);
    // Turns up this hand's new cards, and at the end of a game shows its win.
    Ref<ITask> getOnDealResponseArrivesTask(Ref<VideoPokerDealResponse> response, bool isAfterDeal);
    // Dims it, unless it has won.
    void showOnNoWin();
    void onDrawsOver();

    // ---- The main hand's holds ----
    Ref<List<int>> getHeldCardIndices() const;
    void holdDeuces(Ref<VideoPokerHand> hand);
    void showAutoHold(Ref<VideoPokerHand> hand);
    void unhold(bool byPlayer);

    // ---- How the others follow them ----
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
