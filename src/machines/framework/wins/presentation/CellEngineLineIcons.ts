import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import type { Entity } from '#engine/scene/entities/Entity';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { ILineIcons } from '../../reels/icons/ILineIcons';
import { ReelEngineHelper } from '../../reels/modes/multiEngine';

/**
 * For a machine with a reel engine for each cell. The win is drawn on the lines of one engine that spans them all, and
 * its icons play on the engines of their cells:
 *
 *     builder.registerType(CellEngineLineIcons, animEngineIndex).as(ILineIcons);
 */
export class CellEngineLineIcons implements ILineIcons {
  private readonly environment = inject(MachineEnvironment);
  private readonly helper = inject(ReelEngineHelper);

  constructor(readonly engineIndex: number) {}

  startAnimationOnIcon(reel: number, line: number, animation: string): AbstractAction {
    const start = (engine: IReelEngine, cell: Entity) => engine.startAnimation(cell, animation);
    return new FuncIntervalAction(() => this.onCell(reel, line, start), false);
  }

  stopAnimationOnIcon(reel: number, line: number, animation: string) {
    return new FuncIntervalAction(() =>
      this.onCell(reel, line, (engine, cell) => engine.stopAnimation(cell, animation)),
    );
  }

  /** A cell without an icon is passed over. */
  private onCell(reel: number, line: number, act: (engine: IReelEngine, cell: Entity) => void) {
    for (const [index, engine] of this.environment.reelEngines.entries()) {
      const place = index !== this.engineIndex && engine.active && this.helper.toCellOf(index, reel, line);
      const cell = place && engine.getStopedEntity(place.reel, place.line);
      if (cell) return act(engine, cell);
    }
  }
}
