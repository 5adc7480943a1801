// The target that compiles Precompiled.h needs one source of its own.
