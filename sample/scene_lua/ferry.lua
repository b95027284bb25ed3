-- 落梅渡, the landing across the river.
require("scene_lua/town")(4.4, {
    { 105, 7, -1.4 },
    { 107, 9.2, -1.35 },
    { 108, 11.2, -1.3 },
    { 120, 13.6, -1.6 },
})
