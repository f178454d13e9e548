/*
 * Reads from JSON how often a popup may appear and which events open it.
 */
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"

Ref<List<Ref<ApplicationPopupEvent>>> ApplicationPopupEvent::fromStringVector(Ref<List<Text>> names)
{
    auto events = make<List<Ref<ApplicationPopupEvent>>>();
    // A missing list gives an empty one, so no event opens the popup.
    if (names)
        for (Text name : names)
            events->push(from(name));
    return events;
}

void ApplicationPopupDynamicAsset::readConstants(Ref<JSONObject> jsonObject)
{
    DynamicAsset::readConstants(jsonObject);
    scheduling = ApplicationPopupScheduling::from(jsonObject->getString("scheduling"));
    events = ApplicationPopupEvent::fromStringVector(jsonObject->getStringArray("events"));
}
