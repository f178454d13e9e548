#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class TouchHelper;
class Tween;
class VideoPokerCard;

// One place of a hand: the clip "card" and its position. Its child "face" has the label "#Back" and one for each card,
// such as "#Spades_1"; "held" and "winFrame" are shown while they are true. A tap holds or releases the card.
class VideoPokerCardView : public Object, public virtual Destroyable {
    CLASS()
public:
    VideoPokerCardView(Ref<RaraClip> parent, int position);
    // Null is a card that lies face down. Only the cards of the main hand can be tapped.
    void init(Ref<VideoPokerCard> card, bool areDrawsOpen, bool isOfMainHand);
    void destroy() override;

    // Before a deal every card is turned down, before a draw those that are not held.
    void reset(bool shouldDeal);
    void setCardValue(Ref<VideoPokerCard> card, bool withSound);
    // Turns it down and releases it.
    void hide();
    PROPERTY Ref<VideoPokerCard> card() const { return _card; }
    // Whether it is held, and is that card: a draw leaves it alone.
    bool keeps(Ref<VideoPokerCard> card) const;

    PROPERTY bool isHeld() const { return _isHeld; }
    // What the player does is heard, and told to the room.
    void hold(bool byPlayer);
    void unhold(bool byPlayer);
    // Tells the room whether it is held.
    void announceHold();

    void markWin();
    void onDrawsOver() { _canBeHeld = false; }

private:
    void setHeld(bool held, bool byPlayer);
    void turnTo(Ref<VideoPokerCard> card);
    void finishTurn();
    void onTapped();
    void onPlayersTurn();
    void onDealFailed();

    Ref<RaraClip> _clip, _face;
    int _position;
    Ref<TouchHelper> _touch;
    // The last one dealt, and what the player sees of it: null for its back.
    Ref<VideoPokerCard> _card, _shown;
    Ref<Tween> _turn;
    double _faceScale;
    bool _isHeld = false, _canBeHeld = false;
};
