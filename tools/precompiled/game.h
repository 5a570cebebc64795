// What the build precompiles for the shell, the features and their tools. A change to any of these headers rebuilds all
// of that, so one belongs here only if many of the files include it anyway.
#include "standard.h"

#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/Trade.h"
#include "model/World.h"
#include "shell/Panel.h"
