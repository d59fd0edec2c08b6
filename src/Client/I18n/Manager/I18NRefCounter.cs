using System.Runtime.CompilerServices;

/// <summary>Finds the record of an object that was handed out, so that its holder can give it back. Keeps no object alive.</summary>
public sealed class I18NRefCounter : Singleton<I18NRefCounter>
{
    private readonly ConditionalWeakTable<object, II18NRes> _records = [];

    public void AddI18NRes(object resObj, II18NRes res) => _records.AddOrUpdate(resObj, res);

    /// <summary>Counts one holder less, and destroys the record after the last. Unknown objects are ignored.</summary>
    public void ReturnBackI18NRes(object? resObj)
    {
        if (resObj != null && _records.TryGetValue(resObj, out II18NRes? res) && res.DecreaseRefCount() < 1)
            res.DestroyRes();
    }

    /// <summary>Destroys every record that nobody holds.</summary>
    public void CheckAndDestroy() =>
        _records.Select(entry => entry.Value).Where(res => res.RefCount < 1).ToList().ForEach(res => res.DestroyRes());
}
