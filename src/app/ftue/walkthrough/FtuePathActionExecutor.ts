import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { IFtueEventStream } from '../../analytics/FtueEventStream';
import { OpenMachineEvent } from '../../stages/stageEvents';
import { WalkthroughActionConstants } from '../ftueConstants';
import { FtuePathException } from '../FtueExceptionHandler';

const { CLOSE, OPEN_MACHINE, START_PATH } = WalkthroughActionConstants;

/** Performs what the server asks for at a step of the walkthrough. */
export class FtuePathActionExecutor {
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly ftueEventStream = inject(IFtueEventStream);

  execute(action: string) {
    const [name, value] = action.toLowerCase().split(':');
    if (name === OPEN_MACHINE) this.eventAggregator.sendMessage(new OpenMachineEvent(Number(value)));
    else if (name === START_PATH) this.ftueEventStream.ftuePathStarted(name);
    else if (name && name !== CLOSE) throw new FtuePathException(`Unknown walkthrough action ${action}`);
  }
}
