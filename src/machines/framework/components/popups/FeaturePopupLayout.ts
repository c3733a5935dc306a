import type { IAutoClosablePopup } from '#app/ui/behaviors/behaviorSupports';
import type { ControlClass } from '#app/ui/controls/ui';
import type { PopupLayoutBase } from '#app/ui/popups/PopupLayoutBase';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NodeShowingProcessorsBuilder } from '#app/ui/showing/NodeShowingProcessorsBuilder';
import type { Class } from '#core/di/service';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { CountingTextAction } from '#engine/scene/actions/CountingTextAction';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { DefaultPopupIds } from '../DefaultPopupIds';

export enum PopupClosingStructureType {
  AutoClose,
  ButtonClose,
  AutoCloseWithButton,
}

const countDuration = 1200;
const backdropDarkness = 0.72;

/** The screen behind a feature's popup is darker than behind a window. The popup's words spring in by themselves. */
export const featureShowing = ({ framePulse }: PopupLayoutBase<any>) =>
  NodeShowingProcessorsBuilder.empty(framePulse).withFade(backdropDarkness).withHideScale().get();

/**
 * The base of a machine's feature popups. A subclass names the scene, and the nodes that it lacks are left out. The
 * popup closes by its button or by itself, so that auto spins go on.
 *
 *     export class Slot308EndPopup extends ui(FreeSpinsEndPopupView, winPopup('slot/popups/end.object')) {}
 */
export abstract class UntypedPopupLayout extends PopupV3Layout implements IAutoClosablePopup {
  autoCloseTime = 4000;
  readonly isCloseByTouch: boolean = false;

  private readonly closingButton = this.rootNode.findByIdAs(ButtonNode, 'okBtn');
  private readonly untilDisposed = new CancellationTokenSource();
  protected shownWin = 0;

  constructor(rootNode: ContainerNode) {
    super(rootNode);
    this.closingButton?.clicked.add(() => this.dismiss(), this);
    this.onOpened.add(() => this.celebrateAsync(), this, 'Could not show the popup');
  }

  /** How much of the answer's win it tells, so that no big win tells it again. */
  get toldWin() {
    return 0;
  }

  setClosing(type: PopupClosingStructureType) {
    if (type === PopupClosingStructureType.ButtonClose) this.autoCloseTime = Infinity;
    if (this.closingButton) this.closingButton.visible = type !== PopupClosingStructureType.AutoClose;
  }

  /** The amount counts up when the popup opens. */
  setWin(amount: number) {
    this.shownWin = amount;
    this.setNumber('winTxt', amount);
  }

  showCustomState(state: string) {
    if (this.rootNode instanceof ControlNode) this.rootNode.postStateMachineEvent(state);
  }

  /** Resolves when the state's animation is over. */
  async showStateAsync(state: string, token?: CancellationToken) {
    if (this.rootNode instanceof ControlNode) await this.rootNode.postStateMachineEventAsync(state, token);
  }

  showWinState() {
    this.showCustomState(DefaultPopupIds.WIN);
  }

  showLoseState() {
    this.showCustomState(DefaultPopupIds.LOSE);
  }

  override dispose() {
    this.untilDisposed.cancel();
    super.dispose();
  }

  /** The scene has the unit in the plural. */
  protected setCount(count: number) {
    this.setNumber('countTxt', count);
    const unit = this.rootNode.findByIdAs(TextRendererNode, 'unitTxt');
    if (unit && count === 1) unit.text = unit.text.replace(/s\b/, '');
  }

  protected setNumber(id: string, value: number) {
    const node = this.rootNode.findByIdAs(TextRendererNode, id);
    if (node) node.text = TypeExtensions.toCommaSeparatedString(value);
  }

  private async celebrateAsync() {
    this.rootNode.findById('fanfare')?.extractSound()?.play();
    const node = this.rootNode.findByIdAs(TextRendererNode, 'winTxt');
    if (!node || !this.shownWin) return;
    const counting = new CountingTextAction(node, 0, this.shownWin, countDuration);
    await ActionExtensions.startActionAsync(this.framePulse, counting, this.untilDisposed.token);
  }
}

export type PopupViewClass<V extends PopupLayoutBase<any>> = ControlClass<V> & Class<V>;
