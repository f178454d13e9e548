/*
 * Reads keys from the application's cookie through a single object that is created on first use
 * and never destroyed.
 */
#include "starpak/utils/RaraPakCookieSupport.h"

#include "common/persistent/HostCookieManager.h"

Ref<RaraPakCookieSupport> RaraPakCookieSupport::instance()
{
    static auto& instance = *new Ref(make<RaraPakCookieSupport>());
    return instance;
}

Value RaraPakCookieSupport::getValue(Text key) { return HostCookieManager::getAppCookie()->read(key); }
