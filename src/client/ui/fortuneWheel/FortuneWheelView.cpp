/*
 * Turns a marked clip into a fortune wheel button that follows its scheduled bonus. Each refresh
 * looks the bonus up again, so the button is hidden while there is none.
 */
#include "ui/fortuneWheel/FortuneWheelView.h"

#include "data/bonus/ScheduledBonus.h"
#include "pm/ScheduledBonusPm.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

void FortuneWheelView::registerFortuneWheelButton()
{
    ViewInitRequestCommand::register_("FortuneWheelButton", [](Ref<RaraClip> clip) { make<FortuneWheelView>(clip); });
}

FortuneWheelView::FortuneWheelView(Ref<RaraClip> clip)
{
    bind(clip, ScheduledBonusPm::instance->updated());
    onClick("button", {this, &FortuneWheelView::openPopup});
}

void FortuneWheelView::refresh()
{
    auto bonus = ScheduledBonusPm::instance->getByProgramName(view()->getClientProperty("programName").to<Text>());
    view()->setVisible(bool(bonus));
    if (!bonus)
        return;
    // With a claim time of 5000, "ready" is off at 4999 and on from 5000.
    show("ready", bonus->earliestTimeToClaim <= GameClock::instance->nowTime());
    countDownTo(bonus->earliestTimeToClaim);
}

void FortuneWheelView::openPopup()
{
    Text pakUrl = view()->getClientProperty("pakUrl").to<Text>();
    // Without a package, or while a modal window is open, the click does nothing.
    if (pakUrl && !BaseMessagePopup::hasOpenModalWindow())
        make<CustomizedPopup>(pakUrl, "com.orvanta.fortuneWheel.Popup")->closeButton()->show();
}
