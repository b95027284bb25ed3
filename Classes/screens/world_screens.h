// The screens' answers to what the world tells and asks.
#pragma once

class WorldUi;

WorldUi& GetWorldScreens();
