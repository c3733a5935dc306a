import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { Animator } from '#engine/scene/actions/Animator';
import { GameTimer } from '#engine/scene/timers/GameTimer';

export class WidgetFlyingAnimationParams {
  /** Where the item shows first, seen from the top of the column. Without a place it shows on the widget. */
  readonly from: IPoint | undefined = { x: -170, y: 170 };

  constructor(
    /** It is disposed at the end of the animation. */
    readonly item: ContainerNode,
    /** How long it shows before it flies. */
    readonly holdTime = 900,
  ) {}
}
export class AlbumWidgetFlyingAnimationParams extends WidgetFlyingAnimationParams {}
export class CraftingWidgetFlyingAnimationParams extends WidgetFlyingAnimationParams {}
export class ZirirUvireWidgetFlyingAnimationParams extends WidgetFlyingAnimationParams {}
export class WidgetExplosionAnimationParams extends WidgetFlyingAnimationParams {
  override readonly from = undefined;
}

const flightTime = 500;

/** Shows an item for a moment, and lets it shrink into a widget. */
export class WidgetFlyingAnimation<P extends WidgetFlyingAnimationParams> {
  constructor(
    private readonly parameters: P,
    private readonly layer: ContainerNode,
    private readonly widget: ContainerNode,
  ) {}

  async playAsync(token: CancellationToken) {
    const { layer, parameters } = this;
    const { transformModel: model, boundingRect: box, game } = parameters.item;
    const to = layer.calculateWorldToLocal(this.widget.getWorldCenterPosition());
    const from = parameters.from ?? to;
    const { linearInterpolation: mix } = MathHelper;
    const size = new Vector2D();
    const place = (share: number) => {
      model.setPosition(mix(from.x, to.x, share), mix(from.y, to.y, share));
      size.set(1 - 0.8 * share, 1 - 0.8 * share);
      model.scale = size;
    };
    model.setOrigin(box.width / 2, box.height / 2);
    place(0);
    layer.addChild(parameters.item);
    await GameTimer.wait(parameters.holdTime, game.framePulse, token);
    await new Animator(game.framePulse).interpolateAsync(flightTime, 0, 1, place, mix, token);
  }

  dispose() {
    this.parameters.item.dispose();
  }

  [Symbol.dispose]() {
    this.dispose();
  }
}
