global using Farmstead.Engine;
