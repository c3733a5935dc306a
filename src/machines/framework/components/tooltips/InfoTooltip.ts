import { DisposableStore } from '#core/DisposableStore';
import { Signal } from '#core/signals/Signal';
import type { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import type { Game } from '#engine/scene/Game';
import type { TouchArea } from '../../screen/touch/TouchArea';

/** A tooltip over the reels. Its button opens and closes it, and a touch on the reels closes it. */
export class InfoTooltip {
  isOpen = false;
  readonly closed = new Signal();
  private readonly activator: ActionActivator;
  private readonly listening = new DisposableStore();

  constructor(
    protected readonly game: Game,
    protected readonly tooltip: ControlNode,
    button: ButtonNode | undefined,
    touchArea: TouchArea | undefined,
    private readonly showState = 'show',
    private readonly hideState = 'hide',
  ) {
    this.activator = new ActionActivator(game.framePulse);
    if (button) this.listening.add(button.clicked.add(this.toggle, this));
    if (touchArea) this.listening.add(touchArea.reelTouched.add(this.touchPanelOnUp, this));
  }

  showTooltip() {
    this.open();
  }

  open() {
    if (!this.isOpen) this.play(true, this.getTooltipShowAction());
  }

  /** Closes it, as a touch on the reels does. */
  touchPanelOnUp() {
    if (!this.isOpen) return;
    this.play(false, this.getTooltipHideAction());
    this.closed.emit();
  }

  dispose() {
    this.listening.dispose();
    this.activator.dispose();
  }

  protected getTooltipShowAction(): AbstractAction {
    return this.tooltip.postStateMachineEventAndWait(this.showState);
  }

  protected getTooltipHideAction(): AbstractAction {
    return this.tooltip.postStateMachineEventAndWait(this.hideState);
  }

  private toggle() {
    if (this.isOpen) this.touchPanelOnUp();
    else this.showTooltip();
  }

  private play(isOpen: boolean, action: AbstractAction) {
    this.isOpen = isOpen;
    this.activator.end();
    this.activator.action = action;
    this.activator.start();
  }
}

/** Hides itself after a while. */
export class Slot137InfoTooltip extends InfoTooltip {
  private hideTimer: ActionActivator | undefined;

  constructor(
    game: Game,
    tooltip: ControlNode,
    button: ButtonNode | undefined,
    touchArea: TouchArea | undefined,
    private readonly hideTime = 10_000,
  ) {
    super(game, tooltip, button, touchArea);
  }

  override showTooltip() {
    this.open();
    this.dropTimer();
    const wait = new DelayAction(this.hideTime);
    wait.done.add(this.touchPanelOnUp, this);
    this.hideTimer = new ActionActivator(this.game.framePulse, wait);
    this.hideTimer.start();
  }

  override dispose() {
    this.dropTimer();
    super.dispose();
  }

  protected override getTooltipHideAction() {
    this.dropTimer();
    return super.getTooltipHideAction();
  }

  private dropTimer() {
    this.hideTimer?.stop();
    this.hideTimer = undefined;
  }
}
