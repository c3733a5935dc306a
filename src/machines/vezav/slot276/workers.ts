import * as kit from '../../kit';

export class Slot276WinLineFreeSpinsWorker extends kit.WinLinesWorker {
  constructor() {
    super(kit.WinLineActionType.FreeSpin);
  }
}
