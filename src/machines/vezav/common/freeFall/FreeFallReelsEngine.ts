import { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { Entity } from '#engine/scene/entities/Entity';
import type { ReelIcons } from '../../../framework/core/answers/iconMatrices';
import type { IconIndex } from '../../../framework/reels/data/cells';
import { EntityExtensions } from '../../../framework/reels/engine/EntityComponents';
import { ReelEngine } from '../../../framework/reels/engine/ReelEngine';
import { AfterAccelerationSystem } from '../../../framework/reels/engine/systems/placementSystems';
import { NO_ICON } from '../../../framework/reels/enumerators/IIconEnumerator';

/** Leaves cells where they are while icons fall, since some of these come from far above the window. */
class PausableAfterAccelerationSystem extends AfterAccelerationSystem {
  isPaused = false;

  override update() {
    if (!this.isPaused) super.update();
  }
}

/** Has no strips: the icons drop out of the window, and those of the answer fall in. */
export class FreeFallReelsEngine extends ReelEngine {
  /** What bursting icons play. Without it they just vanish. */
  burstAnimation = '';
  private rounding!: PausableAfterAccelerationSystem;

  /** In pixels, how much lower than usual cells come round. */
  protected get roundingOffset() {
    return 0;
  }

  /** Where there are no icons of an earlier visit, those of the strips fill the window. */
  override showInitialIcons() {
    const { iconEnumerator } = this;
    const { randomIcon } = iconEnumerator;
    iconEnumerator.randomIcon = undefined;
    super.showInitialIcons();
    iconEnumerator.randomIcon = randomIcon;
  }

  /** The cells are empty afterwards. */
  createBurstAction(icons: readonly IconIndex[]) {
    const { drawableIndex } = this.entityComponents;
    const cells = () => icons.flatMap(({ reel, line }) => this.getStopedEntity(reel, line) ?? []);
    const duration = Math.max(
      0,
      ...icons.map((icon) => this.getAnimationDuration(icon.drawableIndex, this.burstAnimation)),
    );
    return new SequenceInterval([
      new FuncIntervalAction(() => cells().forEach((cell) => this.startAnimation(cell, this.burstAnimation)), false),
      new DelayAction(duration),
      new FuncIntervalAction(() => cells().forEach((cell) => EntityExtensions.set(cell, drawableIndex, NO_ICON))),
    ]);
  }

  /** The icons above the burst ones fall down, and new ones follow, until the reels show these icons. */
  createFallAction(burst: readonly IconIndex[], reels: ReelIcons) {
    return new FallAction(this, burst, reels, (isFalling) => (this.rounding.isPaused = isFalling));
  }

  protected override createAfterAccelerationSystem() {
    const { entitiesEngine, entityComponents, internalConfig, roundingOffset } = this;
    this.rounding = new PausableAfterAccelerationSystem(
      entitiesEngine,
      entityComponents,
      internalConfig,
      roundingOffset,
    );
    return this.rounding;
  }

  protected override initializeIconEnumerator() {
    super.initializeIconEnumerator();
    this.iconEnumerator.randomIcon = () => NO_ICON;
  }
}

/** Moves the point at which cells come round up by half a cell, for reels that stand half a cell lower. */
export class HalfSymbolShiftReelEngine extends FreeFallReelsEngine {
  protected override get roundingOffset() {
    return -this.internalConfig.symbolSize.y / 2;
  }
}

const fallOfOneCell = 230;
const reelDelay = 45;
const bounceTime = 160;
const bounceHeight = 0.07;

interface Fall {
  readonly cell: Entity;
  readonly rest: number;
  readonly distance: number;
  readonly delay: number;
  /** The time from its start to its landing. */
  readonly duration: number;
}

class FallAction extends AbstractIntervalAction {
  private falls: Fall[] = [];

  constructor(
    private readonly engine: FreeFallReelsEngine,
    private readonly burst: readonly IconIndex[],
    private readonly reels: ReelIcons,
    private readonly setFalling: (isFalling: boolean) => void,
  ) {
    super();
  }

  override begin() {
    const { engine, reels } = this;
    engine.setIcons(reels);
    this.falls = reels.flatMap((icons, reel) =>
      fallsOf(
        icons.length,
        this.burst.filter((icon) => icon.reel === reel).map(({ line }) => line),
      ).flatMap((lines, line) => this.createFall(reel, line, lines)),
    );
    this.durationInMilliseconds = Math.max(0, ...this.falls.map((fall) => fall.delay + fall.duration + bounceTime));
    this.setFalling(true);
    super.begin();
    this.place(0);
  }

  protected override update(dt: number) {
    this.place(this.elapsed);
    return super.update(dt);
  }

  protected override onEnd() {
    this.place(Infinity);
    this.setFalling(false);
  }

  private createFall(reel: number, line: number, lines: number): Fall[] {
    const cell = lines ? this.engine.getStopedEntity(reel, line) : undefined;
    if (!cell) return [];
    const height = this.engine.internalConfig.symbolSize.y;
    const duration = fallOfOneCell * Math.sqrt(lines);
    return [{ cell, rest: line * height, distance: lines * height, delay: reel * reelDelay, duration }];
  }

  private place(elapsed: number) {
    const { position } = this.engine.entityComponents;
    for (let index = 0; index < this.falls.length; index++) {
      const fall = this.falls[index]!;
      const time = Math.max(0, elapsed - fall.delay);
      const progress = Math.min(1, time / fall.duration);
      const bounce = Math.min(1, Math.max(0, time - fall.duration) / bounceTime);
      const hop = bounceHeight * Math.sin(Math.PI * bounce) * this.engine.internalConfig.symbolSize.y;
      EntityExtensions.get(fall.cell, position)!.y = fall.rest - fall.distance * (1 - progress * progress) - hop;
    }
  }
}

/** For each line from the top, by how many lines the icon has fallen that stands there in the end. */
function fallsOf(lineCount: number, burstLines: readonly number[]): number[] {
  const lines = Array.from({ length: lineCount }, (_, line) => line);
  const kept = lines.filter((line) => !burstLines.includes(line));
  const fresh = lineCount - kept.length;
  return lines.map((line) => (line < fresh ? fresh : line - kept[line - fresh]!));
}
