/*
 * Divides the virtual stage into layers by adding one empty marker container per constant, in
 * their declared order. init() must run before removeAll(), which goes through the list that
 * init() stores.
 */
#include "common/gui/StageLayer.h"

#include "common/gui/StageHelper.h"

int StageLayer::priority() const
{
    // Indexed by ordinal, so there must be one entry per constant, in the same order: TopBar, the
    // third, gets 300.
    static constexpr int priorities[] = {100, 200, 300, 400, 500, 600, 700, 800, 900, 100000, 200000};
    return priorities[ordinal()];
}

Ref<Container> StageLayer::sprite()
{
    if (!_sprite) {
        _sprite = make<Container>();
        _sprite->setName("$Orvix_Layer_" + name());
        _sprite->setX(-1000);
        _sprite->setY(-1000);
    }
    return _sprite;
}

void StageLayer::init(Ref<VirtualStage> virtualStage)
{
    _layers = constantsOf<StageLayer>();
    for (auto layer : _layers)
        virtualStage->addChild(layer->sprite());
}

Ref<StageLayer> StageLayer::getLayerAbove(Ref<StageLayer> layer)
{
    return constantAt<StageLayer>(layer->ordinal() + 1);
}

Ref<StageLayer> StageLayer::valueOf(Text name)
{
    for (auto layer : constantsOf<StageLayer>())
        if (layer->name() == name)
            return layer;
    return nullptr;
}

void StageLayer::removeAll()
{
    // getLayerChildren() returns a new list, so removing children doesn't disturb the loop.
    for (auto layer : _layers)
        for (auto child : StageHelper::getLayerChildren(layer))
            child->removeFromParent();
}
