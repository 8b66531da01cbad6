#include "app/Game.h"
#include "engine/app/App.h"

int main(int argc, char** argv) { return engine::App::Run(argc, argv, Tolvane::RegisterTypes, Tolvane::Begin); }
