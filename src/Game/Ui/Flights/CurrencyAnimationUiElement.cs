namespace Farmstead.Ui;

/// <summary>One piece that flies.</summary>
public class CurrencyAnimationUiElement : Component;
