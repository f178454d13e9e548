/*
 * Collects the packages of a floor's layers and finds the floors of a lobby by their type.
 */
#include "data/parallaxlobby/ParallaxLobby.h"

#include "common/utils/ListSearch.h"

Ref<List<Text>> ParallaxLobbyFloor::pakUrls() const
{
    auto urls = make<List<Text>>();
    // Null fields leave no gap, so an index in the result can differ from the number in the
    // field's name. If only pakUrl and pakUrl2 are set, pakUrl2 has index 1.
    for (auto& url : {pakUrl, pakUrl1, pakUrl2, pakUrl3, pakUrl4, pakUrl5, pakUrl6, pakUrl7, pakUrl8, pakUrl9})
        if (!url.isNull())
            urls->push(url);
    return urls;
}

Ref<List<Ref<ParallaxLobbyFloor>>> ParallaxLobby::getFloors(Ref<LobbyType> lobbyType) const
{
    return allIn(floors, [&](const ParallaxLobbyFloor& floor) { return floor.lobbyType == lobbyType; });
}

Ref<ParallaxLobbyFloor> ParallaxLobby::getFirstFloor(Ref<LobbyType> lobbyType) const
{
    auto ofType = getFloors(lobbyType);
    return ofType->isEmpty() ? nullptr : ofType->first();
}
