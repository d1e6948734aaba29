// Trains: painted, and not there for a camera that would look at the runner through one. That happens when he changes
// into a train's lane right behind its end.
bend _BendX _BendY
slide _Displacement
casts

vertex
include Paint

const float PassedAt = 36.0;  // where its first end is, from the camera; he runs 38 ahead of it
const float HalfWidth = 9.5;
const float Height = 30.0;

void main() {
    vec3 world = WorldPosition();
    v_color = Rounded(world);
    v_fog = Fog(world);
    gl_Position = ToClip(world);

    vec3 train = vec3(i_row0.w, i_row1.w, i_row2.w) - u_camera.xyz;
    if (abs(train.x) < HalfWidth && train.y > -Height && train.z < PassedAt)
        gl_Position = vec4(0.0, 0.0, -2.0, 1.0);  // all of it in one place that nobody sees
}

fragment
include Fogged
