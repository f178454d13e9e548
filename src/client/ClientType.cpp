#include "ClientType.h"

Ref<List<Ref<ClientType>>> ClientType::all() { return constantsOf<ClientType>(); }
