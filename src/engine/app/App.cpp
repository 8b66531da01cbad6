// The program's loop.
