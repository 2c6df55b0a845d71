/*
 * Checks that the end of the game finishes disk work nobody waits for, but does not wait longer
 * than it is allowed to.
 */
namespace Farmstead.Engine.Tests.Storage;

[Collection(RunningGame.Name)]
public sealed class DiskQueueTests
{
    [Fact]
    public void WhatNobodyWaitsForIsDoneAtTheEndAndItsFailureIsReported()
    {
        using var game = new TestHost();
        var isSaved = false;
        DiskWork.Run(static () => throw new IOException("no room"));
        DiskWork.Run(() => isSaved = true);
        // Disposing the host works off the queue. The first job's failure must not keep the second
        // from being done.
        game.Host.Dispose();
        Assert.True(isSaved);
        Assert.Contains("no room", Assert.Single(game.TakeErrors()), StringComparison.Ordinal);
    }

    [Fact]
    public async Task ADiskThatHangsDoesNotKeepTheGameFromEnding()
    {
        using var disk = new ManualResetEventSlim();
        using var game = new TestHost();
        game.Host.LongestSave = TimeSpan.Zero;
        var work = DiskWork.Run(disk.Wait);
        game.Host.Dispose();
        Assert.Contains("may be lost", Assert.Single(game.TakeErrors()), StringComparison.Ordinal);
        // The work was given up on, not cancelled. It has to end before the event it waits on is
        // disposed.
        disk.Set();
        await work;
    }
}
