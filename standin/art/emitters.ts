import { ColorF } from '#engine/graphics/math/ColorF';
import type { ISize } from '#engine/graphics/math/Size';
import { colorOf, type Tint } from '#engine/scene/palette';
import { density } from './pictures';

const keyFrame = (startTimePercent: number, color: number[], size: number, rotateVariance = 0) => ({
  startTimePercent,
  color,
  size: size / density,
  sizeVariance: size / density / 3,
  rotate: 90 * startTimePercent,
  rotateVariance,
});

/** Small stars that twinkle all over an area. */
export function twinkling({ width, height }: ISize, spriteName: string, tint: Tint = 'gold') {
  const half = [width / 2, height / 2];
  const { r, g, b } = ColorF.fromPacked(colorOf(tint));
  const emitter = {
    spriteName,
    emitterPosition: half,
    positionVariance: half,
    emissionRate: Math.min(30, 8 + (width * height) / 4000),
    lifeTime: 0.9,
    lifeTimeVariance: 0.3,
    angleVariance: 180,
    speed: 12,
    gravity: [0, -20],
  };
  const keyFrames = [keyFrame(0, [1, 1, 1, 0], 0.1), keyFrame(0.3, [r, g, b, 1], 0.8), keyFrame(1, [r, g, b, 0], 0.2)];
  return { emitter, keyFrames };
}

/** Coins that fly from the lower edge of an area to about its upper edge, and fall back. */
export function coinFountain({ width, height }: ISize, spriteName: string) {
  const riseTime = 0.85;
  const speed = (2 * height) / riseTime;
  const emitter = {
    spriteName,
    emitterPosition: [width / 2, height],
    positionVariance: [width / 4, 4],
    emissionRate: 24,
    lifeTime: 2 * riseTime,
    angle: -90,
    angleVariance: 24,
    speed,
    speedVariance: speed / 6,
    gravity: [0, speed / riseTime],
  };
  const [clear, opaque] = [0, 1].map((opacity) => [1, 1, 1, opacity]) as [number[], number[]];
  const keyFrames = [
    keyFrame(0, clear, 0.4),
    keyFrame(0.1, opaque, 0.8),
    keyFrame(0.85, opaque, 1, 240),
    keyFrame(1, clear, 1, 240),
  ];
  return { emitter, keyFrames };
}
