#include "Script/Data/FileMgr/KXFileKXT.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/ToolStage.h"
#include "Script/Framework/Single.h"
#include "engine/data/Json.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"

// Shows the strike-zone areas of the balance table as rectangles, and loads and saves them in StrikeZoneArea.txt.
class StrikeZoneAreaTool : public DevTool {
public:
    static constexpr std::string_view File = "StrikeZoneArea.txt";
    static constexpr float StoredPerUnit = 0.0016194059f;
    static constexpr size_t ValuesPerArea = 4;

    int type = 1;             // the one that is shown and edited, from 1
    std::vector<Vec4> areas;  // of that type: x, y, width and height as the file holds them
    FIELDS_AFTER(DevTool, type, areas)
    METHODS(LoadArea, SaveArea)

    void OnCreate() override {
        const SceneObject& stage = ToolStage::Show("Zone");
        m_goStrikeZoneArea = stage.Child("Areas");
        m_sprite = stage.Child("Pattern");
        for (const std::vector<float>& values : Single::HardValue()->l_StrikeZoneArea) AddType(values);
        ShowType();
    }

    void OnEdited(std::string_view field) override {
        if (field == "areas" && !arrArea.empty()) arrArea[m_shown] = areas;
        ShowType();
    }

    void SaveArea() {
        std::string text = "\"l_StrikeZoneArea\": [\n";
        for (const std::vector<Vec4>& ofType : arrArea) {
            std::vector<std::string> groups;
            for (const Vec4& area : ofType)
                groups.push_back(Format("{0}, {1}, {2}, {3}", area.x, area.y, area.z, area.w));
            text += Format("[{0}],\n", Join(groups, ", "));
        }
        WriteToolFile(File, text + "],\n");
    }

    void LoadArea() {
        const std::optional<Bytes> file = ReadFile(KXFileKXT::PathForDocumentsFile(File));
        if (!file) return LogWarning("There is no file " + KXFileKXT::PathForDocumentsFile(File));
        arrArea.clear();
        for (const std::string_view line : Split(AsText(*file), '\n')) {
            if (!line.starts_with('[')) continue;  // each type is a list with a comma behind it
            const std::optional<JsonValue> list = ReadJson(line.substr(0, line.rfind(',')));
            if (!list || list->Count() == 0) continue;
            std::vector<float> values;
            for (const JsonValue& value : list->Items()) values.push_back(static_cast<float>(value.Number()));
            AddType(values);
        }
        ShowType();
    }

private:
    void AddType(const std::vector<float>& values) {  // an incomplete last area is left out
        std::vector<Vec4>& ofType = arrArea.emplace_back();
        for (size_t i = 0; i + ValuesPerArea <= values.size(); i += ValuesPerArea)
            ofType.push_back({values[i], values[i + 1], values[i + 2], values[i + 3]});
    }

    // White and black in turn; earlier areas lie above later ones.
    void ShowType() {
        type = std::max(std::min(type, static_cast<int>(arrArea.size())), 1);
        m_shown = static_cast<size_t>(type - 1);
        areas = arrArea.empty() ? std::vector<Vec4>() : arrArea[m_shown];
        if (!m_goStrikeZoneArea) return;
        for (SceneObject* old : std::vector(m_goStrikeZoneArea->Children())) Destroy(old);
        SceneObject* group = Create(Format("Type_{0}", type));
        group->SetParent(m_goStrikeZoneArea, false);
        for (size_t k = 0; k < areas.size(); ++k) {
            SceneObject& shown = *Instantiate(*m_sprite, group);
            shown.name = Format("Area_{0}", k);
            shown.SetActive(true);
            shown.place.SetLocalPosition({areas[k].x / StoredPerUnit, areas[k].y / StoredPerUnit, 0});
            shown.place.SetLocalScale({areas[k].z, areas[k].w, 1});
            shown.Get<Sprite>()->color = k % 2 ? Color{0, 0, 0, 1} : Color{1, 1, 1, 1};
            shown.Get<Sprite>()->depth = static_cast<int>((areas.size() - k) * ValuesPerArea);
        }
    }

    std::vector<std::vector<Vec4>> arrArea;  // by type
    size_t m_shown = 0;
    Ref<SceneObject> m_goStrikeZoneArea, m_sprite;
};

DEV_TOOL(StrikeZoneAreaTool, Test)
