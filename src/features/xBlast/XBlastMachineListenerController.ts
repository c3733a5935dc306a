import { MachineControllerListener } from '#app/lobby/MachineControllerListener';
import type { Controller } from '#core/controllers/Controller';
import { XBlastCloseGameEvent } from '../common/barGames/barMessages';

/** Tells a machine's controller that the board has closed. */
export class XBlastMachineListenerController extends MachineControllerListener {
  constructor(machineController: Controller) {
    super(XBlastCloseGameEvent, machineController);
  }
}
