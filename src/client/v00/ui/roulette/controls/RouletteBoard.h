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

// The chips on the cloth: a stack for each player and bet group. They come from the seats, and go to the "dealer" or
// back. Those of the others lie smaller, and a little aside.
class RouletteChipPlacingLayer : public RouletteView {
    CLASS()
public:
    explicit RouletteChipPlacingLayer(Ref<RouletteBoard> board = nullptr) : _board(std::move(board)) {}
    void processClip(Ref<RaraClip> mainClip) override;
    void setPlayersView(Ref<RoulettePlayersView> playersView) { _playersView = std::move(playersView); }
    void destroy() override;

    // Makes the player's chips those of these bets.
    void resetPlayerView(Ref<RouletteGamePlayerData> player);
    // The same for all but the signed-in player.
    void updateOthers(Ref<RouletteGameData> gameData);
    // At once.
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

    // Null for a group that the cloth doesn't have, and for a player without a seat.
    UNLISTED Place* placeOf(Ref<RouletteGamePlayerData> player, Text betGroup);

    Ref<RouletteBoard> _board;
    Ref<RoulettePlayersView> _playersView;
    Ref<RaraClip> _layer, _movingLayer, _dealer;
    // An empty one is used again.
    std::vector<Place> _places;
};

// The cloth. What can be bet on is up to the art: each child of "board" that is named "bet_" and a bet group, with its
// origin where the chips lie. Its property "covers" lists the groups whose "glow" is shown while a finger is on it, and
// "hint" says what it pays. The bet is placed where the finger is lifted. A number is the group of its own digits.
class RouletteBoard : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    void initView(Ref<RouletteGameData> gameData);
    void destroy() override;

    PROPERTY Ref<RouletteChipPlacingLayer> chipPlacingLayer() const { return _chips; }
    Ref<ITask> createUpdateBetsTask(Ref<RouletteGameData> gameData);
    // Null for a group that the cloth doesn't have.
    Ref<RaraClip> spotOf(Text betGroup) const;

    // With the hint of the bet that is under the finger; null when it has left.
    const Ref<Signal<Text>> betPointedAt = make<Signal<Text>>();
    // The chosen chip would be too much for the table.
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
