global using System.Numerics;
global using static Farmstead.Engine.Ambient;
