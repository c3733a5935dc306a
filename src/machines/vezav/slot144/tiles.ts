import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { PlaySoundAction } from '#engine/scene/actions/soundActions';
import * as kit from '../../kit';
import { tileCount } from './Slot144.scene';

/** A tile of the floor below the reels. */
export class Slot144Tile {
  /** The upper tiles break first. */
  readonly priority: number;
  isBroken = false;
  private readonly cell: IPoint;

  constructor(
    readonly position: number,
    private readonly node: ControlNode,
    private readonly reelConfig: kit.IReelsConfig,
    private readonly breakSound: SoundPlayer | undefined,
  ) {
    const { reelCount, lineCount } = reelConfig;
    this.cell = { x: position % reelCount, y: Math.floor(position / reelCount) };
    this.priority = lineCount - this.cell.y;
  }

  /** It is measured in the coordinates of the icons' holder. */
  get middlePoint(): IPoint {
    const { x, y } = this.reelConfig.symbolSize;
    return { x: (this.cell.x + 0.5) * x, y: (this.cell.y + 0.5) * y };
  }

  getBackgroundAction() {
    return this.node.postStateMachineEventAndWait('crack');
  }

  /** Of the tiles that break together, only the first is heard. */
  getBreakAction(place: number) {
    return new SequenceInterval([
      new PlaySoundAction(place ? undefined : this.breakSound),
      this.node.postStateMachineEventAndWait('break'),
      new FuncIntervalAction(() => this.show(true)),
    ]);
  }

  show(isBroken: boolean) {
    this.isBroken = isBroken;
    this.node.postStateMachineEvent(isBroken ? 'broken' : 'whole');
  }
}

export class Slot144Tiles {
  brokenTilesCount = 0;
  private tiles: readonly Slot144Tile[] = [];

  get count() {
    return this.tiles.length;
  }

  initialize(slotScene: ContainerNode, reelConfig: kit.IReelsConfig, breakSound: SoundPlayer | undefined) {
    this.tiles = slotScene
      .findAllByPattern('tile_{0}', ControlNode)
      .map((node, position) => new Slot144Tile(position, node, reelConfig, breakSound));
  }

  restore(brokenPositions: readonly number[]) {
    this.brokenTilesCount = brokenPositions.length;
    for (const tile of this.tiles) tile.show(brokenPositions.includes(tile.position));
  }

  /** Those of these positions that are still whole, in the same order. */
  getWhole(positions: readonly number[]) {
    return positions.flatMap((position) => this.tiles[position] ?? []).filter(({ isBroken }) => !isBroken);
  }
}

/** Counts the broken tiles, and celebrates the last one. */
export class Slot144TilesProgressBar {
  private readonly meter = inject(kit.ProgressMeterView);
  private panel!: ControlNode;
  private levelSound: SoundPlayer | undefined;

  get middle() {
    return this.panel.getWorldCenterPosition();
  }

  initialize(gameScene: ContainerNode, levelSound: SoundPlayer | undefined) {
    this.meter.initialize();
    this.panel = kit.requiredNode(gameScene, ControlNode, 'progress_panel');
    this.levelSound = levelSound;
    this.restore(0);
  }

  restore(brokenTilesCount: number) {
    this.meter.resetProgress(brokenTilesCount, tileCount);
  }

  async winAsync(token: CancellationToken) {
    this.levelSound?.play();
    await this.panel.postStateMachineEventAsync('full', token);
  }
}
