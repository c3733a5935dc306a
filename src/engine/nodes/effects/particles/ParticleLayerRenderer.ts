import type { ISpriteBatch } from '../../../graphics/batch/ISpriteBatch';
import { ColorF } from '../../../graphics/math/ColorF';
import { Transform2D } from '../../../graphics/math/Transform2D';
import type { IPoint } from '../../../graphics/math/Vector2D';
import type { SpriteFrame } from '../../sprites/SpriteFrame';
import type { TextureSheet } from '../../sprites/TextureSheet';
import type { Particle } from './Particle';
import type { ParticleLayerInstance } from './ParticleLayerInstance';

const placement = /* @__PURE__ */ new Transform2D();
const tint = /* @__PURE__ */ new ColorF();
/** Red, green, blue and alpha, which the second view reads as one packed colour. */
const channels = /* @__PURE__ */ new Uint8ClampedArray(4);
const packed = /* @__PURE__ */ new Int32Array(channels.buffer);

/** Draws each particle of a layer as a frame of a sheet, about the frame's middle. */
export class ParticleLayerRenderer {
  constructor(private readonly sheet: TextureSheet | undefined) {}

  draw(batch: ISpriteBatch, layer: ParticleLayerInstance, reference: IPoint, scale: IPoint, worldColor: number) {
    const { sheet } = this;
    if (!sheet?.frameCount) return;
    ColorF.fromPacked(worldColor, tint);
    for (let index = 0; index < layer.particlesCount; index++) {
      const particle = layer.particlesData[index]!;
      const frame = sheet.frameArray[frameIndexOf(particle, sheet.frameCount, layer.emitter.loopback)]!;
      place(particle, frame, reference, scale);
      paint(particle);
      batch.draw(sheet.texture, frame.renderQuad, placement, packed[0]!);
    }
  }
}

function frameIndexOf({ look }: Particle, count: number, loops: boolean) {
  const frame = Math.floor(look.frame) | 0;
  return loops ? ((frame % count) + count) % count : Math.max(0, Math.min(count - 1, frame));
}

function place({ look, shownPosition }: Particle, frame: SpriteFrame, reference: IPoint, scale: IPoint) {
  const { position, origin, transform } = placement;
  const angle = (look.rotate * Math.PI) / 180;
  const size = Math.max(0, look.size);
  const cos = size * Math.cos(angle);
  const sin = size * Math.sin(angle);
  position.x = reference.x + shownPosition.x;
  position.y = reference.y + shownPosition.y;
  origin.x = frame.width / 2;
  origin.y = frame.height / 2;
  transform.a = cos * scale.x;
  transform.b = -sin * scale.x;
  transform.c = sin * scale.y;
  transform.d = cos * scale.y;
}

function paint({ look: { color } }: Particle) {
  channels[0] = 255 * tint.r * Math.min(1, color.r);
  channels[1] = 255 * tint.g * Math.min(1, color.g);
  channels[2] = 255 * tint.b * Math.min(1, color.b);
  channels[3] = 255 * tint.a * Math.min(1, color.a);
}
