// What the game gives the engine: its types and its first scene.
