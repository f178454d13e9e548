/*
 * Runs a board game in which a token moves over squares and wins coins or mini-games, and the
 * button that opens it. play() asks the server for the result, and onPlayed() updates the models
 * and queues the steps that show it. `_isMoving` holds back refresh() from the call until
 * endMove(), so that the new state doesn't appear before the token gets there. The board and the
 * button both redraw when PrizeQuestPm reports an update.
 */
#include "ui/prizeQuest/PrizeQuestView.h"

#include "GameClock.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/prizeQuest/PrizeQuest.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "platform/tween/Tween.h"
#include "pm/CoinLedger.h"
#include "pm/PrizeQuestPm.h"
#include "pm/UserPm.h"
#include "rpc/CallFailure.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

// The time for one square. The token moves for 80% of it, 176 ms, and rests for the other 44 ms.
constexpr int kHopMs = 220;

static Ref<PrizeQuest> questOf(const Ref<RaraClip>& clip)
{
    // A clip without "programName" gets the first quest. A name that fits no quest gives null, and
    // the callers hide the clip or do nothing.
    Text name = clip->getClientProperty("programName").to<Text>();
    return firstIn(PrizeQuestPm::instance->games(), [&](auto& quest) { return !name || quest.programName == name; });
}

static bool isOver(const PrizeQuest& quest)
{
    // An end time of 0 means that the quest has no end.
    return quest.endTime > 0 && quest.endTime <= GameClock::instance->nowTime();
}

// ---- The board ----

void PrizeQuestView::onInitRequest(Ref<RaraClip> clip)
{
    if (auto quest = questOf(clip))
        make<PrizeQuestView>(quest)->init(clip);
    else
        clip->setVisible(false);
}

void PrizeQuestView::showInPopup(Ref<PrizeQuest> quest)
{
    if (!quest || !quest->pakUrl)
        return;
    auto view = make<PrizeQuestView>(quest);
    make<CustomizedPopup>(quest->pakUrl, "com.orvanta.prizeQuest.Popup")
        ->closeButton()
        ->processRaraClip("this", {view, &PrizeQuestView::init})
        ->show();
}

// `_quest` is what the board shows, and `_known` is the model's object for the same id when it was
// last compared.
PrizeQuestView::PrizeQuestView(Ref<PrizeQuest> quest)
    : _quest(quest), _known(PrizeQuestPm::instance->getPrizeQuest(quest->id))
{
}

void PrizeQuestView::init(Ref<RaraClip> clip)
{
    bind(clip, PrizeQuestPm::instance->updated());
    show("win", false);
    onClick("playButton", {this, &PrizeQuestView::play});
    onClick("getMovesButton", {this, [this] { make<DynamicAssetPopup>(_quest->dynamicAsset)->show(); }});
}

void PrizeQuestView::refresh()
{
    if (_isMoving)
        return;
    // A quest that the model doesn't hold stays on show as it was passed in, because the
    // comparison finds no change.
    if (auto held = PrizeQuestPm::instance->getPrizeQuest(_quest->id); held != _known)
        _quest = _known = held;
    // Without bet levels the bet is 0, and the squares show no prize instead of a zero.
    double bet = presentIn(_quest->betLevels).empty() ? 0 : _quest->getBetLevels()->bet;
    // Goes through "square0", "square1" and so on until the clip has no such child. With 12
    // children and 10 squares, "square10" and "square11" are hidden.
    for (int index = 0; auto clip = part(Text("square") + index); ++index) {
        auto square = index < _quest->numSquares() ? _quest->squares[index] : nullptr;
        clip->setVisible(bool(square));
        if (!square)
            continue;
        // A factor of 5 at a bet of 200 gives a prize of 1000.
        double prize = square->betFactor * bet;
        write(clip->name() + ".prizeLabel", prize > 0 ? NumberFormatUtils::formatNumber(prize) : "");
        stopAt(clip->name() + ".art", "#" + square->programName);
    }
    placeToken(_quest->currentSquare, false);
    write("movesLabel", _quest->movesLeft);
    auto promotion = _quest->promotion;
    write("newsLabel", promotion && promotion->endTime > GameClock::instance->nowTime() ? promotion->description : "");
    countDownTo(_quest->endTime);
    enable("playButton", _quest->movesLeft > 0 && _quest->numSquares() > 0 && !isOver(*_quest));
    show("getMovesButton", _quest->dynamicAsset && !isOver(*_quest));
}

void PrizeQuestView::placeToken(int square, bool hops)
{
    auto token = part("token"), place = part(Text("square") + square);
    if (!token || !place)
        return;
    // The square's position is converted into the coordinates of the token's parent, since the two
    // may have different parents.
    Point target = GuiUtils::convertPoint(place, token->parent());
    if (hops) {
        Tween::to(token, kHopMs / 1000. * 0.8, {{"x", target.x}, {"y", target.y}});
        token->gotoAndPlayIfExists("#Hop");
    } else {
        GuiUtils::setLocation(token, target);
    }
}

void PrizeQuestView::play()
{
    // Cleared by endMove(), which runs after a failed call as well as after the last step.
    _isMoving = true;
    enable("playButton", false);
    show("win", false);
    auto request = make<GenericData>()->add("prizeQuestId", _quest->id);
    auto call = make<OrvixRPC>("prizeQuestFacade", "play", request, AnyFunction(this, &PrizeQuestView::onPlayed));
    alsoOnFailure(call, {this, &PrizeQuestView::endMove})->call();
}

// The models are updated at once. The steps only show the result, and continue even if the player closes the board.
void PrizeQuestView::onPlayed(Ref<PrizeQuestPlayResponse> response)
{
    auto steps = make<TaskSequence>();
    // A step that fails must not stop the sequence, because its last step makes the board playable
    // again.
    steps->setSkipsFailures(true);
    // Read before updateQuest() below, since the token has to start from the square where it
    // stands now.
    int square = _quest->currentSquare, count = _quest->numSquares();
    for (auto& round : presentIn(response->rounds)) {
        // The coins are credited now, but the balance on screen follows only when the round's win
        // is shown.
        CoinLedger::credit(round->winAmount, response, CoinLedger::Show::Later);
        steps->appendMethod({this, [this, round] { stopAt("die", Text("#") + round->steps); }});
        // The token hops around the board once at most. On an empty board `count` is 0, so the
        // loop doesn't run and the remainder below is never taken by zero.
        for (int step = 0; step < std::min(round->steps, count); ++step) {
            // The square is computed while the steps are queued, and carries over to the next
            // round. With 10 squares, 3 steps from square 8 lead to 9, 0 and 1.
            steps->appendMethod({this, &PrizeQuestView::placeToken, square = (square + 1) % count, true});
            steps->appendDelay(kHopMs);
        }
        steps->appendMethod({this, [this, round] {
                                 show("win", round->winAmount > 0);
                                 write("winLabel", round->winAmount);
                                 UserPm::instance->updateVisualBalanceFromModel();
                             }});
        // The mini-game is created only when its turn comes, after the round's win has been shown.
        if (auto prize = round->miniGameData)
            steps->appendAsyncTask(
                {this, [prize] { return MiniGameTaskFactory::createMiniGamePopupOrTask("PrizeQuest", prize); }});
    }
    // Updates during the move don't redraw the board. endMove() catches up and puts the token on
    // the model's square.
    PrizeQuestPm::instance->updateQuest(response->prizeQuest);
    steps->appendMethod({this, &PrizeQuestView::endMove});
    steps->execute();
}

void PrizeQuestView::endMove()
{
    _isMoving = false;
    // The board may have been closed while the steps were running, and then there is nothing to
    // draw.
    if (view()->stage())
        refresh();
}

// ---- The button ----

PrizeQuestButton::PrizeQuestButton(Ref<RaraClip> clip)
{
    bind(clip, PrizeQuestPm::instance->updated());
    // The quest is looked up at each click and each refresh, so the button follows the model when
    // quests change.
    onClick("button", {this, [this] { PrizeQuestView::showInPopup(questOf(view())); }});
}

void PrizeQuestButton::refresh()
{
    auto quest = questOf(view());
    // The button disappears if there is no quest or its time is over.
    view()->setVisible(quest && !isOver(*quest));
    if (!quest)
        return;
    show("moves", quest->movesLeft > 0);
    write("movesLabel", quest->movesLeft);
    countDownTo(quest->endTime);
}
