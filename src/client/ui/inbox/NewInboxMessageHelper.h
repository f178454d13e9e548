#pragma once

class RaraClip;

// Shows that messages are waiting. A clip with "@Init NewInboxMessage" is only visible if there are some, and shows
// their number in its "label".
class NewInboxMessageHelper : public Object {
    CLASS()
public:
    static void register_();
    explicit NewInboxMessageHelper(Ref<RaraClip> clip);

private:
    void startListening();
    void update();

    const Ref<RaraClip> _clip;
};
