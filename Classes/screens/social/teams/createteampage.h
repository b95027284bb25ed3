// Makes a team, or looks for one: for a scene that the player knows, with a difficulty and a name.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/row_list.h"

class CCreateTeamPage : public Page {
public:
    enum CREATEPAGETYPE { kCreate, kSearch };

    using Page::Open;
    void Open(CREATEPAGETYPE type);

private:
    struct Scene {
        int id;
        int name;  // a text
        unsigned imageSet;
        unsigned icon;
    };
    // One without scenes leaves a gap.
    struct Chapter {
        int name;  // a text
        std::vector<Scene> scenes;
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void readChapters();
    void chooseChapter(int chapter);
    void chooseScene(int scene);
    // With the first difficulty and the usual name.
    void setScene(int scene, int difficulties);
    void confirm();

    void drawScenes();
    void drawNoScene();

    CREATEPAGETYPE m_type = kCreate;
    RowList<Chapter> m_chapters{*this};  // the first stands for all
    int m_chapter = 0;
    int m_scene = 0;  // 0 for none
    int m_difficulty = 0;
    int m_difficulties = 0;  // that the scene has
};
