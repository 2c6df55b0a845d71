namespace Farmstead.Skins;

/// <summary>The names of the kinds of clothing, under which the player's pieces are stored.</summary>
public static class SkinTypes
{
    public const string Head = "head";
    public const string Body = "body";
    public const string Accessory = "accessory";
    public const string Tool = "tool";
    public const string Blueprint = "blueprint";
}
