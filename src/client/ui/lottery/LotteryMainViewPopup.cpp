/*
 * Hosts a LotteryMainView in a popup and drives it from the application's timer. The sound pause
 * and the timer callback both begin before the popup is shown and end when it is hidden.
 */
#include "ui/lottery/LotteryMainViewPopup.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "data/lottery/LotteryGame.h"
#include "ui/GameTimer.h"
#include "ui/lottery/LotteryPopups.h"

LotteryMainViewPopup::LotteryMainViewPopup(Ref<LotteryGame> game)
    : CustomizedPopup(game->mainPakUrl, "com.orvanta.lottery.MainView"), _game(game)
{
    closeButton();
    postInit({this, [this] { _mainView = make<LotteryMainView>(popup, _game); }});
}

void LotteryMainViewPopup::beforeShowPopup()
{
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::LotteryMainViewPopup);
    GameTimer::instance()->application()->add(this, &LotteryMainViewPopup::onTick);
}

void LotteryMainViewPopup::onTick()
{
    // Ticks continue while the popup is closing, so isClosing() prevents a second closePopup().
    if (!_mainView->tick() && !isClosing())
        closePopup();
}

void LotteryMainViewPopup::popupHidden()
{
    GameTimer::instance()->application()->remove(this, &LotteryMainViewPopup::onTick);
    if (std::exchange(_mainView, nullptr))
        GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::LotteryMainViewPopup);
}
