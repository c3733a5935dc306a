import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { VurevidTimerUiControl } from './vurevidScreenControls';

/** Shows how long the run goes on. Whoever creates it disposes it. */
export class VurevidTimerProvider {
  timerUiControl: VurevidTimerUiControl | undefined;
  private readonly uiControlFactory = inject(IUiControlFactory);
  private readonly countdown = new CountdownWrapper();

  async initializeTimerUiControl(parent: ContainerNode, token: CancellationToken) {
    this.timerUiControl = await this.uiControlFactory.createAndInitializeAsync(VurevidTimerUiControl, {
      parent,
      token,
    });
  }

  countTo(end: Date | undefined) {
    if (end) this.countdown.initialize((left) => this.timerUiControl?.setTimeLeft(left), end);
  }

  dispose() {
    this.countdown.dispose();
    this.timerUiControl?.dispose();
  }
}
export class Vurevid2JointTimerProvider extends VurevidTimerProvider {}
export class Vurevid2RaceTimerProvider extends VurevidTimerProvider {}
