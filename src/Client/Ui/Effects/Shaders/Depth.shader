@shader "Custom/Utils/FormatDepthTexture"
@property _MainTex texture
@state blend none, depth on
@tag RenderType Opaque
@include ui

// Black at the camera's near plane, white at its far one.
@fragment
void main()
{
    if (mainTexel(uv).a < 0.5) discard;
    finish(vec4(vec3(gl_FragCoord.z), 1.0));
}
