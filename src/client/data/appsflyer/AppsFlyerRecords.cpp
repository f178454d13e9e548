#include "data/appsflyer/AppsFlyerRecords.h"

// Returns the text between the marker and the next "#". Upper and lower case don't matter.
static Text markedIn(const Text& data, std::string_view marker)
{
    std::string_view all = data.orEmpty();
    auto found = std::ranges::search(all, marker, {}, [](char c) { return char(std::tolower(uint8_t(c))); });
    auto end = std::find(found.end(), all.end(), '#');
    return end == all.end() ? Text() : Text(std::string_view(found.end(), end));
}

double AppsFlyerConversationData::getRoomIdFromData()
{
    Text id = markedIn(data, "#roomid=");
    return id.isNull() ? -1 : wholeNumber(id.view());
}

Text AppsFlyerConversationData::getRoomNameFromData() { return markedIn(data, "#roomname="); }
