/// <summary>Which material of an icon atlas is wanted.</summary>
public enum AtlasMaterialType
{
    eNormalMaterial,
    eGrayMaterial,
    eNoneMaterial,
}
