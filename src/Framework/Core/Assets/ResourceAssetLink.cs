namespace Farmstead.Core;

/// <summary>A link that names an asset of the content folder.</summary>
public sealed class ResourceAssetLink : AssetLinkBase, IAssetLink
{
    public const string ResourceFolder = "Resources/";

    private const string TemplateEnding = ".prefab";

    private string _assetGuid = "";
    private string? _fullPath;
    private string? _resourcePath;

    [Authored]
    public string AssetGuid
    {
        get => _assetGuid;
        set
        {
            _assetGuid = value;
            _fullPath = _resourcePath = null;
        }
    }

    /// <summary>
    /// The type that the linked asset is loaded as, such as a component of a template; left out, whatever the asset is.
    /// </summary>
    [Authored] public Type? StoreType { get; private set; }

    public override bool IsEmpty => AssetGuid.Length == 0;

    /// <summary>The path of the linked asset's file, with its ending; empty for an unknown asset.</summary>
    public string FullPath => _fullPath ??= GuidUtils.GuidToAssetPath(AssetGuid);

    /// <summary>The path by which the linked asset is loaded from the content.</summary>
    public string ResourcePath => _resourcePath ??= FindResourcePath();

    public bool IsResource => ResourcePath.Length > 0;

    /// <summary>The name of the linked asset, known without loading it.</summary>
    public string Name => Path.GetFileNameWithoutExtension(FullPath);

    public Type AssetType =>
        StoreType ?? (FullPath.Contains(TemplateEnding, StringComparison.Ordinal) ? typeof(SceneObject) : typeof(EngineObject));

    public void SetType(Type? type) => StoreType = type;

    protected override EngineObject? LoadAsset() => CheckResource() ? (EngineObject?)Content.Load(ResourcePath, AssetType) : null;

    protected override void LoadAssetAsync(int loadId)
    {
        if (CheckResource()) Load(loadId).Forget();
        else CompleteLoadAsync(loadId, null);
    }

    protected override void Release(EngineObject asset) => Content.Release(asset);

    private async Task Load(int loadId)
    {
        EngineObject? asset = null;
        try
        {
            asset = (EngineObject?)await Content.LoadLater(ResourcePath, AssetType);
        }
        catch (Exception exception)
        {
            Log.Error(exception, $"Loading {ResourcePath}");
        }
        CompleteLoadAsync(loadId, asset);
    }

    private bool CheckResource()
    {
        if (!IsResource) Log.Error($"The asset {Name} in not Resource!!");
        return IsResource;
    }

    private string FindResourcePath()
    {
        var folder = FullPath.IndexOf(ResourceFolder, StringComparison.Ordinal);
        return folder < 0 ? "" : PathUtils.RemovePathExtension(FullPath[(folder + ResourceFolder.Length)..]);
    }
}
