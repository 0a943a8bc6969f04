#pragma once
// Both players' substitutions of a time-out, side by side. No step opens it; see KXUIInGame_ReplacePlayer.
#include "Script/UI/InGame/IngameUI.h"

class KXTeam;
class ListBox;
class PlayerNickName;

class KXUIInGame_ReplaceResult : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - ReplaceResult", .UIType = eUIType::Modeless, .depthGroup = PopupGroup};
    using Seqs = std::vector<int64_t>;
    struct Side {
        Ref<SceneObject> plate;
        Ref<PlayerNickName> nick;
        Ref<ListBox> leaving, entering;
        FIELDS(plate, nick, leaving, entering)
    };

    void Init();  // shows the panel without either side
    // Before the substitutions are made: each incoming player gets the batting slot of the one whom he replaces.
    void SetUser(const Seqs& in, const Seqs& out);
    void SetOpponent(const Seqs& in, const Seqs& out);
    Routine<> PlayShow();

    void OpenSample() override;

    Side user, opponent;
    FIELDS(user, opponent)

private:
    static void Fill(const Side& side, const KXTeam& team, const Seqs& in, const Seqs& out);
};
