global using System.Numerics;
global using Farmstead.Engine;
global using Farmstead.Trials;
global using Farmstead.Window;
