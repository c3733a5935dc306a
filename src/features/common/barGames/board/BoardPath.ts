import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { Animator } from '#engine/scene/actions/Animator';
import type { IFramePulse } from '#engine/scene/IFramePulse';
import { pathSize } from './boardPieces';

interface PathNodes {
  readonly tiles: readonly ControlNode<any>[];
  readonly prizes: readonly ContainerNode[];
  readonly figure: ControlNode<any>;
}
type TileKind = 'Plain' | 'Prize' | 'Goal';

const columns = 5;
const gap = 4;
/** The figure's head reaches so far above the upper row. */
const headroom = 16;
const jumpTime = 320;
const fallTime = 350;

/** A path that winds upwards in rows of five, and the figure that jumps along it. Its scene has the `pathNodes`. */
export class BoardPath {
  private readonly animator: Animator;
  private readonly rowHeight: number;
  private readonly scale: number;

  constructor(
    private readonly nodes: PathNodes,
    framePulse: IFramePulse,
    count: number,
  ) {
    const { tiles, prizes, figure } = nodes;
    this.animator = new Animator(framePulse);
    this.rowHeight = (pathSize[1] - headroom) / Math.ceil(count / columns);
    this.scale = Math.min(1, (this.rowHeight - gap) / tiles[0]!.boundingRect.height);
    for (const node of [...tiles, ...prizes]) {
      const { width, height } = node.boundingRect;
      node.transformModel.setOrigin(width / 2, height / 2);
      node.transformModel.setScale(this.scale);
    }
    for (const [index, tile] of tiles.entries()) {
      const { x, y } = this.middleOf(index);
      tile.visible = prizes[index]!.visible = index < count;
      tile.transformModel.setPosition(x, y);
      tile.transformModel.setScale(1, this.scale);
      prizes[index]!.transformModel.setPosition(x, y);
    }
    figure.transformModel.setOrigin(figure.boundingRect.width / 2, figure.boundingRect.height / 2);
    figure.transformModel.setScale(this.scale);
  }
  setTile(position: number, kind: TileKind) {
    this.nodes.tiles[position]?.postStateMachineEvent(kind);
  }
  prizeAt(position: number) {
    return this.nodes.prizes[position];
  }
  standAt(position: number) {
    const { x, y } = this.placeOf(position);
    this.nodes.figure.transformModel.setPosition(x, y);
    this.turnAt(position);
  }
  /** Lets the figure jump to a tile, in a bow. */
  async jumpToAsync(position: number, token: CancellationToken) {
    const { transformModel } = this.nodes.figure;
    const from = { x: transformModel.x, y: transformModel.y };
    const to = this.placeOf(position);
    const move = (done: number) => {
      const height = 80 * this.scale * done * (1 - done);
      transformModel.setPosition(from.x + (to.x - from.x) * done, from.y + (to.y - from.y) * done - height);
    };
    await this.animator.interpolateAsync(jumpTime, 0, 1, move, MathHelper.linearInterpolation, token);
    this.turnAt(position);
  }
  /** Lets a prize fall onto its tile. */
  async fallAsync(position: number, token: CancellationToken) {
    const { transformModel } = this.nodes.prizes[position]!;
    const { x, y } = this.middleOf(position);
    const move = (done: number) => transformModel.setPosition(x, y * done * done - 60 * (1 - done));
    await this.animator.interpolateAsync(fallTime, 0, 1, move, MathHelper.linearInterpolation, token);
  }
  dispose() {
    this.animator.dispose();
  }

  private turnAt(position: number) {
    this.nodes.figure.postStateMachineEvent(Math.floor(position / columns) % 2 ? 'Left' : 'Right');
  }
  /** The figure stands a little higher than the tile's middle. */
  private placeOf(position: number): IPoint {
    const { x, y } = this.middleOf(position);
    return { x, y: y - 10 * this.scale };
  }
  private middleOf(position: number): IPoint {
    const row = Math.floor(position / columns);
    const column = row % 2 ? columns - 1 - (position % columns) : position % columns;
    return { x: ((column + 0.5) * pathSize[0]) / columns, y: pathSize[1] - (row + 0.5) * this.rowHeight };
  }
}
