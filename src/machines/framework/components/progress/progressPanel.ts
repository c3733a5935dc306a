import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { type Class, service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ProgressiveState, SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { SlotEventsUpdateUserBalance } from '../../core/messages/slotMessages';
import { IconIndex } from '../../reels/data/cells';
import { EmptyProgressBonus, IProgressBonus, type ProgressBonusResult } from '../bonus/IProgressBonus';
import { ProgressiveStateExtensions } from './ProgressiveStateExtensions';
import { IProgressPanelView, ProgressMeterView } from './ProgressMeterView';

export interface IProgressIconsController {
  readonly current: number;
  initialize(): void;
  /** Shows the state at once. A full one has been paid already, and shows as empty. */
  restore(state: ProgressiveState | undefined): void;
  updateProgressAsync(response: SpinResponse, state: ProgressiveState, token: CancellationToken): Promise<unknown>;
  /** Gets the answer that has opened the bonus, and its state of the panel. */
  bonusFinished(response: SpinResponse, state?: ProgressiveState): void;
}
export const IProgressIconsController = service<IProgressIconsController>('IProgressIconsController');

/** Lets the progress icons of a spin fly to the view. */
export class ProgressIconsController implements IProgressIconsController {
  current = 0;
  protected readonly view = inject(IProgressPanelView);

  constructor(protected readonly progressIcons: readonly number[]) {}

  initialize() {
    this.view.initialize();
  }

  restore(state: ProgressiveState | undefined) {
    const isFilled = ProgressiveStateExtensions.isFilled(state);
    this.current = isFilled ? 0 : (state?.currentProgress ?? 0);
    this.view.resetProgress(this.current, (isFilled && state?.nextProgressiveSize) || state?.progressiveSize);
  }

  async updateProgressAsync(
    response: SpinResponse,
    state: ProgressiveState,
    token: CancellationToken,
  ): Promise<unknown> {
    const count = state.currentProgress - this.current;
    if (count <= 0) return this.restore(state);
    this.current = state.currentProgress;
    await this.view.incrementProgress(this.current, state.progressiveSize, this.findIcons(response, count), token);
  }

  bonusFinished(_response?: SpinResponse, _state?: ProgressiveState) {
    this.current = 0;
    this.view.resetProgress();
  }

  protected findIcons({ viewReels }: SpinResponse, _count: number): IconIndex[] {
    const cells = viewReels.flatMap((icons, reel) => icons.map((icon, line) => new IconIndex(reel, line, icon)));
    return cells.filter(({ drawableIndex }) => this.progressIcons.includes(drawableIndex));
  }
}

/** Fills a panel from one progressive state, and plays the panel's bonus when the answer names it. */
export class ProgressPanelComponent extends SlotComponentBase {
  protected readonly progressPanel = inject(IProgressIconsController);
  protected readonly progressBonus = inject(IProgressBonus);

  constructor(protected readonly progressiveId = 0) {
    super();
  }

  override initialize() {
    this.progressPanel.initialize();
    this.progressPanel.restore(this.progressiveState);
    this.progressBonus.initializeData(this.startGameResponse);
    // A full panel stays full until the next spin begins.
    this.gameStateMachine.makeRequest.entering.add(this.emptyIfFull, this);
  }

  async run(token: CancellationToken) {
    const state = this.progressiveState;
    if (state) await this.progressPanel.updateProgressAsync(this.currentResponse, state, token);
    if (this.hasPendingBonus) await this.playBonusAsync();
  }

  protected get progressiveState() {
    return ProgressiveStateExtensions.find(this.currentResponse, this.progressiveId);
  }

  protected get hasPendingBonus() {
    const { isScatter, miniGameId } = this.currentResponse;
    return isScatter && this.progressBonus.bonusIds.includes(miniGameId);
  }

  protected async playBonusAsync() {
    try {
      this.progressBonus.load(this.currentResponse);
      this.processBonusResult(await this.progressBonus.run(this.currentResponse));
    } finally {
      this.progressBonus.unloadBonus();
    }
  }

  /** The server has booked the win of the bonus, so its balance brings it. */
  protected processBonusResult(_result: ProgressBonusResult) {
    this.progressPanel.bonusFinished(this.currentResponse, this.progressiveState);
    this.machineEnvironment.eventAggregator.sendMessage(new SlotEventsUpdateUserBalance());
  }

  private emptyIfFull() {
    if (ProgressiveStateExtensions.isFilled(this.progressiveState)) this.progressPanel.restore(this.progressiveState);
  }
}

/** All that `ProgressPanelComponent` needs. A machine registers its own bonus after it. */
export class ProgressPanelModule extends Module {
  constructor(
    private readonly progressIcons: readonly number[],
    private readonly view: Class<IProgressPanelView, []> = ProgressMeterView,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerType(this.view).asSelf().as(IProgressPanelView);
    builder.registerType(EmptyProgressBonus).as(IProgressBonus);
    builder.register(IProgressIconsController, (scope) => scope.create(ProgressIconsController, this.progressIcons));
  }
}
