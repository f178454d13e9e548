/*
 * Runs only while an alternate date is set, and completes through the callback given to the
 * dialog, not when executeImpl() returns.
 */
#include "ui/application/demo/AlternateNowNotificationTask.h"

#include "ui/application/demo/AlternateNowHelper.h"
#include "ui/common/ConfirmDialog.h"

bool AlternateNowNotificationTask::wantsToStart(Ref<ExecutionContext>) { return AlternateNowHelper::isSet(); }

void AlternateNowNotificationTask::executeImpl(Ref<ExecutionContext>)
{
    ConfirmDialog::showOkDialog("'Alternate Now' Mode is activated, you are overriding dates.",
        {this, &AlternateNowNotificationTask::dispatchComplete});
}
