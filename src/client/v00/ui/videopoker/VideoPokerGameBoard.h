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

// Shows the cards, keeps which of them are held, and presents each deal and draw.
class IVideoPokerGameBoard : public virtual Destroyable {
    INTERFACE()
    // The clip has a "gameBoard", whose property "flipInterval" is the milliseconds from one card's turn to the next.
    virtual void initFromRaraClip(Ref<RaraClip> mainClip) = 0;
    // Of the main hand, ascending.
    virtual Ref<List<int>> getHeldCardIndices() = 0;
};

// How large a win is for its bet.
class VideoPokerWinScale : public Enum {
    CLASS()
public:
    static Constant<VideoPokerWinScale> None, Low, Medium, Big;
    static Ref<VideoPokerWinScale> compute(double winAmount, double totalBet);
};

// What a deal does to the features beside the game.
class VideoPokerProcessMetaFeaturesTask : public AbstractTask {
    CLASS()
public:
    explicit VideoPokerProcessMetaFeaturesTask(Ref<VideoPokerDealResponse> response) : _response(std::move(response)) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<VideoPokerDealResponse> _response;
};

// What both boards do alike.
class VideoPokerGameBoardBase : public Object, public virtual IVideoPokerGameBoard {
    CLASS()
public:
    static constexpr int CARD_COUNT_ON_BOARD = 5;

    void destroy() override;

protected:
    // Answers the clip "gameBoard".
    Ref<RaraClip> initBoard(Ref<RaraClip> mainClip);
    virtual void onDealButtonClicked() = 0;
    // Those between the level-up and the other features.
    virtual void appendSteps(Ref<TaskSequence> steps, Ref<VideoPokerDealResponse> response) = 0;
    virtual Ref<ITask> createLevelUpTask();

    bool isGameOver() const;
    void announceCards();
    void showOnWinPanel(double amount);
    void playWinSound(double amount);

    // Whether the next click starts a new game.
    bool shouldDeal = false;
    bool shouldHoldDeuces = false;
    int flipInterval = 0;
    Ref<VideoPokerDealData> dealData;

private:
    void onDealResponseArrived(Ref<VideoPokerDealResponse> response);

    Ref<TaskSequence> _presentation;
};

// One hand. Its "winMessage" has a label for each payoff.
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

// Several hands: each gets the held cards, and draws the others for itself.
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

    // The first is the main hand.
    Ref<List<Ref<VideoPokerHandView>>> _hands;
};
