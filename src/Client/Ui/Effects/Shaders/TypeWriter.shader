@shader "UI/TypeWriter"
@property _MainTex texture
@property _Bound vector 0 0 1 1
@property _LineStart float 1
@property _LineEnd float 1
@property _UFadeStart float 1
@property _UFadeEnd float 1
@include ui

// The bands are shares of the box _Bound, from its upper left corner.
@vertex
out vec2 inBox;

void main()
{
    passOn(aPosition);
    vec2 share = (aPosition.xy - _Bound.xy) / max(_Bound.zw - _Bound.xy, 0.00001);
    inBox = vec2(share.x, 1.0 - share.y);
}

@fragment
in vec2 inBox;

void main()
{
    vec2 at = clamp(inBox, 0.00001, 0.99999);
    float edge = clamp((_UFadeEnd - at.x) / max(_UFadeEnd - _UFadeStart, 0.00001), 0.0, 1.0);
    float shown = at.y < _LineStart ? 1.0 : at.y < _LineEnd ? edge : 0.0;
    finish(mainTexel(uv) * tint * vec4(1.0, 1.0, 1.0, shown));
}
