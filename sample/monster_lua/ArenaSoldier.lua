-- A swordsman in a bout against a star, who may be the player: what the server calls by name stays at hand.
require("public_lua/publicfunction")
