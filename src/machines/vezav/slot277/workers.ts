import * as kit from '../../kit';

export class Slot277FreeSpinWinLinesWorker extends kit.SafeWinLinesWorker {
  constructor() {
    super(kit.WinLineActionType.FreeSpin);
  }
}

export class Slot277ProgressUpdateWorker extends kit.ProgressUpdateWorker {}
