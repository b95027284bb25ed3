-- 灯市, the town where everybody begins.
require("scene_lua/town")(6.2, {
    { 101, 4.6, -1.35 },
    { 102, 10.6, -1.3 },
    { 106, 14.6, -1.2 },
    { 103, 19.2, -1.35 },
    { 104, 27.3, -1.5 },
})
