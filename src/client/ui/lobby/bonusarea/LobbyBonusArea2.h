#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// The bonus area of the vaults: art asks for it with "@Init LobbyBonusArea2", or for its button alone with
// "@Init Bonus_Area_Vaults_Init".
class LobbyBonusArea2 : public Object {
    CLASS()
public:
    static void registerToInit();
    explicit LobbyBonusArea2(Ref<RaraClip> clip);

private:
    static void initVaultsButton(Ref<RaraClip> clip);
    static void openVaultsPopup();
};
