// The texts that the player reads, by number.
#pragma once

#include <string>
#include <string_view>

namespace ga::language {

// Builds the table anew from the current language's folder: the one that came as a start-up patch, or the
// normal one.
void Init(bool patch);
void Destroy();

// Adds the lines of one language file, "id,text" each; a later text of an id wins. A missing file adds
// nothing.
void LoadStringFromFile(const char* file);
void ParseLineString(const char* line);

// UTF-8; "" for an id without a text. Valid until the next Init or Destroy.
const char* GetStringByID(int id);
// The same for any thread.
std::string CopyStringByID(int id);

// Names the folder of texts, layouts, fonts and image sets; "commonfiles" at first.
void SetCurLanguageName(const char* name);
std::string GetCurLanguageName();
// Path of a file in a folder of the current language, or in "commonfiles" when the language has none of its
// own.
std::string GetLanguageFile(std::string_view folder, std::string_view file);

}  // namespace ga::language
