// Empty. The target that compiles Precompiled.h needs at least one source file.
