import { Rectangle } from '../../graphics/math/Rectangle';
import type { ModelCollection } from '../../graphics/models/AbstractModel';
import type { TransformModel } from '../../graphics/models/TransformModel';
import type { Game } from '../../scene/Game';
import type { GameTime } from '../../scene/GameTime';
import type { AbstractNode } from '../AbstractNode';
import { ControlNode } from '../ControlNode';
import type { PropertyMap } from '../PropertyMap';
import { SpriteRendererNode } from '../sprites/SpriteRendererNode';
import { Numeric } from './Numeric';

const shown = /* @__PURE__ */ new Rectangle();

/** Shows its share of the node "fill" in it, or of its first child. The scene gives that node at its full width. */
export class ProgressBarNode<S extends string = string> extends ControlNode<S> {
  readonly numeric = new Numeric();
  private fill: AbstractNode | undefined;
  private fullWidth = 0;
  private fullScale = 1;
  private shownFraction = -1;

  constructor(game: Game) {
    super(game);
    this.numeric.changed.add(this.requestUpdate, this);
  }

  static override registerProperties(map: PropertyMap): PropertyMap {
    const numeric = (node: ProgressBarNode) => node.numeric;
    map
      .registerMember('Minimum', numeric, 'min', 0)
      .registerMember('Maximum', numeric, 'max', 1)
      .registerMember('Value', numeric, 'value', 0);
    return super.registerProperties(map);
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    const { fraction } = this.numeric;
    const fill = fraction === this.shownFraction ? undefined : (this.fill ?? this.findFill());
    if (fill) this.show(fill, fraction);
    super.update(gameTime, parent, models);
  }

  private findFill() {
    this.fill = this.findById('fill') ?? this.children[0];
    this.fullWidth = this.fill?.boundingRect.width ?? 0;
    this.fullScale = this.fill?.transformModel.scaleX ?? 1;
    return this.fill;
  }

  private show(fill: AbstractNode, fraction: number) {
    this.shownFraction = fraction;
    fill.hidden = fraction === 0;
    if (fill instanceof SpriteRendererNode && this.fullWidth > 0) {
      // A narrower box keeps the round ends of a nine-patch, which scaling would squash.
      shown.copyFrom(fill.boundingRect).width = Math.ceil(this.fullWidth * fraction);
      fill.boundingRect = shown;
    } else {
      fill.transformModel.scaleX = this.fullScale * fraction;
    }
  }
}
