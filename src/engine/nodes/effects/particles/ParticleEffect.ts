import type { Texture2D } from '../../../graphics/textures/Texture2D';
import type { EmitterRecord, KeyFrameResource } from '../../../package/resources';
import { ReferenceGroup } from '../../../resources/DisposableExtension';
import { DisposableResource } from '../../../resources/DisposableResource';
import type { TextureSheet } from '../../sprites/TextureSheet';
import { ParticleMap } from './ParticleMap';

/** What one layer of an effect is made of. It keeps its three images alive. */
export class EmotionParticleLayer extends DisposableResource {
  private readonly images: ReferenceGroup;
  private readMaps: { readonly colorMask?: ParticleMap; readonly turbulence?: ParticleMap } | undefined;

  constructor(
    readonly emitter: EmitterRecord,
    readonly keyFrames: readonly KeyFrameResource[],
    readonly sprite: TextureSheet | undefined,
    readonly colorMaskImage: Texture2D | undefined,
    readonly turbulenceMap: Texture2D | undefined,
    readonly particlesFlags: number,
    readonly capacity: number,
    readonly birthLayerIndex: number,
    readonly deathLayerIndex: number,
  ) {
    super();
    this.images = new ReferenceGroup([sprite, colorMaskImage, turbulenceMap]);
  }

  /** Read when the layer first plays, once for all nodes that play it. */
  get maps() {
    this.readMaps ??= {
      colorMask: ParticleMap.read(this.colorMaskImage),
      turbulence: ParticleMap.read(this.turbulenceMap),
    };
    return this.readMaps;
  }

  protected override onDisposing(disposing: boolean) {
    if (disposing) this.images.dispose();
    super.onDisposing(disposing);
  }
}

/** Layers in the order in which they are drawn. The first is the root. */
export class ParticleEffect extends DisposableResource {
  constructor(readonly layers: readonly EmotionParticleLayer[]) {
    super();
  }

  protected override onDisposing(disposing: boolean) {
    for (const layer of this.layers) layer.dispose();
    super.onDisposing(disposing);
  }
}
