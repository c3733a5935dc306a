import { IStageHolder } from '#app/stages/IStageHolder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { IProgressController } from '../../components/progress/IProgressController';
import type { IWorker } from '../../core/states/IWorker';
import { ISlotActionProvider } from '../../wins/spins/ISlotActionProvider';
import { IFastSpinDataProvider } from './IFastSpinDataProvider';

/** Runs the action of its provider, whatever the mode. */
export class SlotActionWorker implements IWorker {
  private readonly framePulse = inject(IFramePulse);
  private readonly slotActionProvider = inject(ISlotActionProvider);

  async doWorkAsync(token: CancellationToken) {
    await ActionExtensions.startActionSafeAsync(this.framePulse, this.slotActionProvider.getAction(), token);
  }
}

export class NonFastSpinActionWorker extends SlotActionWorker {
  private readonly fastSpinDataProvider = inject(IFastSpinDataProvider);

  override async doWorkAsync(token: CancellationToken) {
    if (!this.fastSpinDataProvider.isFastSpinFeatureEnabled) await super.doWorkAsync(token);
  }
}

/** A fast spin does not wait for the progress, which therefore runs under the stage's token. */
export class FastSpinAwareProgressWorker implements IWorker {
  private readonly progressController = inject(IProgressController);
  private readonly spinDataProvider = inject(IFastSpinDataProvider);
  private readonly stageHolder = inject(IStageHolder);

  async doWorkAsync() {
    const updating = this.progressController.updateProgressAsync(this.stageHolder.currentStage.stageCancellationToken);
    if (this.spinDataProvider.isFastSpinFeatureEnabled) runAndForget(updating, this, 'Could not update the progress');
    else await updating;
  }
}
