import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IconIndex, IconMove } from '../../reels/data/cells';
import { IIconMovementController } from './IIconMovementController';

/** Plays its part of one step of a sequence, such as a cascade. */
export interface IIterationProcessor<T = FallenIconsIteration> {
  processAsync(iteration: T, token: CancellationToken): Promise<void>;
}
export const IIterationProcessor = service<IIterationProcessor>('IIterationProcessor');

export class FallenIcons {
  constructor(
    readonly movedIcons: readonly IconMove[] = [],
    readonly removedIcons: readonly IconIndex[] = [],
  ) {}

  get hasMovedIcons() {
    return this.movedIcons.length > 0;
  }

  get hasRemovedIcons() {
    return this.removedIcons.length > 0;
  }
}

/** The prizes of a step are of a kind that its machine knows. */
export class FallenIconsIteration<Prizes = unknown> {
  constructor(
    public fallenIcons: FallenIcons,
    public lockItLink: Prizes,
    public winMultiplier = 0,
  ) {}
}

export class CompositeIterationProcessor<T = FallenIconsIteration> implements IIterationProcessor<T> {
  constructor(private readonly innerProcessors: readonly IIterationProcessor<T>[] = []) {}

  async processAsync(iteration: T, token: CancellationToken) {
    for (const processor of this.innerProcessors) {
      token.throwIfCancellationRequested();
      await processor.processAsync(iteration, token);
    }
  }
}

/** Hands the multiplier of a step to the icons that fall away in it. */
export class RemovedIconsWinMultiplierProcessor implements IIterationProcessor {
  private readonly movementController = inject(IIconMovementController);

  async processAsync({ fallenIcons, winMultiplier }: FallenIconsIteration, token: CancellationToken) {
    token.throwIfCancellationRequested();
    for (const { asPoint } of fallenIcons.removedIcons) {
      const icon = this.movementController.getIcon(asPoint);
      if (icon) icon.winMultiplier = winMultiplier;
    }
  }
}
