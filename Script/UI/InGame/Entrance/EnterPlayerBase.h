#pragma once
// Base of the banners that introduce a batter or a pitcher: his card, his skill and his record as the relay keeps it.
#include "Script/UI/InGame/IngameUI.h"

class KXActor;
class KXPlayerInfo;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class EnterPlayerBase : public IngameUI {
public:
    template<class Key> static std::string GetRecordString(const OrderedMap<Key, std::string>& record, Key key) {
        const std::string* text = record.Find(key);
        return text ? *text : Format("ERROR {0}", NameOf(key));
    }

    bool IsWanted() const override { return Player() != nullptr; }
    void Present(bool shown) override;

    Ref<SceneObject> go_skill;
    Ref<Sprite> texui_skillIcon, sprite_mental, photo;
    std::vector<Ref<Sprite>> sprites_gradeback;
    Ref<Label> label_skilldesc, label_pos, label_name, label_lv, label_grade;
    FIELDS(go_skill, texui_skillIcon, sprite_mental, photo, sprites_gradeback, label_skilldesc, label_pos, label_name,
           label_lv, label_grade)

protected:
    virtual const KXActor* Player() const = 0;  // who walks up now; or none
    virtual void ShowRecord(const KXPlayerInfo& player) = 0;
    Routine<> PlaySounds(float inSeconds, float outSeconds);  // both counted from now

private:
    void Set_CommonUI(const KXPlayerInfo& player);

    const KXActor* m_shown = nullptr;
};
