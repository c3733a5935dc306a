import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, withCancellation } from '#core/tasks/tasks';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import type { IWorker } from '../../core/states/IWorker';
import { ILinesRenderer } from '../../wins/lines/ILinesRenderer';
import { WinLineActionFactory, WinLineActionType } from '../../wins/presentation/WinLineActionFactory';
import { ISlotActionProvider } from '../../wins/spins/ISlotActionProvider';

/** Plays a new action each time it runs. A cancellation ends the wait at once. */
export abstract class ActionWorkerBase implements IWorker {
  protected readonly framePulse = inject(IFramePulse);

  async doWorkAsync(token: CancellationToken) {
    await withCancellation(ActionExtensions.startActionAsync(this.framePulse, this.getAction(), token), token);
  }

  protected abstract getAction(): AbstractAction;
}

/** Takes a provider, or the name under which it is registered as `ISlotActionProvider`. */
export class ActionProviderWorker extends ActionWorkerBase {
  private readonly provider: ISlotActionProvider;

  constructor(provider: ISlotActionProvider | string) {
    super();
    this.provider = typeof provider === 'string' ? inject(ISlotActionProvider, provider) : provider;
  }

  protected getAction() {
    return this.provider.getAction();
  }
}

export class LineActionWorker extends ActionProviderWorker {}

/** Shows the wins of the current answer as they are shown in one kind of spin. Cut short, it leaves no line drawn. */
export class WinLinesWorker extends ActionWorkerBase {
  private readonly actionFactory = inject(WinLineActionFactory);

  constructor(private readonly actionType: WinLineActionType) {
    super();
  }

  override async doWorkAsync(token: CancellationToken) {
    const action = this.getAction();
    try {
      await ActionExtensions.startActionAsync(this.framePulse, action, token);
    } finally {
      if (action.run) action.end();
    }
  }

  protected getAction() {
    return this.actionFactory.create(this.actionType);
  }
}

/** Ends only with its action, also when it is cancelled. */
export class SafeWinLinesWorker extends WinLinesWorker {
  override async doWorkAsync(token: CancellationToken) {
    await guardAsync(this, 'the win lines failed', () => super.doWorkAsync(token));
  }
}

/** Leaves no line drawn. */
export class ClearingWinLinesWorker extends SafeWinLinesWorker {
  private readonly linesRenderer = inject(ILinesRenderer);

  override async doWorkAsync(token: CancellationToken) {
    await super.doWorkAsync(token);
    this.linesRenderer.drawableLines.length = 0;
  }
}

export class ScatterWinLinesWorker extends ClearingWinLinesWorker {
  constructor() {
    super(WinLineActionType.Scatter);
  }
}
