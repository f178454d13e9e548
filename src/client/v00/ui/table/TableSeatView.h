#pragma once

#include "v00/ui/table/TableView.h"

class TablePlayerData;

// Shows the player at one seat. Its clip has a child "free", and a child "taken" with "avatar" (a frame for each
// portrait), "picture", "nameLabel", "levelLabel", "balanceLabel", "likeButton", "highlight" and "heart" (with the
// label "#Play").
class TableSeatView : public TableView {
    CLASS()
public:
    // Creates the view. It calls `sendLike` with the player's id when the like button is clicked.
    explicit TableSeatView(Function<void(double)> sendLike) : _sendLike(std::move(sendLike)) {}
    void process(Ref<RaraClip> clip) override;

    // Shows this player, or a free seat for null. If the player was here before, the shown balance doesn't change.
    void seat(Ref<TablePlayerData> player);
    PROPERTY Ref<TablePlayerData> player() const { return _player; }
    PROPERTY Ref<RaraClip> clip() const { return _clip; }

    // Shows the balance of the player. Ignored for the signed-in player, whose seat always shows the balance of the top
    // bar.
    void showBalance(double balance);
    void showLike();
    void setHighlighted(bool highlighted);

private:
    void welcome();
    void writeBalance(double balance);
    void onOwnBalance(double balance);
    void updateLikeButton();
    void like();

    Function<void(double)> _sendLike;
    Ref<RaraClip> _clip;
    Ref<SmartButton> _likeButton;
    Ref<TablePlayerData> _player;
};

// Returns who sits at each place on the screen, or null for a free place. The signed-in player sits at `ownPlace`, and
// the others follow in the order of their seats. If there are fewer places than seats, a player may move on to the next
// free place.
std::vector<Ref<TablePlayerData>> placePlayers(
    const std::vector<Ref<TablePlayerData>>& players, int places, int ownPlace);
