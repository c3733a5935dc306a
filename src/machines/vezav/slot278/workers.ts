import { ClearingWinLinesWorker } from '../../framework/components/workers/actionWorkers';
import { ProgressUpdateWorker } from '../../framework/components/workers/forwardingWorkers';
import { WinLineActionType } from '../../framework/wins/presentation/WinLineActionFactory';

export class Slot278FreeSpinWinLinesWorker extends ClearingWinLinesWorker {
  constructor() {
    super(WinLineActionType.FreeSpin);
  }
}

export class Slot278ProgressUpdateWorker extends ProgressUpdateWorker {}
