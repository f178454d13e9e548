#pragma once

class RaraClip;

// For art that tells of waiting messages: a clip with "@Init NewInboxMessage" is seen only while there are some, and
// its "label" counts them.
class NewInboxMessageHelper : public Object {
    CLASS()
public:
    static void register_();
    explicit NewInboxMessageHelper(Ref<RaraClip> clip);

private:
    void follow();
    void update();

    const Ref<RaraClip> _clip;
};
