/*
 * Draws the baccarat table and passes the player's touches to the table's model. A touch on a
 * field or button becomes a request to BaccaratRoomPm, whose signals then update the chips and
 * totals. The event processor drives the rest: it shows bets, deals cards step by step, and
 * settles and collects the chips. Views reach each other through the stage and the model through
 * its instance, so they work only while a baccarat room is open. Chips of other players share one
 * stack for each field, with each player's part remembered separately.
 */
#include "v00/ui/baccarat/BaccaratViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ListSearch.h"
#include "pm/InsufficientFundsHelper.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/baccarat/BaccaratGameLog.h"
#include "v00/ui/baccarat/BaccaratMainStage.h"
#include "v00/ui/baccarat/BaccaratRoomSignals.h"
#include "v00/ui/baccarat/BaccaratSounds.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/baccarat/rooms/BaccaratRoomManager.h"
#include "v00/ui/table/ChipStack.h"
#include "v00/ui/table/TableSeatView.h"

// The last bet waits for the next pulse.
static constexpr int kBetLeadMs = CardTablePm::RPC_INTERVAL + 500;
// The rest of the clip's name is the name of the bet group, which the model and the game's results
// use too.
static constexpr std::string_view kGroupPrefix = "group_";

static BaccaratRoomPm& table() { return *BaccaratRoomPm::instance; }
static IBaccaratMainStage& stage() { return *BaccaratRoomManager::instance->mainStage(); }

// Tells the player why not.
static bool mayBetMore(double coins)
{
    // The limit itself may be reached: with a maximum of 500 and 450 already bet, 50 more are
    // allowed and 100 are refused.
    bool isWithinLimit = table().getAppUserTotalBet() + coins <= table().getMaxBet();
    if (isWithinLimit && table().isBetPossible(coins))
        return true;
    BaccaratSounds::instance->playRole("Refused");
    // Within the limit, a refusal is put down to missing coins.
    if (isWithinLimit)
        InsufficientFundsHelper::showInsufficientFundsPopups("baccarat", "Coins");
    else
        stage().informationBar()->showLimitReached();
    return false;
}

// ---- The chips to bet with ----

void BaccaratBetControlPanel::process(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "betPanel");
    // Must come before the first chip is chosen below, which reads _chips.
    fillRack(_clip, table().betAmounts());
    // Bets are cleared by setting an empty list.
    _clearButton = button(_clip, "clearButton", [] { table().requestSetBet(make<List<Ref<BaccaratBet>>>()); });
    _rebetButton = button(_clip, "rebetButton", {this, &BaccaratBetControlPanel::repeatBets});
    table().signals->betPlaced()->add(this, &BaccaratBetControlPanel::update);
    // Chooses the first chip in advance. Without chips the value is 0, for which placeBet does
    // nothing.
    table().setBetDenominator(_chips.empty() ? 0 : _chips[0].worth);
    setOpen(false);
}

void BaccaratBetControlPanel::setOpen(bool open)
{
    _clip->setVisible(open);
    update();
}

void BaccaratBetControlPanel::onChip(int index)
{
    table().setBetDenominator(_chips[size_t(index)].worth);
    BaccaratSounds::instance->playButtonRole("ChooseChip");
    update();
}

void BaccaratBetControlPanel::repeatBets()
{
    // Works on copies, so that the new bets do not share objects with the remembered ones.
    auto bets = BaccaratBet::cloneList(table().previousGameBets());
    // The new bets replace the present ones, so only the difference must be affordable: 300 after
    // 100 needs 200 more.
    if (!mayBetMore(BaccaratBet::getTotalBet(bets) - table().getAppUserTotalBet()))
        return;
    table().requestSetBet(bets);
    table().signals->gameBetsRepeated()->dispatch();
}

void BaccaratBetControlPanel::update()
{
    for (auto& [chip, worth] : _chips)
        ContainerUtils::setVisible(chip->raraClip(), "chosen", worth == table().betDenominator());
    bool hasBets = table().getAppUserTotalBet() > 0;
    enable(_clearButton, hasBets);
    // Repeating is offered only on an empty table.
    enable(_rebetButton, !hasBets && canRepeatBets());
}

// The last bets may come from a table with smaller chips.
bool BaccaratBetControlPanel::canRepeatBets() const
{
    auto bets = presentIn(table().previousGameBets());
    // The first chip is taken as the smallest. If it is worth 10, a former bet of 5 rules out
    // repeating them all.
    return !bets.empty() && !_chips.empty()
        && std::ranges::all_of(bets, [this](auto& bet) { return bet->betAmount >= _chips[0].worth; });
}

// ---- The cards ----

BaccaratHandView::BaccaratHandView(Ref<RaraClip> mainClip)
    : CardHandView(mainClip, BaccaratSounds::instance, "com.orvanta.baccarat.Card")
{
}

// Cards that lie face down have no value yet and are left out. Numbers above 10 count as 10, and
// only the last digit remains: 7 and 8 give 5, 13 and 9 give 9.
Text BaccaratHandView::scoreText()
{
    int points = 0;
    for (int i = 0; i < count(); ++i)
        if (auto card = cardAt(i))
            points += std::clamp(card->number, 0, 10);
    return Text::of(points % 10);
}

// Side 0 is the player and side 1 the banker, in the order in which process fills _hands.
static std::vector<Ref<BaccaratCard>> cardsOf(const BaccaratGameData& game, size_t side)
{
    auto hand = side == 0 ? game.playerHand : game.bankerHand;
    return presentIn(hand ? hand->cards : nullptr);
}

void BaccaratDealerView::process(Ref<RaraClip> mainClip)
{
    for (auto* name : {"playerHand", "bankerHand"})
        _hands.push_back(own(make<BaccaratHandView>(mainClip), part(mainClip, name)));
    _winner = part(mainClip, "winner");
    _winner->setTouchable(false);
}

// Deals at most one card face down and returns whether it did. The hands' own counts tell what
// comes next, so repeated calls deal player, banker, player, banker, and the fifth returns false.
bool BaccaratDealerView::dealFirstCards(Ref<BaccaratGameData> game, bool animate)
{
    for (int round = 0; round < 2; ++round)
        for (size_t side = 0; side < _hands.size(); ++side)
            if (_hands[side]->count() == round && int(cardsOf(*game, side).size()) > round) {
                _hands[side]->deal(nullptr, animate);
                return true;
            }
    return false;
}

// Does one step for each call: first it turns over the player's hand, then the banker's, and after
// that it deals the further cards face up. It returns false when both hands show all their cards.
bool BaccaratDealerView::playOn(Ref<BaccaratGameData> game, bool animate)
{
    for (size_t side = 0; side < _hands.size(); ++side)
        if (auto hand = _hands[side]; hand->count() > 0 && !hand->cardAt(0)) {
            // The game must hold a card for each one on the table, because at() throws beyond the
            // end.
            for (int i = 0; i < hand->count(); ++i)
                hand->turnOver(i, cardsOf(*game, side).at(size_t(i)), animate);
            return true;
        }
    for (size_t side = 0; side < _hands.size(); ++side)
        if (auto cards = cardsOf(*game, side); size_t(_hands[side]->count()) < cards.size()) {
            _hands[side]->deal(cards[size_t(_hands[side]->count())], animate, true);
            return true;
        }
    return false;
}

// A winner for which the clip has no label changes nothing.
void BaccaratDealerView::showWinner(Text winner) { _winner->gotoAndPlayIfExists("#" + winner); }

void BaccaratDealerView::sweep()
{
    _winner->gotoAndStop("#None");
    for (auto& hand : _hands)
        hand->sweep(true);
}

// ---- The players ----

void BaccaratPlayersView::process(Ref<RaraClip> mainClip)
{
    part(mainClip, "seat0");
    Function<void(double)> sendLike(BaccaratRoomPm::instance, &BaccaratRoomPm::sendLike);
    for (auto clip : mainClip->fishClipsByIndex("seat"))
        _seats.push_back(own(make<TableSeatView>(sendLike), clip));
}

void BaccaratPlayersView::seat(Ref<BaccaratGameData> game)
{
    // The seats are filled in step with the list, which must not be longer than they are.
    for (size_t place = 0; auto& player : placePlayers(game->seated(), int(_seats.size()), int(_seats.size()) / 2))
        _seats[place++]->seat(player);
    auto likes = presentIn(game->likes);
    // The count is a reference into the model, so a like that comes again with the next state is
    // not shown twice. With 2 shown and 5 in the list, the last three follow. Likes for someone
    // without a seat are counted but not shown.
    for (int& shown = table().likesCount; size_t(shown) < likes.size(); ++shown)
        if (auto seat = seatOf(likes[size_t(shown)]->targetUserId)) {
            seat->showLike();
            BaccaratSounds::instance->playRole("Like");
        }
}

void BaccaratPlayersView::showBalances()
{
    for (auto& seat : _seats)
        if (seat->player())
            seat->showBalance(seat->player()->balance);
}

// Only a real gain is highlighted: a stake of 100 that pays back 100 is not, one that pays 200 is.
// Empty seats lose their highlight.
void BaccaratPlayersView::highlightWinners(bool highlight)
{
    for (auto& seat : _seats) {
        auto player = as<BaccaratGamePlayerData>(seat->player());
        seat->setHighlighted(highlight && player && player->winAmount > BaccaratBet::getTotalBet(player->bets));
    }
}

// Returns null for a user without a seat, which callers must expect.
Ref<TableSeatView> BaccaratPlayersView::seatOf(double userId) const
{
    for (auto& seat : _seats)
        if (seat->player() && seat->player()->userId == userId)
            return seat;
    return nullptr;
}

// ---- The fields ----

void BaccaratBetGroupPanel::process(Ref<RaraClip> mainClip)
{
    _tray = part(mainClip, "tray");
    auto flights = part(mainClip, "flights");
    // The art decides which fields exist, since each clip with the prefix becomes one.
    for (auto clip : mainClip->fishRaraClips(Text(kGroupPrefix) + "*")) {
        Text name = clip->name().substring(int(kGroupPrefix.size()));
        _groups.push_back(
            {name, part(clip, "glow"), button(clip, "area", {this, &BaccaratBetGroupPanel::placeBet, name}),
                own(make<ChipStack>(flights), part(clip, "own")), own(make<ChipStack>(flights), part(clip, "others"))});
        // The glow must not catch touches meant for the field.
        _groups.back().glow->setTouchable(false);
    }
    // The bound value true makes the chips fly whenever the player's bets change.
    table().signals->betPlaced()->add(this, &BaccaratBetGroupPanel::showOwnBets, true);
    setOpen(false);
    sweep();
}

void BaccaratBetGroupPanel::setOpen(bool open)
{
    for (auto& group : _groups)
        enable(group.area, open);
}

// Only sends the request. The chips move when betPlaced reports the change.
void BaccaratBetGroupPanel::placeBet(Text groupName)
{
    if (double chip = table().betDenominator(); chip > 0 && mayBetMore(chip))
        table().requestAddBet(groupName, chip);
}

// Takes the amounts from the model and not from the game's state, so the player's latest bets are
// shown.
void BaccaratBetGroupPanel::showOwnBets(bool animate)
{
    auto seat = animate ? stage().playersView()->getAppUserView()->clip() : nullptr;
    bool haveMoved = false;
    for (auto& group : _groups) {
        double amount = table().getAppUserGroupBet(group.name);
        // Must be compared before changeTo alters the stack. The sound then plays once, however
        // many fields have changed.
        haveMoved |= amount != group.own->amount();
        group.own->changeTo(amount, seat);
    }
    if (animate && haveMoved)
        BaccaratSounds::instance->playRoleCyclic("Chips");
}

// Changes one player's part of the shared stack by the difference: a part that grows from 50 to 80
// raises a stack of 300 to 330. A new player starts from 0. The stack thus stays the sum of the
// parts.
void BaccaratBetGroupPanel::setShare(Group& group, double userId, double amount, bool animate)
{
    auto seat = animate ? stage().playersView()->seatOf(userId) : nullptr;
    double more = amount - std::exchange(group.shares[userId], amount);
    group.others->changeTo(group.others->amount() + more, seat ? seat->clip() : nullptr);
}

void BaccaratBetGroupPanel::showBets(Ref<BaccaratGameData> game, bool animate)
{
    showOwnBets(animate);
    for (auto& group : _groups) {
        // Takes away the chips of players who are no longer in the game. Their keys exist already,
        // so setShare inserts nothing while the loop runs.
        for (auto& [userId, amount] : group.shares)
            if (!game->getPlayer(userId))
                setShare(group, userId, 0, false);
        for (auto& player : presentIn(game->players))
            if (!player->isAppUser())
                setShare(group, player->userId, player->getBetAmount(group.name), animate);
    }
}

void BaccaratBetGroupPanel::showWinningGroups(Ref<BaccaratGameData> game)
{
    // The names are compared whole, so they must match the clips' names exactly.
    auto names = Text(game->winningBetGroups.orEmpty()).split(",");
    for (auto& group : _groups)
        group.glow->setVisible(std::ranges::count(names, group.name) > 0);
}

// Replaces each stake by what it has won, with the tray as the other end of the flight. A bet of
// 100 that wins nothing goes to 0, and one that wins 200 becomes 200.
void BaccaratBetGroupPanel::settle(Ref<BaccaratGameData> game)
{
    for (auto& group : _groups) {
        double ofOthers = 0;
        // Stores the win as the player's part while adding it up, so that collect can later send
        // each player the right amount.
        for (auto& player : presentIn(game->players))
            if (!player->isAppUser())
                ofOthers += group.shares[player->userId] = player->getWinAmount(group.name);
        group.own->changeTo(game->getAppUser()->getWinAmount(group.name), _tray);
        group.others->changeTo(ofOthers, _tray);
    }
}

// Sends each part to its owner's seat, which empties the shared stack player by player. The wins
// must have been settled before.
void BaccaratBetGroupPanel::collect()
{
    for (auto& group : _groups) {
        group.own->changeTo(0, stage().playersView()->getAppUserView()->clip());
        for (auto& [userId, amount] : group.shares)
            setShare(group, userId, 0, true);
    }
}

// Empties the fields without flights. Stack and parts are cleared together, or later differences
// would start from a wrong sum.
void BaccaratBetGroupPanel::sweep()
{
    for (auto& group : _groups) {
        group.glow->setVisible(false);
        group.own->setAmount(0);
        group.others->setAmount(0);
        group.shares.clear();
    }
}

// ---- What the player is told ----

void BaccaratNotice::process(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, _clipName);
    // Notices start hidden, until the event processor shows them.
    setShown(false);
}

void BaccaratNotice::setShown(bool shown) { _clip->setVisible(shown); }

void BaccaratSkipButton::process(Ref<RaraClip> mainClip)
{
    BaccaratNotice::process(mainClip);
    // Only reports the touch. The event processor decides whether there is a deal to hurry.
    button(mainClip, "skipButton", [] { table().signals->skipResults()->dispatch(); });
}

// The sounds are taken when the timer is made, so their instance must be set before the views are
// built.
BaccaratBetTimer::BaccaratBetTimer() : CardBetTimer(BaccaratSounds::instance, kBetLeadMs) {}

void BaccaratTotalBetView::process(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "totalBet");
    // The new total sent with the signal is not used, since update reads it from the model.
    table().signals->totalBetChanged()->add(this, &BaccaratTotalBetView::update);
    update();
}

void BaccaratTotalBetView::update()
{
    ContainerUtils::updateSmartTextFieldNumber(_clip, "totalBetLabel", table().getAppUserTotalBet());
}

BaccaratInformationBar::BaccaratInformationBar() : CardInformationBar(BaccaratRoomPm::instance) {}

void BaccaratInformationBar::process(Ref<RaraClip> mainClip)
{
    CardInformationBar::process(mainClip);
    _history = part(mainClip, "history");
    _limitNotice = part(mainClip, "limitNotice");
    _limitNotice->setTouchable(false);
}

void BaccaratInformationBar::showLimitReached() { _limitNotice->gotoAndPlay("#Show"); }

void BaccaratInformationBar::addToHistory(Text winner)
{
    auto beads = _history->fishClipsByIndex("bead");
    int rows = toInt32(_history->getClientProperty("rows", 1).toNumber());
    _winners.push_back(winner);
    // When the beads run out, as many of the oldest winners as there are rows go at once. With 12
    // beads and 3 rows, the 13th winner leaves 10. The clamp removes at least one, and no more
    // than there are.
    if (int count = int(_winners.size()); count > beads->size())
        _winners.erase(_winners.begin(), _winners.begin() + std::clamp(rows, 1, count));
    for (size_t i = 0; auto bead : beads) {
        // Beads without a winner, or with one that has no label, are shown empty.
        bead->gotoAndStopIfExists(i < _winners.size() ? "#" + _winners[i] : "#None", "#None");
        ++i;
    }
}

BaccaratChangeBetLevelButton::BaccaratChangeBetLevelButton() : TableBetLevelButton(BaccaratRoomPm::instance) {}

BaccaratDevDataArea::BaccaratDevDataArea() : CardDevDataArea(BaccaratRoomPm::instance) {}
// A touch switches the sending of the log on or off, which has an effect only in LocalDev.
void BaccaratDevDataArea::onTouched() { BaccaratGameLog::instance->toggleRemoteLogging(); }
