#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class TouchHelper;
class Tween;
class VideoPokerCard;

// A card of a hand, in the clip "card0", "card1" and so on. Its child "face" has the label "#Back" and one for each
// card, such as "#Spades_1". "held" is shown while the card is held, and "winFrame" if it has won. A tap holds or
// releases the card.
class VideoPokerCardView : public Object, public virtual Destroyable {
    CLASS()
public:
    VideoPokerCardView(Ref<RaraClip> parent, int position);
    // Shows the card, or a card that lies face down if `card` is null. Only the cards of the main hand can be tapped.
    void init(Ref<VideoPokerCard> card, bool areDrawsOpen, bool isOfMainHand);
    void destroy() override;

    // Turns the card face down before a deal, or before a draw if it isn't held.
    void reset(bool shouldDeal);
    void setCardValue(Ref<VideoPokerCard> card, bool withSound);
    // Releases the card and turns it face down.
    void hide();
    PROPERTY Ref<VideoPokerCard> card() const { return _card; }
    // Returns whether this view holds this card, so that a draw doesn't change it.
    bool keeps(Ref<VideoPokerCard> card) const;

    PROPERTY bool isHeld() const { return _isHeld; }
    // Hold or release the card. If `byPlayer` is true, they also play a sound and dispatch "cardHoldStatusChanged".
    void hold(bool byPlayer);
    void unhold(bool byPlayer);
    // Reports with the signal "cardHoldStatusChanged" whether the card is held.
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
    // The last card that was dealt, and the card that the player sees, which is null if it lies face down.
    Ref<VideoPokerCard> _card, _shown;
    Ref<Tween> _turn;
    double _faceScale;
    bool _isHeld = false, _canBeHeld = false;
};
