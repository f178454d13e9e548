#pragma once

#include "ui/common/ClipView.h"

class PrizeQuest;
class PrizeQuestPlayResponse;

// The clips that ask for one of these views name their quest by the client property "programName"; without it they get
// the first. They are hidden when there is none.

// The board of a quest: "square0" ... with a "prizeLabel" and an "art" each, beside them the "token" that goes from one
// to the next; "playButton", "movesLabel", "die" with a frame "#1" ... for each throw, "win" with "winLabel",
// "newsLabel", "getMovesButton" and a "timer".
class PrizeQuestView : public ClipView {
    CLASS()
public:
    // For "@Init PrizeQuestView".
    static void onInitRequest(Ref<RaraClip> clip);
    // In the clip "com.orvanta.prizeQuest.Popup" of the quest's package. Nothing for null.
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
    // What the model held when it was last looked at: a prize brings its quest before the model has it.
    Ref<PrizeQuest> _known;
    // From the touch until the token rests.
    bool _isMoving = false;
};

// Opens the quest by its "button", and shows a "timer", and "moves" with "movesLabel".
class PrizeQuestButton : public ClipView {
    CLASS()
public:
    // For "@Init PrizeQuestPopupButton".
    static void onInitRequest(Ref<RaraClip> clip) { make<PrizeQuestButton>(clip); }
    explicit PrizeQuestButton(Ref<RaraClip> clip);

private:
    void refresh() override;
};
