import { RectangleF } from '#engine/graphics/math/RectangleF';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { FadeWidgetNode } from '#engine/nodes/controls/FadeWidgetNode';
import { WidgetNode } from '#engine/nodes/controls/WidgetNode';

const [fade, margin] = [0.7, 6];

/** Darkens the screen and blocks its touches, except over the given nodes. It is drawn below its siblings. */
export class HighlightNode extends ContainerNode {
  private isOutdated = false;

  constructor(
    private readonly canvas: ContainerNode,
    private readonly highlighted: readonly AbstractNode[],
  ) {
    super(canvas.game);
    this.drawOrder = Number.MIN_SAFE_INTEGER;
    this.cover();
    canvas.addChild(this);
  }

  protected override onInitialize() {
    super.onInitialize();
    this.game.renderSupport.projectionChanged.add(this.onScreenChanged, this);
    this.game.endFramePulse.framePulsate.add(this.followScreen, this);
  }
  protected override onDeinitialize() {
    this.game.renderSupport.projectionChanged.remove(this.onScreenChanged, this);
    this.game.endFramePulse.framePulsate.remove(this.followScreen, this);
    super.onDeinitialize();
  }

  private onScreenChanged() {
    this.isOutdated = true;
  }
  /** By the end of the frame all nodes have taken their places on the new screen. */
  private followScreen() {
    if (!this.isOutdated) return;
    this.isOutdated = false;
    for (const piece of [...this.children]) piece.dispose();
    this.cover();
  }
  private cover() {
    const holes = this.highlighted.filter((node) => !node.isDisposed).map((node) => boundsIn(this.canvas, node));
    for (const piece of holes.reduce(
      (pieces, hole) => pieces.flatMap((one) => without(one, hole)),
      [WidgetNode.EVERYWHERE],
    )) {
      const widget = new FadeWidgetNode(this.game, fade);
      widget.boundingRect = piece;
      this.addChild(widget);
    }
  }
}

function boundsIn(parent: ContainerNode, node: AbstractNode): RectangleF {
  if (node.boundingRect.isEmpty) node.calculateBounds();
  const { x, y, right, bottom } = node.boundingRect;
  const [from, to] = [new Vector2D(x, y), new Vector2D(right, bottom)].map((corner) =>
    parent.calculateWorldToLocal(node.calculateLocalToWorld(corner)),
  ) as [Vector2D, Vector2D];
  // Rectangles of nodes count in whole pixels: a part of one would leave a bright line between the pieces.
  const [left, top] = [Math.floor(from.x - margin), Math.floor(from.y - margin)];
  return new RectangleF(left, top, Math.ceil(to.x + margin) - left, Math.ceil(to.y + margin) - top);
}

/** Returns the parts of a rectangle that lie above, below, left and right of a hole. */
function without(whole: Readonly<RectangleF>, hole: RectangleF): Readonly<RectangleF>[] {
  const cut = RectangleF.intersect(whole, hole);
  if (cut.isEmpty) return [whole];
  return [
    new RectangleF(whole.x, whole.y, whole.width, cut.y - whole.y),
    new RectangleF(whole.x, cut.bottom, whole.width, whole.bottom - cut.bottom),
    new RectangleF(whole.x, cut.y, cut.x - whole.x, cut.height),
    new RectangleF(cut.right, cut.y, whole.right - cut.right, cut.height),
  ].filter((piece) => !piece.isEmpty);
}
