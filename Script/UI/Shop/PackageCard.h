#pragma once
// Base of all that is offered on a PackageFace: it answers the buy button and counts down to the offer's end.
#include "Script/UI/Shop/PackageFace.h"

class PackageCard : public Component {
public:
    // `layout`: one of PackageFace's templates.
    template<std::derived_from<PackageCard> T>
    static T* Make(SceneObject& parent, std::string_view name, std::string_view layout = PackageFace::CardPath) {
        T* card = MakeFace(parent, name, layout).Add<T>();
        card->Bind();
        return card;
    }

    virtual void OnClick_Buy() = 0;
    PackageFace& Face() const { return *m_face; }

    Callback<> onEnded;  // the offer's time is over; called in a later frame, so that the owner may build itself anew

protected:
    void CountDownTo(DateTime end);
    void OnTimeOver();

private:
    static SceneObject& MakeFace(SceneObject& parent, std::string_view name, std::string_view layout);
    void Bind();
    static Routine<> TellOwner(Ref<PackageCard> card);

    Ref<PackageFace> m_face;
};
