import { ColorTools } from '../../graphics/math/ColorTools';
import type { RenderContext } from '../../graphics/RenderContext';
import type { Game } from '../../scene/Game';
import { WidgetNode } from './WidgetNode';

/** Darkens what is drawn beneath it and takes its touches: everywhere, until it is given other bounds. */
export class FadeWidgetNode extends WidgetNode {
  private readonly quad = { x1: 0, y1: 0, x2: 0, y2: 0, u1: 0, v1: 0, u2: 1, v2: 1 };

  constructor(
    game: Game,
    /** From 0 to 1. Its children are not faded with it. */
    public opacity: number,
  ) {
    super(game);
    this.boundingRect = WidgetNode.EVERYWHERE;
  }

  override draw(context: RenderContext) {
    const { worldTransform, worldColor } = this.transformModel;
    const alpha = Math.round(this.opacity * ColorTools.alpha(worldColor));
    if (alpha > 0) context.spriteBatch.draw(undefined, this.quad, worldTransform, ColorTools.new(8, 6, 16, alpha));
    super.draw(context);
  }

  protected override onBoundsChanged() {
    super.onBoundsChanged();
    const { x, y, right, bottom } = this.boundingRect;
    Object.assign(this.quad, { x1: x, y1: y, x2: right, y2: bottom });
  }
}
