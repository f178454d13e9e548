#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class LotteryGame;
class LotteryMainView;

// Shows the LotteryMainView of a running game, in the clip "com.orvanta.lottery.MainView". Closes when it is time for
// the raffle.
class LotteryMainViewPopup : public CustomizedPopup {
    CLASS()
public:
    explicit LotteryMainViewPopup(Ref<LotteryGame> game);

protected:
    void beforeShowPopup() override;
    void popupHidden() override;

private:
    void onTick();

    const Ref<LotteryGame> _game;
    Ref<LotteryMainView> _mainView;
};
