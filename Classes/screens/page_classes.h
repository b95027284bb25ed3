// Declares the class of every screen, for the few files that name most of them.
#pragma once

#define PAGE(slot, Class, layout, holds, getter) class Class;
#include "Classes/screens/pages.def"
