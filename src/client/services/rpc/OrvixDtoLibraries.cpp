/*
 * Connects type ids with the classes of requests and responses. Each init() hands its table to
 * registerWireTypes(), which finds every class by name and registers it in
 * OrvixRPCObjectRepository.
 */
#include "services/rpc/OrvixDtoLibraries.h"

#include "common/utils/RequiredClass.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"

// Ids are text even where they look like numbers, such as "194".
static constexpr WireType kSlots[] = {
    {"wGhM", "DerbyFreeSpinsData"},
    {"hoEx", "DerbyRacerData"},
    {"oS5G", "DerbyRoomState"},
    {"KmX1", "FreeSpinsSymbolCountLoginExtraData"},
    {"OXCw", "SpecialSymbolFreeSpinsData"},
    {"194", "DoubleUpSpinRequest"},
    {"195", "DoubleUpSpinResponse"},
    {"YAw8", "GrabRespinsRoomState"},
};

static constexpr WireType kMobile[] = {
    {"rzm2", "ConnectToAppleRequest"},
    {"338", "MobilePurchaseRequest"},
    {"71", "MobileApplicationLoginResponse"},
    {"339", "MobilePurchaseResponse"},
    {"70", "MobileApplicationLoginRequest"},
    {"68", "ConnectToFacebookRequest"},
};

// The span only points to the table. It stays valid because the table has static storage.
WireTypes OrvixDtoLibrary_Slots::types() { return kSlots; }
WireTypes OrvixDtoLibrary_Mobile::types() { return kMobile; }

void registerWireTypes(WireTypes types)
{
    // Classes are looked up by name at run time, so renaming a class also means changing its table
    // entry.
    for (auto& type : types)
        OrvixRPCObjectRepository::registerDTO(requiredClass(type.className).ref(), type.id);
}

void OrvixDtoLibrary_Shared::init() { registerWireTypes(types()); }
void OrvixDtoLibrary_Slots::init() { registerWireTypes(types()); }
void OrvixDtoLibrary_Mobile::init() { registerWireTypes(types()); }
void OrvixDtoLibrary_Module::init() { registerWireTypes(types()); }
