/*
 * Shows one card and lets the player hold it. What the player sees changes through turnTo(), which
 * narrows the face, and finishTurn(), which swaps the picture and widens it again. Holding and
 * releasing go through setHeld(), whether by tap or by call. Taps count only while `_canBeHeld` is
 * set, which follows the model's turn signals and ends with reset() or onDrawsOver().
 */
#include "v00/ui/videopoker/VideoPokerCardView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/TouchHelper.h"
#include "common/utils/DestroyUtils.h"
#include "data/videopoker/VideoPokerDealData.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/table/TableView.h"
#include "v00/ui/videopoker/VideoPokerCards.h"
#include "v00/ui/videopoker/VideoPokerGameBoard.h"
#include "v00/ui/videopoker/VideoPokerHandView.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"
#include "v00/ui/videopoker/VideoPokerSounds.h"

// Half the time that it takes to turn a card over.
static constexpr double kHalfTurnSeconds = 0.06;

static Ref<VideoPokerRoomPm> model() { return VideoPokerRoomPm::instance; }
static Ref<VideoPokerSounds> sounds() { return VideoPokerSounds::instance; }

static Text labelOf(const Ref<VideoPokerCard>& card)
{
    if (!card || !card->rank || !card->suit)
        return "#Back";
    // An ace is numbered 1 and other ranks by their ordinal plus 2, so ordinal 3 gives 5.
    return "#" + card->suit->name() + "_" + (card->rank == VideoPokerCardRank::Ace ? 1 : card->rank->ordinal() + 2);
}

VideoPokerCardView::VideoPokerCardView(Ref<RaraClip> parent, int position)
    : _clip(TableView::part(parent, Text("card") + position)), _face(TableView::part(_clip, "face")),
      _position(position), _faceScale(_face->scaleX())
{
}

void VideoPokerCardView::init(Ref<VideoPokerCard> card, bool areDrawsOpen, bool isOfMainHand)
{
    _card = _shown = card;
    _face->gotoAndStop(labelOf(card));
    ContainerUtils::hideObject(_clip, "held");
    ContainerUtils::hideObject(_clip, "winFrame");
    // Views of other hands get no touch handling and no signals, so `_canBeHeld` stays false for
    // them.
    if (!isOfMainHand)
        return;
    _canBeHeld = areDrawsOpen;
    _touch = make<TouchHelper>(_clip);
    _touch->clicked()->add(this, &VideoPokerCardView::onTapped);
    model()->signals->allCardsRevealed()->add(this, &VideoPokerCardView::onPlayersTurn);
    model()->signals->dealFailed()->add(this, &VideoPokerCardView::onDealFailed);
}

void VideoPokerCardView::destroy()
{
    _turn = DestroyUtils::destroy(_turn);
    _touch = DestroyUtils::destroy(_touch);
}

void VideoPokerCardView::reset(bool shouldDeal)
{
    _canBeHeld = false;
    ContainerUtils::hideObject(_clip, "winFrame");
    if (shouldDeal || !_isHeld)
        hide();
}

void VideoPokerCardView::hide()
{
    unhold(false);
    // `_card` keeps its value, so that onDealFailed() can turn the card up again.
    turnTo(nullptr);
}

void VideoPokerCardView::setCardValue(Ref<VideoPokerCard> card, bool withSound)
{
    unhold(false);
    turnTo(_card = card);
    if (withSound)
        sounds()->CardFlip->play();
}

// Compares labels, so a different object with the same rank and suit counts as the same card.
bool VideoPokerCardView::keeps(Ref<VideoPokerCard> card) const { return _isHeld && labelOf(card) == labelOf(_card); }

void VideoPokerCardView::turnTo(Ref<VideoPokerCard> card)
{
    if (std::exchange(_shown, card) == card)
        return;
    // A turn in progress is dropped and a new one starts from the current width. finishTurn()
    // reads `_shown`, so the latest card wins.
    DestroyUtils::destroy(_turn);
    _turn = Tween::to(_face, kHalfTurnSeconds, {{"scaleX", _faceScale / 100}}, {Easing::sineIn});
    _turn->completed->add(this, &VideoPokerCardView::finishTurn);
}

void VideoPokerCardView::finishTurn()
{
    _face->gotoAndStop(labelOf(_shown));
    _turn = Tween::to(_face, kHalfTurnSeconds, {{"scaleX", _faceScale}}, {Easing::sineOut});
}

void VideoPokerCardView::hold(bool byPlayer) { setHeld(true, byPlayer); }
void VideoPokerCardView::unhold(bool byPlayer) { setHeld(false, byPlayer); }

void VideoPokerCardView::setHeld(bool held, bool byPlayer)
{
    // Without a change there is no sound and no signal, even for the player.
    if (std::exchange(_isHeld, held) == held)
        return;
    ContainerUtils::setVisible(_clip, "held", held);
    if (!byPlayer)
        return;
    (held ? sounds()->Hold : sounds()->Unhold)->play();
    announceHold();
}

void VideoPokerCardView::announceHold()
{
    model()->signals->cardHoldStatusChanged()->dispatch(
        make<Record>(std::initializer_list<Record::Entry>{{"isHeld", _isHeld}, {"index", _position}, {"card", _card}}));
}

void VideoPokerCardView::markWin() { ContainerUtils::setVisible(_clip, "winFrame", true); }

void VideoPokerCardView::onTapped()
{
    if (_canBeHeld)
        setHeld(!_isHeld, true);
}

void VideoPokerCardView::onPlayersTurn() { _canBeHeld = !model()->shouldDeal(); }

void VideoPokerCardView::onDealFailed()
{
    // This must come first, because it decides whether a draw or a deal has failed. After a failed
    // draw the hidden cards turn up again; after a failed deal they stay face down.
    onPlayersTurn();
    if (_canBeHeld)
        turnTo(_card);
}
