#include "services/share/ShareHelper.h"

#include "common/utils/AspectHooks.h"

bool ShareHelper::isShareString(Text text)
{
    if (notifyAspect<"ShareHelper.isShareString">(text))
        return replacedResult<bool>();
    return text.startsWith("share:");
}

Text ShareHelper::processShareString(Text text)
{
    if (notifyAspect<"ShareHelper.processShareString">(text))
        return replacedResult<Text>();
    return text.startsWith("share:") ? text.substring(6) : text;
}
