namespace Farmstead.Levels;

/// <summary>How far the player came in each level of a provider, by the level's name.</summary>
public static class LevelsProgress
{
    extension(LevelProvider provider)
    {
        /// <summary>The player's best result in the level so far.</summary>
        public CommonLevelSaveInfo ProgressForLevel(string levelName)
        {
            if (!provider.Save.LevelsProgress.TryGetValue(levelName, out var info)) return CommonLevelSaveInfo.Empty;
            return info with { Progress = Math.Clamp(info.Progress, 0, 1) };
        }

        public bool IsLevelComplete(string levelName) => provider.ProgressForLevel(levelName).IsCompleted;

        /// <summary>Remembers the player's result in a level unless there is a better one.</summary>
        public void SaveLevelProgress(string levelName, CommonLevelSaveInfo progress)
        {
            if (progress.IsCompleted) progress.Reset();
            if (progress.CompareTo(provider.ProgressForLevel(levelName)) >= 0) provider.Save.LevelsProgress[levelName] = progress;
        }

        public void ResetAttempts(string levelName)
        {
            var progress = provider.ProgressForLevel(levelName);
            progress.Reset();
            provider.Save.LevelsProgress[levelName] = progress;
        }

        public void ResetLevelProgress(string levelName) => provider.Save.LevelsProgress[levelName] = CommonLevelSaveInfo.Empty;

        /// <summary>Takes the player back to the first level of the first location.</summary>
        public void ResetLevelsProgress()
        {
            provider.Save.LevelsProgress.Clear();
            (provider.Save.CurrentLocationIndex, provider.Save.CurrentLocationLevelIndex) = (0, 0);
        }
    }
}
