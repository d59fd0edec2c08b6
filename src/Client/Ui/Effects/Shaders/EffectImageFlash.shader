@shader "UI/Effect/ImageFlash"
@property _MainTex texture
@property _AtlasUv vector 0 0 1 1
@property _FlashTex texture
@property _FlashColor color 0 0 0 0
@property _FlashFactor float 0
@property _FlashSpeedX float 0
@property _FlashSpeedY float 0
@include ui

@fragment
void main()
{
    vec4 light = textureLod(_FlashTex, fract(shareOf(uv, _AtlasUv) - vec2(_FlashSpeedX, _FlashSpeedY) * _Time), 0.0) * _FlashColor;
    finish(mainTexel(uv) * tint + vec4(light.rgb * light.a * _FlashFactor, 0.0));
}
