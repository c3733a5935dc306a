import { SafeWinLinesWorker } from '../../framework/components/workers/actionWorkers';
import { ProgressUpdateWorker } from '../../framework/components/workers/forwardingWorkers';
import { WinLineActionType } from '../../framework/wins/presentation/WinLineActionFactory';

export class Slot277FreeSpinWinLinesWorker extends SafeWinLinesWorker {
  constructor() {
    super(WinLineActionType.FreeSpin);
  }
}

export class Slot277ProgressUpdateWorker extends ProgressUpdateWorker {}
