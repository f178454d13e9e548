#pragma once

#include "Brand.h"

class Platform;

// A package file of a feature, and the platforms and editions that use it.
class FeatureUrl : public Object {
    CLASS()
public:
    explicit FeatureUrl(Text url) : url(std::move(url)) {}
    static Ref<List<Ref<FeatureUrl>>> toVector(Ref<List<Text>> urls);
    static Ref<List<Ref<FeatureUrl>>> toVectorSingle(Text url);

    // The path of the package file. Until the application login, this is a template from which BrandHelper creates the
    // path.
    Text url;
    // The platforms that use the file. Null or empty means all.
    Ref<List<Ref<Platform>>> platforms;
    Ref<List<Ref<Brand>>> excludedBrands = make<List<Ref<Brand>>>();

    Ref<FeatureUrl> onlyForPlatforms(Ref<List<Ref<Platform>>> platforms);
    Ref<FeatureUrl> excludeBrand(Ref<Brand> brand);
    bool supportCurrentPlatform();
    bool isBrandExcluded(Ref<Brand> brand);

    // Uses another package instead of the built-in one. The text may also list copies of it with compressed textures,
    // separated by "|".
    void setOverridingUrl(Text overridingUrlsString);
    // Returns the package that the given one replaces, or null if there is none.
    static Text findOverridden(const Text& overridingUrl);
    // Sets `url` to the path of the package file that fits this device and edition. Called at each login, because the
    // server may have other files than before.
    void resolve();

private:
    static inline Ref<Map<Text, Text>> _overridden;

    Text _template, _resolved;
};
