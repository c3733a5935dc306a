import { run, runAndForget } from '#core/tasks/tasks';

export class TooltipPaymentPageController {
  /** A page sets what follows a click on one of its tooltips. */
  toolTipClickedActionList: (() => unknown)[] = [];

  onTooltipClicked() {
    for (const action of [...this.toolTipClickedActionList]) {
      runAndForget(run(action), this, 'The action of a tooltip failed');
    }
  }
}
export { TooltipPaymentPageController as ITooltipPaymentPageController };
