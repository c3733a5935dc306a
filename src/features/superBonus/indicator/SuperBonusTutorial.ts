import { HintTurns } from '#app/stages/slot/HintTurns';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { retained } from '#core/tasks/tasks';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { SuperBonusTutorialType } from '../superBonusModels';
import { SuperBonusTutorialStepDoneEvent, SuperBonusTutorialStepEvent } from './indicatorStates';

/** Explains each state of the small wheel once, as long as the server lists its tutorial. */
export class SuperBonusTutorial {
  private readonly tutorials = inject(ITutorialController);
  private readonly events = inject(IEventAggregator);
  private readonly hints = inject(HintTurns);
  private readonly explaining = new LockWithCancellation();
  private readonly listening = listens(
    this,
    on(SuperBonusTutorialStepEvent, this.explainAsync, 'Could not explain the super bonus'),
  );
  private readonly readListAsync = retained(
    async () => this.tutorials.updateInProgressTask ?? this.tutorials.updateAvailableTutorialsAsync(),
  );

  constructor(private readonly showAsync: (type: SuperBonusTutorialType, token: CancellationToken) => Promise<void>) {}

  dispose() {
    this.listening.dispose();
    this.explaining.dispose();
  }

  private async explainAsync({ type, token }: SuperBonusTutorialStepEvent) {
    if (type === SuperBonusTutorialType.None) return;
    using _ = this.explaining.firstOnly();
    await this.readListAsync();
    const name = SuperBonusTutorialType[type];
    if (!this.tutorials.isTutorialAvailable(name)) return;
    const step = await this.tutorials.nextTutorialStepAsync(name, token);
    if (!step) return;
    {
      using _turn = await this.hints.lockAtRestAsync(token, true);
      await this.showAsync(type, token);
    }
    await this.tutorials.proceedTutorialStepAsync(name, token);
    await this.tutorials.updateAvailableTutorialsAsync();
    this.events.sendMessage(new SuperBonusTutorialStepDoneEvent(step.stepNumber, type));
  }
}
