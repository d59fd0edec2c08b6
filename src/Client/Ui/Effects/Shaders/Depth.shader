@shader "Custom/Utils/FormatDepthTexture"
@state blend none, depth on
@tag RenderType Opaque
@include ui

// Black at the camera's near plane, white at its far one.
@fragment
void main() { finish(vec4(vec3(gl_FragCoord.z), 1.0)); }
