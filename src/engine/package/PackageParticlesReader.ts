import { whenAll } from '#core/tasks/tasks';
import type { BinaryPackage } from '../content/BinaryPackage';
import type { IContentManager } from '../content/IContentManager';
import type { PackageTypeReader, ReaderContext } from '../content/readers';
import { Texture2D } from '../graphics/textures/Texture2D';
import { EmotionParticleLayer, ParticleEffect } from '../nodes/effects/particles/ParticleEffect';
import { TextureSheet } from '../nodes/sprites/TextureSheet';
import type { ResourceInfo } from '../resources/ResourceInfo';
import { type ParticleLayerResource, ParticlesResource } from './resources';

type Images = [sprite: TextureSheet | undefined, colorMask: Texture2D | undefined, turbulence: Texture2D | undefined];

export class PackageParticlesReader implements PackageTypeReader<ParticleEffect> {
  readType(_existing: unknown, { name }: ResourceInfo, from: BinaryPackage, { support }: ReaderContext) {
    return this.buildType(from.readResource(ParticlesResource, name), support.contentManager);
  }

  async readTypeAsync(_existing: unknown, { name }: ResourceInfo, from: BinaryPackage, { support }: ReaderContext) {
    const layers = from.readResource(ParticlesResource, name)?.layers;
    if (!layers) return undefined;
    return new ParticleEffect(
      await whenAll(layers.map((layer) => this.buildLayerAsync(layer, support.contentManager))),
    );
  }

  buildType(record: ParticlesResource | undefined, manager: IContentManager) {
    return record && new ParticleEffect(record.layers.map((layer) => this.buildLayer(layer, manager)));
  }

  async buildLayerAsync(layer: ParticleLayerResource, manager: IContentManager) {
    const { spriteName, colorMaskName, turbulenceMapName } = layer.emitter;
    const images = await whenAll([
      manager.loadByNameAsync(TextureSheet, spriteName),
      manager.loadByNameAsync(Texture2D, colorMaskName),
      manager.loadByNameAsync(Texture2D, turbulenceMapName),
    ]);
    return layerOf(layer, ...images);
  }

  private buildLayer(layer: ParticleLayerResource, manager: IContentManager) {
    const { spriteName, colorMaskName, turbulenceMapName } = layer.emitter;
    const sprite = manager.load(TextureSheet, spriteName);
    return layerOf(layer, sprite, manager.load(Texture2D, colorMaskName), manager.load(Texture2D, turbulenceMapName));
  }
}

function layerOf(layer: ParticleLayerResource, ...images: Images) {
  const { emitter, keyFrames, particlesFlags, capacity, birthIndex, deathIndex } = layer;
  return new EmotionParticleLayer(emitter, keyFrames, ...images, particlesFlags, capacity, birthIndex, deathIndex);
}
