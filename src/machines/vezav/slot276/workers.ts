import { WinLinesWorker } from '../../framework/components/workers/actionWorkers';
import { WinLineActionType } from '../../framework/wins/presentation/WinLineActionFactory';

export class Slot276WinLineFreeSpinsWorker extends WinLinesWorker {
  constructor() {
    super(WinLineActionType.FreeSpin);
  }
}
