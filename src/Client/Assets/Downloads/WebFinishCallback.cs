/// <summary>Hears the end of a <see cref="MyWeb"/> download; it has failed after an error or a time-out.</summary>
public delegate void WebFinishCallback(MyWeb web, bool isFailed);
