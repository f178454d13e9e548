#pragma once

#include "common/gui/Destroyable.h"
#include "common/tasks/AbstractTask.h"

class RaraClip;
class TaskSequence;
class VideoPokerCardView;
class VideoPokerDealData;
class VideoPokerDealResponse;
class VideoPokerHand;
class VideoPokerHandView;

// Shows the cards, remembers which of them are held, and animates each deal and draw.
class IVideoPokerGameBoard : public virtual Destroyable {
    INTERFACE()
    // Prepares the board, which is the child "gameBoard" of `mainClip`. The property "flipInterval" of "gameBoard" is
    // the time between turning two cards, in milliseconds.
    virtual void initFromRaraClip(Ref<RaraClip> mainClip) = 0;
    // Returns the positions of the held cards in the main hand, in ascending order.
    virtual Ref<List<int>> getHeldCardIndices() = 0;
};

// The size of a win in relation to the bet.
class VideoPokerWinScale : public Enum {
    CLASS()
public:
    static Constant<VideoPokerWinScale> None, Low, Medium, Big;
    static Ref<VideoPokerWinScale> compute(double winAmount, double totalBet);
};

// Updates features outside the game, such as piggy banks, with the data in the server's response.
class VideoPokerProcessMetaFeaturesTask : public AbstractTask {
    CLASS()
public:
    explicit VideoPokerProcessMetaFeaturesTask(Ref<VideoPokerDealResponse> response) : _response(std::move(response)) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<VideoPokerDealResponse> _response;
};

// The base class for the boards with one hand and with several hands.
class VideoPokerGameBoardBase : public Object, public virtual IVideoPokerGameBoard {
    CLASS()
public:
    static constexpr int CARD_COUNT_ON_BOARD = 5;

    void destroy() override;

protected:
    // Reads the board's settings, connects it to the deal button, and returns its clip "gameBoard".
    Ref<RaraClip> initBoard(Ref<RaraClip> mainClip);
    virtual void onDealButtonClicked() = 0;
    // Adds the steps that show the cards and the win.
    virtual void appendSteps(Ref<TaskSequence> steps, Ref<VideoPokerDealResponse> response) = 0;
    virtual Ref<ITask> createLevelUpTask();

    bool isGameOver() const;
    void announceCards();
    void showOnWinPanel(double amount);
    void playWinSound(double amount);

    // True if the next click on the deal button starts a new game.
    bool shouldDeal = false;
    bool shouldHoldDeuces = false;
    int flipInterval = 0;
    Ref<VideoPokerDealData> dealData;

private:
    void onDealResponseArrived(Ref<VideoPokerDealResponse> response);

    Ref<TaskSequence> _presentation;
};

// The board for video poker with one hand. Its child "winMessage" has a label for each payoff.
class VideoPokerGameBoard : public VideoPokerGameBoardBase {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip) override;
    Ref<List<int>> getHeldCardIndices() override;
    void destroy() override;

protected:
    void onDealButtonClicked() override;
    void appendSteps(Ref<TaskSequence> steps, Ref<VideoPokerDealResponse> response) override;
    Ref<ITask> createLevelUpTask() override;

private:
    void holdDeuces(Ref<VideoPokerHand> hand);
    void autoHold(Ref<VideoPokerHand> hand, bool withSound);
    void markWinningCards();
    void showResult();
    void endStep();

    Ref<List<Ref<VideoPokerCardView>>> _cards;
    Ref<RaraClip> _winMessage;
};

// The board for video poker with several hands. All hands get the cards that the player holds, and draw their other
// cards separately.
class VideoPokerGameBoard_MultipleHands : public VideoPokerGameBoardBase {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip) override;
    Ref<List<int>> getHeldCardIndices() override;
    void destroy() override;

protected:
    void onDealButtonClicked() override;
    void appendSteps(Ref<TaskSequence> steps, Ref<VideoPokerDealResponse> response) override;
    Ref<ITask> createLevelUpTask() override;

private:
    void onCardHoldStatusChanged(Ref<Record> change);
    void hideReplacedCards();
    void autoHold(Ref<VideoPokerHand> hand, bool withSound);
    void showResult();
    void endStep();

    // All hands of the board. The first is the main hand, whose cards the player can hold.
    Ref<List<Ref<VideoPokerHandView>>> _hands;
};
