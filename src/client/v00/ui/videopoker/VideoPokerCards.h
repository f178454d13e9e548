#pragma once

#include "v00/ui/videopoker/VideoPokerCardView.h"
#include "v00/ui/videopoker/VideoPokerGameBoard.h"

class VideoPokerPayoff;
class TaskSequence;
class VideoPokerHand;
class RaraClip;

// The cards of one hand, from left to right.
using CardViews = List<Ref<VideoPokerCardView>>;

inline constexpr int kCardCount = VideoPokerGameBoardBase::CARD_COUNT_ON_BOARD;

// Creates the views of a hand's cards.
Ref<CardViews> createCards(const Ref<RaraClip>& parent, const Ref<VideoPokerHand>& hand, bool isMainHand);

// Adds the steps that turn up the cards of a hand, one after the other. A held card stays, unless the server has sent
// another card in its place. This happens if the server has started a game whose response was lost.
void appendReveal(TaskSequence& steps, const Ref<CardViews>& cards, const Ref<VideoPokerHand>& hand, int interval);

// Returns the positions of the held cards.
Ref<List<int>> heldAmong(const Ref<CardViews>& cards);

// Returns the positions of the twos in a hand.
std::vector<int> deucesOf(const Ref<VideoPokerHand>& hand);

// Returns the positions of the cards that have won.
std::vector<int> winningPositionsOf(const Ref<VideoPokerHand>& hand);

// Shows the name of a payoff, which is a winning combination of cards, in the clip. Hides the clip if the art has no
// frame for this payoff.
void showPayoff(const Ref<RaraClip>& clip, const Ref<VideoPokerPayoff>& payoff);
