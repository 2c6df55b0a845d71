using Farmstead.Desktop;

var folder = Path.Combine(AppContext.BaseDirectory, "content");
using var window = new GameWindow();
using var host = new EngineHost(new HostSettings { ContentFolder = folder, DataFolder = Directory.CreateTempSubdirectory().FullName });
var picture = new SceneObject("picture", Canvas.Create("canvas").Object);
picture.Rectangle!.SetSize(new Vector2(900, 900));
picture.Add<Image>().Sprite = host.Drawing.Pictures.Get(args.Length > 0 ? args[0] : "Art/Interface/Icons/Coin");
var events = new WindowEvents(window, host);
window.Show();
while (!events.EndWasAsked)
{
    events.Collect(host.Application.IsPaused);
    host.Step(1 / 60.0, draw: true);
    window.Screen.Draw(host.Drawing.List);
    window.Screen.Present();
}
return 0;
