@shader "UI/BlackEye"
@property _MainTex texture
@property _Param vector 0 0 0 0
@include ui

// _Param.x is how far the lids are open, _Param.y how far they have faded out.
@fragment
void main()
{
    vec2 at = uv * 2.0 - 1.0;
    float lid = _Param.x * 1.5 * (1.0 - at.x * at.x * (0.9 - 0.5 * _Param.x));
    float covered = smoothstep(lid - 0.3, lid, abs(at.y));
    finish(tint * vec4(1.0, 1.0, 1.0, covered * (1.0 - _Param.y)));
}
