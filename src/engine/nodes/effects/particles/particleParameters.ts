import { Description } from '../../../graphics/Description';
import { ColorF } from '../../../graphics/math/ColorF';
import { Size } from '../../../graphics/math/Size';
import { type IPoint, Vector2D } from '../../../graphics/math/Vector2D';
import { defaultKeyFrameFlags } from '../../../package/resources';

// What steers a running layer. Times are seconds, angles degrees, and a variance reaches to both sides of its value.
// Places are in the emitter's own coordinates unless they say otherwise.

export class PhysicsEnvironment {
  readonly gravity = new Vector2D();
  readonly wind = new Vector2D();
  /** A cubic curve along which each particle is shifted in the course of its life. */
  readonly startPoint = new Vector2D();
  readonly cPoint1 = new Vector2D();
  readonly cPoint2 = new Vector2D();
  readonly endPoint = new Vector2D();
  /** Where the particles arrive at the end of their life, in a system that has a blend position model. */
  readonly blendPosition = new Vector2D();
  /** How much of its opacity a particle loses on the way there. */
  blendAlphaMultiplier = 0;
  readonly magneticPoint = new Vector2D();
  magneticForce = 0;
  airResistance = 0;
  readonly turbulenceMapImageSize = new Size();
  /** Pixels by which the map drifts in a second. */
  readonly turbulenceEvolution = new Vector2D();
  /** The largest shift, and the largest share by which a size changes. */
  turbulenceAffectPosition = 0;
  turbulenceAffectSize = 0;
  turbulenceFadeInTime = 0;
}

export class EmitterParameters {
  readonly emitterPosition = new Vector2D();
  readonly positionVariance = new Vector2D();
  /** It leads from the emitter to the centre of the radial and the tangential acceleration. */
  readonly directionOrigin = new Vector2D();
  lifeTime = 0;
  lifeTimeVariance = 0;
  /** The shares that a particle takes over from the one at whose birth or death it is emitted. */
  speedInheritance = 0;
  colorInheritance = 0;
  sizeInheritance = 0;
  angle = 0;
  angleVariance = 0;
  speed = 0;
  speedVariance = 0;
  tangentialAccel = 0;
  tangentialAccelVariance = 0;
  radialAccel = 0;
  radialAccelVariance = 0;
  frameSpeed = 0;
  frameSpeedVariance = 0;
  /** Whether the frames of the sprite begin again after the last one. */
  loopback = false;
  readonly colorMaskImageSize = new Size();
}

export class EmitterEnvironment {
  /** Without end when it is negative. */
  duration = -1;
  /** The chance that a particle which is due is really born. */
  emitProbability = 1;
  emissionRate = 0;
  initialParticleCount = 0;
  /** The most particles that live at once; 0 leaves it to the capacity. */
  particleLimit = 0;
}

export class EmitterFunctionParameters {
  readonly gridEmitterSize = new Size();
  gridColumnCount = 0;
  gridRowCount = 0;
  /** Each segment has two. */
  pointLines: readonly IPoint[] = [];
}

/** The forces of one step, as large as the emitter is in the world. */
export class PhysicsParameters extends Description {
  gravity = new Vector2D();
  wind = new Vector2D();
  elapsedTime = 0;
}

export class ParticleKeyFrame extends Description {
  startTimePercent = 0;
  updateFlags = defaultKeyFrameFlags;
  color = ColorF.WHITE.clone();
  colorVariance = new ColorF();
  /** A factor on the size of the sprite's frame. */
  size = 1;
  sizeVariance = 0;
  rotate = 0;
  rotateVariance = 0;
  frame = 0;
  frameVariance = 0;
}
