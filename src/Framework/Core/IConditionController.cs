namespace Farmstead.Core;

/// <summary>Announces that values which conditions read may have changed.</summary>
public interface IConditionController
{
    event Action? OnConditionRefresh;
}
