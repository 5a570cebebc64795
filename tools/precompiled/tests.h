// What the build precompiles for the tests.
#include "game.h"

#include "engine/Scene.h"
#include "persistence/EncryptionCode.h"
#include "server/LoginRole.h"
#include "shell/ZederAvar.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>
