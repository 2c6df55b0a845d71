namespace Farmstead.Skins;

/// <summary>The kinds of things to wear, as their stores are called.</summary>
public static class SkinTypes
{
    public const string Head = "head";
    public const string Body = "body";
    public const string Accessory = "accessory";
    public const string Tool = "tool";
    public const string Blueprint = "blueprint";
}
