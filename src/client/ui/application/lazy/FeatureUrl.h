#pragma once

#include "Brand.h"

class Platform;

// A package file of a feature, and who gets it.
class FeatureUrl : public Object {
    CLASS()
public:
    explicit FeatureUrl(Text url) : url(std::move(url)) {}
    static Ref<List<Ref<FeatureUrl>>> toVector(Ref<List<Text>> urls);
    static Ref<List<Ref<FeatureUrl>>> toVectorSingle(Text url);

    // A template (BrandHelper) until the application login, then a path.
    Text url;
    // Null or empty for all.
    Ref<List<Ref<Platform>>> platforms;
    Ref<List<Ref<Brand>>> excludedBrands = make<List<Ref<Brand>>>();

    Ref<FeatureUrl> onlyForPlatforms(Ref<List<Ref<Platform>>> platforms);
    Ref<FeatureUrl> excludeBrand(Ref<Brand> brand);
    bool supportCurrentPlatform();
    bool isBrandExcluded(Ref<Brand> brand);

    // Takes another package in place of the built-in one. A list separated by "|" may also name its copies in
    // compressed textures.
    void setOverridingUrl(Text overridingUrlsString);
    // Whose place that package takes; null if it takes none.
    static Text findOverridden(const Text& overridingUrl);
    // Makes a path of the template, anew at each login: the server may list other files than before.
    void resolve();

private:
    static inline Ref<Map<Text, Text>> _overridden;

    Text _template, _resolved;
};
