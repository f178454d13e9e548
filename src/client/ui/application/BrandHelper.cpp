/*
 * Turns addresses with placeholders into those of existing files, and picks clip properties by
 * brand and platform. The folder placeholder is filled last, because the earlier choices look for
 * a file in both the brand's folder and the core one. All lookups end in hasFile(), so before the
 * login the fallbacks are used.
 */
#include "ui/application/BrandHelper.h"

#include "Brand.h"
#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "services/assets/FileVersionManager.h"
#include "starpak/ui/RaraClip.h"

static constexpr const char* kOrientation = "${landscape_or_portrait}";
static constexpr const char* kWeb = "${web_if_exists}";
static constexpr const char* kFolder = "${brand_or_core}";

// Always returns false before the login, when the server hasn't listed its files yet.
static bool hasFile(const Text& path)
{
    auto versions = FileVersionManager::instance();
    return versions && versions->hasFileVersion(path);
}

static Text inBrandFolder(const Text& url)
{
    // An address without the placeholder comes back unchanged and is then looked up as it is.
    return url.replace(kFolder, "brand/" + GameProperties::getBrand()->lowerCasedProgramName());
}

// Replaces the placeholder by the word if there is such a file, or else by the fallback.
static Text fill(const Text& url, const char* place, const Text& word, const char* otherwise)
{
    if (!url.contains(place))
        return url;
    Text filled = url.replace(place, word);
    return BrandHelper::hasBrandOrCoreFileVersion(filled) ? filled : url.replace(place, otherwise);
}

static Text orientationWord() { return StageHelper::deviceOrientation()->name().toLower(); }

Text BrandHelper::replaceVelocityStringsInUrl(Text url)
{
    url = fill(url, kOrientation, orientationWord(), "landscape");
    // On these platforms "a${web_if_exists}.pak" becomes "a-web.pak" if that file exists, and
    // "a.pak" otherwise.
    url = GameProperties::getPlatform()->isCanvasOrWindows() ? fill(url, kWeb, "-web", "") : url.replace(kWeb, "");
    return replaceUrlBrandOrCore(url);
}

Text BrandHelper::replaceUrlBrandOrCore(Text url)
{
    if (!url.contains(kFolder))
        return url;
    // The brand's own file wins over the shared one in "core".
    if (Text ofBrand = inBrandFolder(url); hasFile(ofBrand))
        return ofBrand;
    Text ofAll = url.replace(kFolder, "core");
    // If neither exists, the result contains this marker instead of a folder.
    return hasFile(ofAll) ? ofAll : url.replace(kFolder, "NO_BRAND_OR_CORE_FOUND");
}

bool BrandHelper::hasBrandOrCoreFileVersion(Text url)
{
    return hasFile(inBrandFolder(url)) || (url.contains(kFolder) && hasFile(url.replace(kFolder, "core")));
}

Ref<StageOrientation> BrandHelper::getAssetDefaultDesignOrientation(Text url)
{
    // Without a file for the current orientation, the landscape design is assumed.
    bool hasOwn = hasBrandOrCoreFileVersion(url.replace(kOrientation, orientationWord()));
    return hasOwn ? StageHelper::deviceOrientation() : StageOrientation::Landscape.ref();
}

Value BrandHelper::getClientProperty(Ref<RaraClip> raraClip, Text key, Value defaultValue)
{
    Text ofBrand = key + "_" + GameProperties::getBrand()->name();
    Text platform = "_" + GameProperties::getPlatform()->name();
    // From the most specific name to the plainest: for the key "k", brand B and platform P these
    // are k_B_P, k_B, k_P and k.
    for (const Text& name : {ofBrand + platform, ofBrand, key + platform, key})
        if (raraClip->containsClientProperty(name))
            return raraClip->getClientProperty(name);
    return defaultValue;
}

bool BrandHelper::hasSharedDesign()
{
    for (Ref<Brand> brand : {Brand::Orvanta.ref(), Brand::Harvale.ref(), Brand::WELKOR.ref()})
        if (brand == GameProperties::getBrand())
            return true;
    return false;
}
