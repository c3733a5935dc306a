import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { GameOrientation } from '#framework/util/GameOrientation';
import { IUiControlFactory } from '../controls/IUiControlFactory';
import { IScreenManager } from '../screen/IScreenManager';
import { UpgradeButton } from './UpgradeButton';

/** How far something has been upgraded. */
export interface IUpgradeButtonState {
  /** The level, counted from 0; -1 before the first. */
  readonly buttonUiState: number;
  readonly onStateUpdated: Signal;
  readonly tooltipContent: { setDisabledState(): void };
}
export interface IUpgradeTooltipController<A> {
  readonly isShown: boolean;
  initializeAsync(tooltipArguments: A): Promise<void>;
  show(): void;
  hide(): void;
  setDisabledState(): void;
}

const tooltipTime = 5000;

/** A button that activates something and then upgrades it level by level. */
export class UpgradeButtonController<A = void> {
  readonly clicked = new Signal();
  isDisposed = false;
  private readonly controls = inject(IUiControlFactory);
  private readonly screen = inject(IScreenManager);
  private button!: UpgradeButton;
  private state: IUpgradeButtonState | undefined;
  private buttonUiState = -1;
  private tooltipTimer: CancellationTokenSource | undefined;

  constructor(
    /** The number of levels that are shown. */
    readonly itemsOnView: number,
    private readonly tooltip?: IUpgradeTooltipController<A>,
  ) {}

  async initializeAsync(holder: ContainerNode, tooltipArguments: A) {
    const { orientation } = this.screen;
    const variant =
      GameOrientation[orientation === GameOrientation.Landscape ? GameOrientation.LandscapeLac : orientation];
    this.button = await this.controls.createAndInitializeAsync(UpgradeButton, { parent: holder }, variant);
    this.button.clicked.add(this.onClicked, this);
    await this.tooltip?.initializeAsync(tooltipArguments);
  }

  async changeButtonStateAsync(state: IUpgradeButtonState) {
    if (this.tooltipTimer) this.restartTooltipTimer();
    this.state?.onStateUpdated.remove(this.showState, this);
    this.state = state;
    state.onStateUpdated.add(this.showState, this);
    this.showState();
  }

  setSpecialDisabledState() {
    this.button.upgradeBtnStates_Disabled();
    this.tooltip?.setDisabledState();
    this.state?.tooltipContent.setDisabledState();
    this.setTextState();
  }

  showTooltip() {
    if (!this.tooltip || this.tooltip.isShown) return;
    this.tooltip.show();
    this.restartTooltipTimer();
  }

  dispose() {
    this.isDisposed = true;
    this.tooltipTimer?.cancel();
    this.state?.onStateUpdated.remove(this.showState, this);
    this.button?.dispose();
  }

  private onClicked() {
    this.showTooltip();
    this.clicked.emit();
  }

  private showState() {
    this.buttonUiState = this.state!.buttonUiState;
    this.setTextState();
    this.button.upgradeBtnStates_Enabled();
  }

  private setTextState() {
    if (this.buttonUiState === -1) this.button.textStates_TextActivate();
    else if (this.buttonUiState === this.itemsOnView - 1) this.button.textStates_TextMaxed();
    else this.button.textStates_TextUpgrade();
  }

  private restartTooltipTimer() {
    this.tooltipTimer?.cancel();
    this.tooltipTimer = new CancellationTokenSource();
    const hideLaterAsync = async ({ token }: CancellationTokenSource) => {
      await GameTimer.wait(tooltipTime, this.button.framePulse, token);
      this.tooltipTimer = undefined;
      this.tooltip?.hide();
    };
    runAndForget(hideLaterAsync(this.tooltipTimer), this, 'Could not hide the tooltip');
  }
}
