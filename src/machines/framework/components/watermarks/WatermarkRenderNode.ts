import { inject } from '#core/di/inject';
import { ArgumentNullException } from '#core/errors';
import type { Vector2D } from '#engine/graphics/math/Vector2D';
import type { RenderContext } from '#engine/graphics/RenderContext';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { Game } from '#engine/scene/Game';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { SharedNodeDrawer } from '../../reels/icons/SharedNodeDrawer';
import type { WatermarkAssignSystem } from './WatermarkAssignSystem';
import { IWatermarkStateProvider } from './watermarkData';

/** Draws the watermarks of one reel engine over their icons. */
export class WatermarkRenderNode extends SharedNodeDrawer {
  private source: { readonly engine: IReelEngine; readonly system: WatermarkAssignSystem } | undefined;

  constructor(
    game: Game,
    private readonly stateProvider: IWatermarkStateProvider,
  ) {
    super(game);
  }

  attach(engine: IReelEngine, system: WatermarkAssignSystem) {
    this.source = { engine, system };
  }

  override draw(context: RenderContext) {
    if (!this.source) return;
    const { engine, system } = this.source;
    const { cells } = system;
    for (let index = 0; index < cells.length; index++) {
      const item = system.itemOf(cells[index]!);
      const node = item && this.stateProvider.getWatermarkState(item)?.node;
      if (!node) continue;
      node.transformModel.position = cells[index]!.get<Vector2D>(engine.entityComponents.position.index)!;
      this.drawShared(node, context);
    }
  }
}

export class WatermarkRenderNodeFactory {
  constructor(
    private readonly watermarkStateProvider = inject(IWatermarkStateProvider),
    private readonly game = inject.optional(Game),
  ) {}

  createRenderNode(parent: ContainerNode) {
    if (!this.game) throw new ArgumentNullException('Game can not be null');
    const node = new WatermarkRenderNode(this.game, this.watermarkStateProvider);
    node.initialize();
    parent.addChild(node);
    return node;
  }
}
