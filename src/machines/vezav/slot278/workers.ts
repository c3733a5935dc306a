import * as kit from '../../kit';

export class Slot278FreeSpinWinLinesWorker extends kit.ClearingWinLinesWorker {
  constructor() {
    super(kit.WinLineActionType.FreeSpin);
  }
}

export class Slot278ProgressUpdateWorker extends kit.ProgressUpdateWorker {}
