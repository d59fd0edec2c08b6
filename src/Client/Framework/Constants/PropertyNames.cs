/// <summary>The names of player properties.</summary>
[ForScripts]
public static class PropertyNames
{
    /// <summary>
    /// The text identifies a property and often differs from the constant's name, so search for a
    /// value seen in data by its text. A new constant appears in GetPropertyNames only when it is
    /// also added to the list there.
    /// </summary>
    public const string Heart = "heart";
    public const string Speaker = "speaker";
    public const string Vip = "vip";
    public const string Wanted = "tongjiling";
    public const string Money = "money";
    public const string Energy = "tili";
    public const string Summon = "summon";
    public const string Shell = "dungeongun";
    public const string Diamond = "diamond";
    public const string Piece = "piece";
    public const string MiniShield = "miniShield";
    /// <summary>
    /// Not to be mixed up with ShotBirdProp, whose text is "baby"; both are in the name list.
    /// </summary>
    public const string ShotBird = "snowBall";
    public const string MagicStick = "magicBottle";
    public const string PowPic = "powPic";
    public const string FunProp_Mercy = "mercy";
    public const string FunProp_Police = "police";
    public const string FunProp_Protect = "umbrella";
    public const string ShotBirdProp = "baby";
    /// <summary>
    /// The numbers pet1 to pet7 follow the declarations here, not PetPieceTypeList, which begins
    /// with pet2. Take a pet's number from its text, not from its index in that list.
    /// </summary>
    public const string PetPatchGoldFish = "pet1";
    public const string PetPatchEel = "pet2";
    public const string PetPatchTurtle = "pet3";
    public const string PetPatchOctopus = "pet4";
    public const string PetPatchStarFish = "pet5";
    public const string PetPatchShark = "pet6";
    public const string PetPatchManta = "pet7";
    public const string CarnivalPiece = "carnivalPiece";
    public const string RepairCard = "repairCard";
    public const string UnionContribution = "contribution";
    public const string WheelSkin = "wheelSkin";
    public const string GuardCard = "guardCard";
    public const string GuardCardBox = "guardCardBox";
    /// <summary>
    /// Code that walks GetPropertyNames does not meet this name.
    /// </summary>
    public const string Star = "star";
    /// <summary>
    /// Differs from BuildingDiscount, whose text is the longer "discountCard".
    /// </summary>
    public const string DiscountCard_Discount = "disCard";
    public const string DiscountCard_Double = "moreGetCard";
    public const string LuckyWheelChance = "oltimeChance";
    public const string AdventureMap1 = "map1";
    public const string AdventureMap2 = "map2";
    public const string AdventureMap3 = "map3";
    public const string AdventureMap4 = "map4";
    public const string AdventureMap5 = "map5";
    public const string AdventureReduceCD = "adventureCD";
    public const string SuperWheelChance = "magicWheelTime";
    public const string CarnivalBoomChance = "carnivalBoomTime";
    public const string ConstellationInviteTelescope = "telescope";
    public const string BuildingDiscount = "discountCard";
    public const string ExtraShield = "whaleShield";
    public const string WishBall = "wishBall";
    public const string GradingScore = "gradeScore";
    /// <summary>
    /// Starts with a capital, unlike the other names here, which matters wherever the text is
    /// compared by case.
    /// </summary>
    public const string VipSubscription = "Subscription";
    /// <summary>
    /// Stands in GetPropertyNames but not in PetPieceTypeList, which holds just the seven numbered
    /// pets.
    /// </summary>
    public const string RandomPetPiece = "petPiece";
    public const string RandomProp = "propRand";
    public const string WheelSkinBox = "skinBox";
    public const string Custom = "custom";

    /// <summary>
    /// Null until the first GetPropertyNames call builds the list. Callers get this very object, so
    /// adding, removing or sorting changes what later callers see; copy it before changing it.
    /// </summary>
    private static List<string>? s_nameList;

    /// <summary>Every name but <see cref="Star"/> and <see cref="VipSubscription"/>, always as the same list.</summary>
    public static List<string> GetPropertyNames() => s_nameList ??=
    [
        Heart, Speaker, Vip, Wanted, Money, Energy, Summon, Shell, Diamond, Piece, MiniShield, ShotBird, MagicStick, FunProp_Mercy,
        FunProp_Police, FunProp_Protect, PowPic, ShotBirdProp, PetPatchGoldFish, PetPatchEel, PetPatchTurtle, PetPatchOctopus,
        PetPatchStarFish, PetPatchShark, PetPatchManta, RandomPetPiece, RandomProp, UnionContribution, RepairCard, CarnivalPiece,
        WheelSkinBox, WheelSkin, GuardCard, GuardCardBox, DiscountCard_Discount, DiscountCard_Double, LuckyWheelChance, Custom,
        AdventureMap1, AdventureMap2, AdventureMap3, AdventureMap4, AdventureMap5, AdventureReduceCD, SuperWheelChance,
        CarnivalBoomChance, ConstellationInviteTelescope, BuildingDiscount, ExtraShield, WishBall, GradingScore,
    ];

    /// <summary>
    /// Builds a new list on each call, so a caller may change its own. The order is alphabetical by
    /// constant name, which gives pet2, pet1, pet7, pet4, pet6, pet5, pet3.
    /// </summary>
    public static List<string> PetPieceTypeList() =>
    [
        PetPatchEel, PetPatchGoldFish, PetPatchManta, PetPatchOctopus, PetPatchShark, PetPatchStarFish, PetPatchTurtle,
    ];
}
