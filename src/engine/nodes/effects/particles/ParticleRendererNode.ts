import type { IContentManager } from '../../../content/IContentManager';
import type { LoadAsyncContext } from '../../../content/LoadAsyncContext';
import { Vector2D } from '../../../graphics/math/Vector2D';
import { findModel, type ModelCollection } from '../../../graphics/models/AbstractModel';
import { TimeScaleModel } from '../../../graphics/models/TimeScaleModel';
import { TransformModel } from '../../../graphics/models/TransformModel';
import type { RenderContext } from '../../../graphics/RenderContext';
import { RandomUtils } from '../../../RandomUtils';
import type { Game } from '../../../scene/Game';
import type { GameTime } from '../../../scene/GameTime';
import { AbstractNode } from '../../AbstractNode';
import type { MethodMap } from '../../MethodMap';
import type { PropertyMap } from '../../PropertyMap';
import { ParticleEffect } from './ParticleEffect';
import { ParticleSystem } from './ParticleSystem';

const point = /* @__PURE__ */ new Vector2D();

/**
 * Plays the effect that `effectName` names. Particles that have been emitted stay behind when the node moves: in the
 * world, or with the nearest `ReferenceTransformNode` above it.
 */
export class ParticleRendererNode extends AbstractNode {
  effectName = '';
  readonly particleSystem = new ParticleSystem(RandomUtils.next());
  readonly referencePosition = new Vector2D();
  /** Takes the place of the effect's own magnetic point. */
  magneticPointModel: TransformModel | undefined;
  /** With one, each particle ends its life there. */
  blendPositionModel: TransformModel | undefined;
  private steppedFrame = 0;

  constructor(
    game: Game,
    private readonly contentManager?: IContentManager,
  ) {
    super(game);
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(
      map.registerMember('EffectName', (node: ParticleRendererNode) => node, 'effectName'),
    );
  }

  static override registerMethods(map: MethodMap) {
    return super.registerMethods(map.register('Reset', (node: ParticleRendererNode) => node.reset()));
  }

  get effect() {
    return this.particleSystem.effect;
  }

  set effect(effect: ParticleEffect | undefined) {
    const keepsBounds = this.hasOwnBounds && !this.boundingRect.equals(this.particleSystem.getBoundingRect());
    this.particleSystem.effect = effect;
    if (!keepsBounds) this.boundingRect = this.particleSystem.getBoundingRect();
    this.requestUpdate();
  }

  reset() {
    this.particleSystem.reset();
    this.requestUpdate();
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    const reference = findModel(models, TransformModel);
    if (reference) this.referencePosition.copyFrom(reference.worldTransform.position);
    super.update(gameTime, parent, models);
    const system = this.particleSystem;
    if (!system.isPlaying) return;
    if (this.locate(this.magneticPointModel)) system.setMagneticPoint(point);
    if (this.locate(this.blendPositionModel)) system.setBlendPosition(point);

    // A shared node is updated once for each place at which it is drawn, but time passes only once.
    const elapsed = gameTime.frameId === this.steppedFrame ? 0 : gameTime.elapsedTime;
    const timeScale = findModel(models, TimeScaleModel)?.worldTimeScale ?? 1;
    this.steppedFrame = gameTime.frameId;
    // The transform is the parent's, with the node's own place in it.
    const { position, origin, transform } = this.transformModel.worldTransform;
    system.update(Vector2D.subtract(position, this.referencePosition, point), origin, transform, elapsed * timeScale);
    this.requestUpdate();
  }

  override draw(context: RenderContext) {
    this.particleSystem.draw(context, this.referencePosition, this.transformModel.worldColor);
  }

  protected override onLoadContent() {
    const effect = this.contentManager?.load(ParticleEffect, this.effectName);
    if (effect) this.effect = effect;
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    if (this.contentManager) {
      context.load(this.contentManager, ParticleEffect, this.effectName, (effect) => (this.effect = effect));
    }
  }

  protected override onDisposing(disposing: boolean) {
    this.particleSystem.dispose();
    super.onDisposing(disposing);
  }

  /** Puts where a model stands into `point`, in the node's own coordinates. */
  private locate(model: TransformModel | undefined) {
    return model && this.transformModel.invertTransformVector(model.worldTransform.position, point);
  }
}
