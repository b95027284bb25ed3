// A model in a window, as a row of the table of wings or of the horcrux places it.
#pragma once

#include <string>

#include "Classes/kit/model_stage.h"

class zConfigTable;

class TableModel {
public:
    // Without a table it shows nothing.
    void Read(const zConfigTable* table, int row);
    float GetScale() const { return m_scale; }

    struct Look {
        int world;
        bool isTurned = false;  // with its back to the viewer
        bool isBlack = false;
    };
    void Draw(const RECTF& window, const Look& look);

private:
    unsigned m_model = 0;
    unsigned m_subset = 0;
    unsigned m_level = 0;
    std::string m_action;
    kmVec3 m_place = {};
    float m_scale = 0;
    ga::model::tagAnimInfo m_pose;
};

// One that stands still but for its first action, in the middle of a window.
void DrawStandingModel(unsigned model, ga::model::tagAnimInfo& pose, const RECTF& window, float scale,
                       int world);
