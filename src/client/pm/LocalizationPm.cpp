#include "pm/LocalizationPm.h"

#include "common/persistent/HostCookieManager.h"
#include "starpak/definition/text/RaraPakLanguage.h"

void LocalizationPm::bootInit()
{
    auto store = HostCookieManager::getAppCookie();
    if (store->hasValue("preferred.language")) {
        RaraPakLanguage::CURRENT_LANGUAGE = store->read("preferred.language").to<Text>();
        RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = "#" + RaraPakLanguage::CURRENT_LANGUAGE;
    }
    RaraPakLanguage::DEFAULT_LANGUAGE = "English";
    RaraPakLanguage::DEFAULT_LANGUAGE_FRAME_LABEL = "#English";
}
