#pragma once

#include "ui/common/ClipView.h"

class PrizeQuest;
class PrizeQuestPlayResponse;

// The views of prize quests, which are board games with prizes. Their clip chooses the quest with the client property
// "programName". Without it, the first quest is used. The clip is hidden if there is no quest.

// The board of a prize quest. Its clip contains "square0", "square1" ... with a "prizeLabel" and an "art" each; the
// "token" that moves from one square to the next; "playButton", "movesLabel", "newsLabel", "getMovesButton" and a
// "timer"; the "die" with the labels "#1", "#2" ...; and "win" with "winLabel".
class PrizeQuestView : public ClipView {
    CLASS()
public:
    // Creates the view for a clip with the frame label "@Init PrizeQuestView".
    static void onInitRequest(Ref<RaraClip> clip);
    // Shows the board in a popup, with the clip "com.orvanta.prizeQuest.Popup" from the quest's package. Does nothing
    // if `quest` is null.
    static void showInPopup(Ref<PrizeQuest> quest);

    explicit PrizeQuestView(Ref<PrizeQuest> quest);
    void init(Ref<RaraClip> clip);

private:
    void refresh() override;
    void placeToken(int square, bool hops);
    void play();
    void onPlayed(Ref<PrizeQuestPlayResponse> response);
    void endMove();

    Ref<PrizeQuest> _quest;
    // The quest that the model contained at the last refresh. `_quest` can be newer, because a prize brings a new state
    // of the quest, which the model takes later.
    Ref<PrizeQuest> _known;
    // Whether a move is being shown: from the click on "playButton" until the token has arrived.
    bool _isMoving = false;
};

// Opens the board of a prize quest when its "button" is clicked. Also shows the time left in "timer", and the moves
// left in "moves" with "movesLabel".
class PrizeQuestButton : public ClipView {
    CLASS()
public:
    // Creates the button for a clip with the frame label "@Init PrizeQuestPopupButton".
    static void onInitRequest(Ref<RaraClip> clip) { make<PrizeQuestButton>(clip); }
    explicit PrizeQuestButton(Ref<RaraClip> clip);

private:
    void refresh() override;
};
