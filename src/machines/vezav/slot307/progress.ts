import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { runAndForget } from '#core/tasks/tasks';
import { ProgressBarNode } from '#engine/nodes/controls/ProgressBarNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { coalIcon, Slot307ProgressConfig } from './Slot307Config';

export class Slot307ProgressData {
  constructor(
    readonly currentProgress = 0,
    readonly progressiveSize = 0,
  ) {}
}

export class Slot307ProgressDataProvider {
  private readonly progressConfig = inject(Slot307ProgressConfig);
  private readonly responseProvider = inject(kit.IResponseProvider);

  getState() {
    return kit.SpinResponseTools.tryGetProgressiveState(this.responseProvider.current, this.progressConfig.progressId);
  }

  getData() {
    const state = this.getState();
    return new Slot307ProgressData(state?.currentProgress, state?.progressiveSize);
  }
}

export interface IProgressIndicatorController {
  setProgress(data: Slot307ProgressData): void;
}
export const IProgressIndicatorController = service<IProgressIndicatorController>('IProgressIndicatorController');

/** The boiler, to which the coal of a spin flies. Nobody waits for it. */
export class Slot307ProgressIndicatorController extends kit.ProgressMeterView implements IProgressIndicatorController {
  private readonly config = inject(Slot307ProgressConfig);
  private readonly responses = inject(kit.IResponseProvider);
  private shown: Slot307ProgressData | undefined;

  setProgress(data: Slot307ProgressData) {
    const { shown } = this;
    this.shown = data;
    if (!shown) this.initialize();
    if (shown && data.currentProgress > shown.currentProgress) {
      runAndForget(this.fillAsync(shown.currentProgress, data), this, 'Could not fill the boiler');
    } else {
      this.resetProgress(data.currentProgress, data.progressiveSize);
    }
  }

  private async fillAsync(from: number, { currentProgress, progressiveSize }: Slot307ProgressData) {
    const { framePulse } = this.environment.game;
    const { token } = this.environment.cancellationTokenSource;
    const bar = kit.requiredNode(this.panel, ProgressBarNode, 'progress_bar');
    const { smoothUpdate } = kit.MinigameProgressiveTools;
    const { smoothAnimDuration } = this.config;
    const filling = new SequenceInterval([
      new ParallelInterval(this.getFlights()),
      smoothUpdate(bar, 0, progressiveSize, from, currentProgress, smoothAnimDuration),
    ]);
    kit.requiredNode(this.panel, TextRendererNode, 'progress_txt').text = `${currentProgress} / ${progressiveSize}`;
    await ActionExtensions.startActionAsync(framePulse, filling, token);
    if (currentProgress >= progressiveSize) await this.panel.postStateMachineEventAsync('full', token);
  }

  private getFlights() {
    const { viewReels } = this.responses.current;
    const coal = viewReels.flatMap((icons, reel) => icons.map((icon, line) => new kit.IconIndex(reel, line, icon)));
    return coal
      .filter(({ drawableIndex }) => drawableIndex === coalIcon)
      .slice(0, this.flyObjects.length)
      .map((icon, index) => this.getFlyBallAction(icon, this.flyObjects[index]!));
  }
}

export class Slot307ProgressWorker implements kit.IWorker {
  private readonly progressDataProvider = inject(Slot307ProgressDataProvider);
  private readonly progressController = inject(IProgressIndicatorController);

  async doWorkAsync() {
    this.progressController.setProgress(this.progressDataProvider.getData());
  }
}

/** Free spins of the full boiler are won by its coal, and not by a scatter that lies beside it. */
export class Slot307ScatterComponent extends kit.ScatterComponent {
  private readonly progress = inject(Slot307ProgressDataProvider);

  protected override createScatterLines(win: kit.EngineWin, sounds: kit.IReelsSoundModel) {
    const isFull = kit.ProgressiveStateExtensions.isFilled(this.progress.getState());
    return super.createScatterLines(isFull ? { ...win, scatterIcons: [coalIcon] } : win, sounds);
  }
}

/** Shows what the boiler held at the last visit. */
export class Slot307ProgressComponent extends kit.SlotComponentBase {
  private readonly worker = inject(Slot307ProgressWorker);

  override initializeAsync() {
    return this.worker.doWorkAsync();
  }
}
