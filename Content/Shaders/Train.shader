// Trains: painted, with eyes that follow the runner, and not there for a camera that would look at him through one.
// That happens when he changes into a train's lane right behind its end.
bends
slide _Displacement
casts

vertex
include Paint
include Rocking

const float PassedAt = 36.0;  // where its first end is, from the camera; he runs 38 ahead of it
const float HalfWidth = 9.5;
const float Height = 30.0;
const float Pupil = 254.0 / 255.0;  // the alpha that it is painted with
const float FirstMouth = 251.0;  // of three: so are these
const float RunnerBesideCamera = 1.6;  // which goes less far to the side than he does

void main() {
    vec3 world = Rocking(WorldPosition());
    if (abs(a_color.a - Pupil) < 0.001) {
        float aside = u_camera.x * RunnerBesideCamera - i_row0.w;
        world.x += clamp(16.0 * aside / max(1.0, world.z - u_camera.z), -1.7, 1.7);
    }
    v_color = InFog(Rounded(world), Fog(world));
    gl_Position = ToClip(world);

    float mouth = floor(a_color.a * 255.0 + 0.5) - FirstMouth;
    float mood = floor(3.0 * fract((i_row2.w + 3.0 * i_row0.w) * 0.0137));
    bool isOtherMouth = mouth > -0.5 && mouth < 2.5 && abs(mouth - mood) > 0.5;
    vec3 train = vec3(i_row0.w, i_row1.w, i_row2.w) - u_camera.xyz;
    if (isOtherMouth || (abs(train.x) < HalfWidth && train.y > -Height && train.z < PassedAt))
        gl_Position = vec4(0.0, 0.0, -2.0, 1.0);  // in one place that nobody sees
}

fragment
include Plain
