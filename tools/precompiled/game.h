// What the build precompiles for the shell, the features and their tools. A change to any of these builds all of them
// anew, so a header belongs here only if a third of them take it in anyway.
#include "standard.h"

#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/Trade.h"
#include "model/World.h"
#include "shell/Panel.h"
