import { Point } from '../graphics/math/Point';
import { Rectangle } from '../graphics/math/Rectangle';
import { Size } from '../graphics/math/Size';
import { layouts, type Stored } from './format';
import type { BinaryViews } from './UnsafeBinaryReader';

// What a package hands out by class and name, besides scenes. They name their textures; type readers load these.

export class SpriteFrameResource {
  readonly offset = new Point();
  readonly sourceRectangle = new Rectangle();
  readonly dimension = new Size();
  /** In a frame without a nine-patch its width or height is negative. */
  readonly ninePatch = new Rectangle();

  /** Gives the position behind the record. */
  readFrom({ i32 }: BinaryViews, position: number): number {
    let word = position >> 2;
    const next = () => i32[word++]!;
    this.offset.set(next(), next());
    this.sourceRectangle.set(next(), next(), next(), next());
    this.dimension.set(next(), next());
    this.ninePatch.set(next(), next(), next(), next());
    return position + layouts.spriteFrame.size;
  }
}

export class SpriteResource {
  constructor(
    readonly textureName: string,
    readonly frames: readonly SpriteFrameResource[],
  ) {}
}

export class GlyphResource {
  sourceX = 0;
  sourceY = 0;
  sourceWidth = 0;
  sourceHeight = 0;
  offsetX = 0;
  offsetY = 0;
  id = 0;
  xAdvance = 0;

  /** Gives the position behind the record. */
  readFrom({ i32 }: BinaryViews, position: number): number {
    for (const { name, offset } of layouts.glyph.fields) {
      this[name as keyof Stored<'glyph'>] = i32[(position + offset) >> 2]!;
    }
    return position + layouts.glyph.size;
  }
}

export type VertexPosition2DTexture = Stored<'meshVertex'>;
export type BoneVertex = Stored<'boneVertex'>;
export type SkinnedVertex = Stored<'skinnedVertex'>;

export class MeshResource {
  constructor(
    readonly vertices: readonly VertexPosition2DTexture[],
    /** A triangle list. */
    readonly indices: readonly number[],
  ) {}
}
export class SkinnedMeshResource {
  constructor(
    /** Each takes its `boneVertexCount` next bone vertices. */
    readonly vertices: readonly SkinnedVertex[],
    readonly boneVertices: readonly BoneVertex[],
    readonly indices: readonly number[],
  ) {}
}
export class TexturedMeshResource {
  constructor(
    readonly mesh: MeshResource,
    readonly textureName: string,
  ) {}
}
export class TexturedSkinnedMeshResource {
  constructor(
    readonly skinnedMesh: SkinnedMeshResource,
    readonly textureName: string,
  ) {}
}

/** Its points are looked up; `gridEmitterSize` holds the width in x and the height in y. */
export type EmitterRecord = Omit<Stored<'emitter'>, 'pointLines'> & {
  readonly pointLines: readonly Stored<'vector'>['value'][];
};
export type KeyFrameResource = Stored<'keyFrame'>;
export const keyFrameFrameFlag = 1 << 19;
export const defaultKeyFrameFlags = 0x17c0f8 | keyFrameFrameFlag;

export type ParticleLayerDataLegacy = Stored<'particleLayerLegacy'>;
export type ParticleLayerData = Stored<'particleLayer'>;
export type ParticleLayerData2 = Stored<'particleLayer2'>;
/** A layer, whichever of the three layouts it was stored in. */
export interface ParticleLayerResource {
  readonly emitter: EmitterRecord;
  readonly keyFrames: readonly KeyFrameResource[];
  readonly particlesFlags: number;
  readonly capacity: number;
  readonly birthIndex: number;
  readonly deathIndex: number;
}
export class ParticlesResource {
  constructor(readonly layers: readonly ParticleLayerResource[]) {}
}
