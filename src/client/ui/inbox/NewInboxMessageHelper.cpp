/*
 * Keeps a clip's visibility and number in step with the inbox while the clip is on the stage.
 */
#include "ui/inbox/NewInboxMessageHelper.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/StageHelper.h"
#include "pm/InboxPm.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"

void NewInboxMessageHelper::register_()
{
    ViewInitRequestCommand::register_("NewInboxMessage", [](Ref<RaraClip> clip) { make<NewInboxMessageHelper>(clip); });
}

NewInboxMessageHelper::NewInboxMessageHelper(Ref<RaraClip> clip) : _clip(clip)
{
    StageHelper::listenToStage(clip, {this, &NewInboxMessageHelper::startListening},
        {this, [this] {
             if (auto inbox = InboxPm::instance)
                 inbox->inboxChanged->remove(this, &NewInboxMessageHelper::update);
         }});
}

void NewInboxMessageHelper::startListening()
{
    if (auto inbox = InboxPm::instance)
        inbox->inboxChanged->add(this, &NewInboxMessageHelper::update);
    // Changes made while the clip was off the stage weren't heard, so the current count is drawn
    // at once.
    update();
}

void NewInboxMessageHelper::update()
{
    // Without an inbox the count is 0, which hides the clip.
    int count = InboxPm::instance ? InboxPm::instance->messageCount() : 0;
    _clip->setVisible(count > 0);
    ContainerUtils::updateSmartTextField(_clip, "label", Text::of(count));
}
