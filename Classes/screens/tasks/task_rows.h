// The list of a page of tasks: three rows in sight, and a light around the buttons that want to be pressed.
#pragma once

#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/motion.h"

class TaskRows : public KineticList {
public:
    using KineticList::KineticList;

    // `top` ends right above the first row.
    void PlaceBelow(unsigned top, unsigned area, float gap);

    // The page opens.
    void Begin();
    // A guide points at a task: its row comes into sight, and its button shines from now on.
    ListCell PointOut(int task, int index);
    void ForgetGuide() { m_guidedTask = 0; }
    void DrawShine(int task, bool isFinished, const RECTF& button);

private:
    SeqAnim m_shine{16};
    int m_guidedTask = 0;
};
