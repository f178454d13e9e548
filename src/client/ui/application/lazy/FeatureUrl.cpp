/*
 * Keeps track of which package file a feature loads and for whom. setOverridingUrl() swaps the
 * path and records what it replaced in a map shared by all instances, while resolve() turns the
 * current template into the real path.
 */
#include "ui/application/lazy/FeatureUrl.h"

#include "Platform.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/BrandHelper.h"

static constinit Log logger(FeatureUrl::record);

Ref<List<Ref<FeatureUrl>>> FeatureUrl::toVector(Ref<List<Text>> urls)
{
    auto all = make<List<Ref<FeatureUrl>>>();
    for (Text url : urls)
        all->push(make<FeatureUrl>(url));
    return all;
}

Ref<List<Ref<FeatureUrl>>> FeatureUrl::toVectorSingle(Text url) { return toVector(make<List<Text>>(std::vector{url})); }

// Replaces an earlier list, whereas excludeBrand() adds to the existing one. Both return this
// object so that calls can be chained.
Ref<FeatureUrl> FeatureUrl::onlyForPlatforms(Ref<List<Ref<Platform>>> platforms)
{
    this->platforms = platforms;
    return this;
}

Ref<FeatureUrl> FeatureUrl::excludeBrand(Ref<Brand> brand)
{
    excludedBrands->push(brand);
    return this;
}

bool FeatureUrl::supportCurrentPlatform()
{
    return !platforms || platforms->isEmpty() || platforms->contains(Platform::current);
}

bool FeatureUrl::isBrandExcluded(Ref<Brand> brand) { return excludedBrands->contains(brand); }

void FeatureUrl::setOverridingUrl(Text overridingUrlsString)
{
    for (const Text& entry : overridingUrlsString.split("|")) {
        // A rejected entry is only logged, and the remaining entries are still processed.
        if (entry.isEmpty() || !File::staysInside(entry)) {
            logger.error("Not overriding '{0}', because '{1}' isn't the path of a package", url, entry);
        } else if (entry.contains("_ctex.")) {
            logger.info("Adding CTEX URL - {0}", entry);
            DynamicAsset::addKnownDynamicContentCtexUrl(entry);
        } else {
            logger.info("Overriding '{0}' with '{1}'", url, entry);
            if (!_overridden)
                _overridden = make<Map<Text, Text>>();
            // Keeps the first package across repeated overrides: if A is replaced by B and then B
            // by C, both B and C lead to A. An entry equal to the current path isn't recorded, as
            // it would replace itself.
            if (Text before = findOverridden(url); entry != url)
                _overridden->set(entry, before ? before : url);
            url = entry;
        }
    }
}

Text FeatureUrl::findOverridden(const Text& overridingUrl)
{
    return _overridden ? _overridden->get(overridingUrl) : nullptr;
}

void FeatureUrl::resolve()
{
    // If `url` still holds the last result, the old template is used again, so its placeholders
    // get fresh values. Any other value was set since then and becomes the new template.
    if (url != _resolved)
        _template = url;
    url = _resolved = BrandHelper::replaceVelocityStringsInUrl(_template);
}
