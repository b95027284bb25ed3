-- JSON, as far as the server speaks it. A table with a first element, or none at all, is an array; null is nil.
local json = {}

local ESCAPED = { b = "\b", f = "\f", n = "\n", r = "\r", t = "\t" }
local WORDS = { ["true"] = true, ["false"] = false }

local function quote(text)
    return '"' .. text:gsub('[%c"\\]', function(letter) return ("\\u%04x"):format(letter:byte()) end) .. '"'
end

function json.encode(value)
    if type(value) == "string" then
        return quote(value)
    elseif type(value) ~= "table" then
        return value == nil and "null" or tostring(value)
    end
    local parts = {}
    if value[1] ~= nil or next(value) == nil then
        for i, item in ipairs(value) do
            parts[i] = json.encode(item)
        end
        return "[" .. table.concat(parts, ",") .. "]"
    end
    for key, item in pairs(value) do
        parts[#parts + 1] = quote(tostring(key)) .. ":" .. json.encode(item)
    end
    return "{" .. table.concat(parts, ",") .. "}"
end

local function utf8(code)
    local floor = math.floor
    if code < 0x80 then
        return string.char(code)
    elseif code < 0x800 then
        return string.char(0xC0 + floor(code / 64), 0x80 + code % 64)
    end
    return string.char(0xE0 + floor(code / 4096), 0x80 + floor(code / 64) % 64, 0x80 + code % 64)
end

-- Each reader gets the text and a place in it, and gives a value and the place behind that.
local read

local function readText(text, at)
    local parts = {}
    while true do
        local plain, stop, behind = text:match('^([^"\\]*)(.)()', at)
        parts[#parts + 1] = assert(plain)
        if stop == '"' then
            return table.concat(parts), behind
        end
        local letter, code = text:sub(behind, behind), text:match("^u(%x%x%x%x)", behind)
        parts[#parts + 1] = code and utf8(tonumber(code, 16)) or ESCAPED[letter] or letter
        at = behind + (code and 5 or 1)
    end
end

local function readTable(text, at, ending)
    local result, count = {}, 0
    local behind = text:match("^%s*%" .. ending .. "()", at)
    while not behind do
        count = count + 1
        local key = count
        if ending == "}" then
            key, at = read(text, at)
            at = assert(text:match("^%s*:()", at))
        end
        result[key], at = read(text, at)
        behind = text:match("^%s*%" .. ending .. "()", at)
        at = behind or assert(text:match("^%s*,()", at))
    end
    return result, behind
end

function read(text, at)
    local first, behind = text:match("^%s*(.)()", at)
    if first == '"' then
        return readText(text, behind)
    elseif first == "[" or first == "{" then
        return readTable(text, behind, first == "[" and "]" or "}")
    end
    local word, after = text:match("^%s*([%w.+-]+)()", at)
    if word == "null" or WORDS[word] ~= nil then
        return WORDS[word], after
    end
    return assert(tonumber(word)), after
end

-- nil for what is no JSON.
function json.decode(text)
    local isRead, value, behind = pcall(read, text, 1)
    if isRead and text:match("^%s*$", behind) then
        return value
    end
end

return json
