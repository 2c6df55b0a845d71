namespace Farmstead.Ui;

/// <summary>The kinds of marks that draw attention to something in the level.</summary>
public static class WocTypes
{
    public const string Default = "Default";
    public const string SuperEmployee = "SuperEmployee";
    public const string Investor = "Investor";
    public const string FestivalBuilding = "FestivalBuilding";
}
