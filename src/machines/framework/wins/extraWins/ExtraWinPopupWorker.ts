import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ExtraWinType } from '../../core/answers/ExtraWinType';
import { SlotComponents } from '../../core/components/SlotComponents';
import type { IWorker } from '../../core/states/IWorker';
import { ExtraWinAmount } from './ExtraWinAmount';
import { IExtraWinController } from './ExtraWinController';
import { ExtraWinHelper } from './ExtraWinHelper';
import { CompositeExtraWinProvider } from './extraWinProviders';
import type { IBigMegaWinLock } from './IBigMegaWinLock';

/** Celebrates the current extra win, if there is one that no other popup has told. */
export class ExtraWinPopupProcessor {
  private readonly provider = inject(CompositeExtraWinProvider);
  private readonly controller = inject(IExtraWinController);
  private readonly components = inject(SlotComponents);
  private readonly win = inject(ExtraWinAmount);

  async processExtraWinAsync(token: CancellationToken) {
    const winType = this.provider.getWinType();
    if (!ExtraWinHelper.isAnyExtraWin(winType)) return;
    try {
      if (!this.isLocked(winType) && !this.win.isTold) await this.controller.processExtraWinAsync(winType, token);
    } finally {
      this.provider.resetWinType();
    }
  }

  private isLocked(winType: ExtraWinType) {
    const locks = this.components.all as readonly Partial<IBigMegaWinLock>[];
    return !ExtraWinHelper.isSuperWin(winType) && locks.some(({ isLockBigMegaWin }) => isLockBigMegaWin);
  }
}

export class ExtraWinPopupWorker implements IWorker {
  private readonly extraWinPopupProcessor = inject(ExtraWinPopupProcessor);

  doWorkAsync(token: CancellationToken) {
    return this.extraWinPopupProcessor.processExtraWinAsync(token);
  }
}
