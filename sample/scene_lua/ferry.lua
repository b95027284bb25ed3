-- 落梅渡, the landing across the river.
require("scene_lua/town")(4.4, {
    { 105, 7, -1.4 },
})
