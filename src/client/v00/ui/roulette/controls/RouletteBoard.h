#pragma once

#include "v00/ui/roulette/controls/RouletteView.h"

class ChipStack;
class DisplayObject;
class ITask;
class RouletteBoard;
class RouletteGameData;
class RouletteGamePlayerData;
class RoulettePlayersView;
class Touch;
class TouchEvent;

// The chips on the board: a stack for each player and bet group. They fly from the players' seats to the board, and
// then back or to the clip "dealer". Stacks of other players are smaller and lie a little aside.
class RouletteChipPlacingLayer : public RouletteView {
    CLASS()
public:
    explicit RouletteChipPlacingLayer(Ref<RouletteBoard> board = nullptr) : _board(std::move(board)) {}
    void processClip(Ref<RaraClip> mainClip) override;
    void setPlayersView(Ref<RoulettePlayersView> playersView) { _playersView = std::move(playersView); }

    // Changes a player's chips on the board to the player's current bets.
    void resetPlayerView(Ref<RouletteGamePlayerData> player);
    // Changes the chips of all players except the signed-in one to their current bets.
    void updateOthers(Ref<RouletteGameData> gameData);
    // Removes all chips without an animation.
    void clear();

    // ---- The end of a game, in this order ----
    void sweepLostBets(Ref<RouletteGameData> gameData);
    static bool hasWinners(Ref<RouletteGameData> gameData);
    void addWins(Ref<RouletteGameData> gameData);
    void returnToPlayers();

private:
    struct Place {
        double userId;
        Text betGroup;
        Ref<RaraClip> clip;
        Ref<ChipStack> stack;

        void changeTo(double amount, Ref<DisplayObject> source);
        void visitReferences(ReferenceVisitor& visitor);
    };

    // Returns the entry for the player's chips on this bet group, and creates it if there is none. Returns null if the
    // board doesn't have the bet group, or if the player has no seat.
    UNLISTED Place* placeOf(Ref<RouletteGamePlayerData> player, Text betGroup);

    Ref<RouletteBoard> _board;
    Ref<RoulettePlayersView> _playersView;
    Ref<RaraClip> _layer, _movingLayer, _dealer;
    // All stacks of chips on the board. An entry whose stack has become empty is reused for the next stack.
    std::vector<Place> _places;
};

// The board on which the player bets. The art defines the bets: each child of the clip "board" that is named "bet_" and
// a bet group, such as "bet_Red" or "bet_17". The chips lie at its origin. While a finger is on it, the children "glow"
// of the bet groups in its property "covers" are shown, and its property "hint" tells what the bet pays. The bet is
// placed when the finger is lifted.
class RouletteBoard : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    void initView(Ref<RouletteGameData> gameData);

    PROPERTY Ref<RouletteChipPlacingLayer> chipPlacingLayer() const { return _chips; }
    Ref<ITask> createUpdateBetsTask(Ref<RouletteGameData> gameData);
    // Returns the clip on which the bets of this bet group lie, or null if the board has none.
    Ref<RaraClip> spotOf(Text betGroup) const;

    // Dispatched with a text that says what the bet under the player's finger pays, or with null if there is none.
    const Ref<Signal<Text>> betPointedAt = make<Signal<Text>>();
    // Dispatched when a bet is refused because it would exceed the table's limit.
    const Ref<Signal<>> limitReached = make<Signal<>>();

private:
    void onTouch(Ref<TouchEvent> event);
    Ref<RaraClip> spotUnder(Ref<Touch> touch) const;
    void pointAt(Ref<RaraClip> spot);
    void setGlow(Ref<RaraClip> spot, bool glows);
    void placeBet(Text betGroup);
    void showOwnBets();
    void markWinningNumber(Ref<RouletteGameData> gameData);
    void hideMarker();

    Ref<RaraClip> _clip, _marker, _pointedAt;
    Ref<RouletteChipPlacingLayer> _chips;
    std::unordered_map<Text, Ref<RaraClip>> _spots;
};
