#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// The bonus area with the vaults. Art requests it with "@Init LobbyBonusArea2", or only its button with "@Init
// Bonus_Area_Vaults_Init".
class LobbyBonusArea2 : public Object {
    CLASS()
public:
    static void registerToInit();
    explicit LobbyBonusArea2(Ref<RaraClip> clip);

private:
    static void initVaultsButton(Ref<RaraClip> clip);
    static void openVaultsPopup();
};
