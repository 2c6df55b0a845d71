global using System.Numerics;
global using Farmstead.Engine;
global using Farmstead.Window;
global using static Farmstead.Engine.Ambient;
global using static System.FormattableString;
