#pragma once

#include "v00/ui/table/TableView.h"

class TablePlayerData;

// Who sits at one seat. Its clip has "free" and "taken", and in that "avatar" (a frame for each look), "picture",
// "nameLabel", "levelLabel", "balanceLabel", "likeButton", "highlight" and "heart" (with "#Play").
class TableSeatView : public TableView {
    CLASS()
public:
    // The function is given the id of whom the player likes.
    explicit TableSeatView(Function<void(double)> sendLike) : _sendLike(std::move(sendLike)) {}
    void process(Ref<RaraClip> clip) override;

    // Null frees the seat. The balance of one who stays is left as it is.
    void seat(Ref<TablePlayerData> player);
    PROPERTY Ref<TablePlayerData> player() const { return _player; }
    PROPERTY Ref<RaraClip> clip() const { return _clip; }

    // The player's own seat follows the top bar by itself.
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
