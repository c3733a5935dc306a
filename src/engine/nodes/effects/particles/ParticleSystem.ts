import { Random } from '#core/Random';
import type { Matrix2D } from '../../../graphics/math/Matrix2D';
import { Rectangle } from '../../../graphics/math/Rectangle';
import { type IPoint, Vector2D } from '../../../graphics/math/Vector2D';
import type { RenderContext } from '../../../graphics/RenderContext';
import { Reference } from '../../../resources/DisposableExtension';
import type { ParticleEffect } from './ParticleEffect';
import { ParticleLayerInstance } from './ParticleLayerInstance';
import { ParticleSpace } from './ParticleSpace';

/** Plays an effect. The same seed and the same steps give the same particles. */
export class ParticleSystem {
  layers: readonly ParticleLayerInstance[] = [];
  /** These layers emit by themselves; the others wait for a birth or a death. */
  private rootLayers: readonly ParticleLayerInstance[] = [];
  private readonly held = new Reference<ParticleEffect>();
  private readonly space = new ParticleSpace();
  private readonly random: Random;

  constructor(seed: number) {
    this.random = new Random(seed);
  }

  get effect() {
    return this.held.value;
  }

  set effect(effect: ParticleEffect | undefined) {
    this.held.value = effect;
    const resources = this.held.value?.layers ?? [];
    const layers = resources.map((resource) => ParticleLayerInstance.create(resource, this.random));
    // An index that names the first layer, the layer itself or none at all means that nothing follows.
    const follower = (index: number, own: number) => (index > 0 && index !== own ? layers[index] : undefined);
    for (const [own, { birthLayerIndex, deathLayerIndex }] of resources.entries()) {
      layers[own]!.birthLayer = follower(birthLayerIndex, own);
      layers[own]!.deathLayer = follower(deathLayerIndex, own);
    }
    const followers = new Set(layers.flatMap(({ birthLayer, deathLayer }) => [birthLayer, deathLayer]));
    this.layers = layers;
    this.rootLayers = layers.filter((layer) => !followers.has(layer));
    this.reset();
  }

  /** False once the last emitter has stopped and the last particle has gone. */
  get isPlaying() {
    return this.layers.some(isAlive);
  }

  /** Takes all particles away and starts the effect again. */
  reset() {
    for (const layer of this.layers) layer.clear();
    for (const layer of this.rootLayers) layer.startEmitter();
  }

  /** In the emitter's own coordinates, as is the next one. */
  setMagneticPoint(point: IPoint) {
    for (let index = 0; index < this.layers.length; index++) {
      this.layers[index]!.physicsEnvironment.magneticPoint.copyFrom(point);
    }
  }

  setBlendPosition(point: IPoint) {
    this.space.hasBlendPosition = true;
    for (let index = 0; index < this.layers.length; index++) {
      this.layers[index]!.physicsEnvironment.blendPosition.copyFrom(point);
    }
  }

  /** The offset leads from the reference position to the emitter's origin. */
  update(offset: IPoint, origin: IPoint, transform: Readonly<Matrix2D>, milliseconds: number) {
    const { space, rootLayers, layers } = this;
    const { a, b, c, d } = transform;
    space.position.copyFrom(offset);
    space.origin.copyFrom(origin);
    space.transform.copyFrom(transform);
    space.scale.x = Math.sqrt(a * a + c * c);
    space.scale.y = Math.sqrt(b * b + d * d);
    space.elapsedTime = Math.max(0, milliseconds) / 1000;
    for (let index = 0; index < rootLayers.length; index++) {
      const layer = rootLayers[index]!;
      if (layer.emittersCount) space.transformVector(Vector2D.ZERO, layer.emitterContexts[0]!.position);
    }
    for (let index = 0; index < layers.length; index++) layers[index]!.updater.update(layers[index]!, space);
  }

  draw({ particleBatch }: RenderContext, referencePosition: IPoint, worldColor: number) {
    for (let index = 0; index < this.layers.length; index++) {
      const layer = this.layers[index]!;
      layer.renderer.draw(particleBatch, layer, referencePosition, this.space.scale, worldColor);
    }
  }

  /** Where the root layer's particles are born. */
  getBoundingRect(): Rectangle {
    if (!this.layers[0]) return new Rectangle();
    const { emitterPosition: center, positionVariance: reach } = this.layers[0].emitter;
    const { round } = Math;
    return new Rectangle(round(center.x - reach.x), round(center.y - reach.y), round(2 * reach.x), round(2 * reach.y));
  }

  dispose() {
    this.held.dispose();
    this.effect = undefined;
  }
}

const isAlive = (layer: ParticleLayerInstance) => layer.particlesCount + layer.emittersCount > 0;
