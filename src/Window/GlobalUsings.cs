global using System.Numerics;
global using Farmstead.Engine;
global using static Farmstead.Engine.Ambient;
