import { Popup } from '#app/ui/popups/Popup';
import { NodeShowingProcessorsBuilder } from '#app/ui/showing/NodeShowingProcessorsBuilder';
import { inject } from '#core/di/inject';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { CountingTextAction } from '#engine/scene/actions/CountingTextAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { TimedIntervalAction } from '#engine/scene/actions/repeatActions';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { PlaySoundAction } from '#engine/scene/actions/soundActions';
import { lockForPopup } from '../../../core/messages/lockForPopup';
import { ISlotUiControlFactory } from '../../../screen/controls/ISlotUiControlFactory';
import { ExtraWinAmount } from '../ExtraWinAmount';
import type { ExtraWinPopup, ExtraWinPopupClass } from './extraWinPopups';

/** How long the whole amount stays when nobody presses. */
const restDuration = 2500;
const backdropDarkness = 0.72;
const coinsSoundInterval = 180;

/** Counts the win up and closes by itself, so that free and auto spins go on. A press closes it at any moment. */
export class ExtraWinPopupViewController extends Popup<ExtraWinPopup> {
  private readonly win = inject(ExtraWinAmount);

  constructor(protected readonly viewClass: ExtraWinPopupClass) {
    super({ view: viewClass });
  }

  protected override async onInitializeAsync() {
    this.view.nodes.amount.text = '0';
    this.view.collectClicked.add(this.view.dismiss, this.view);
    this.view.onOpened.add(this.celebrateAsync, this, 'Could not show the win');
  }

  protected override createShowingProcessors() {
    return NodeShowingProcessorsBuilder.empty(this.view.framePulse).withFade(backdropDarkness).withHideScale().get();
  }

  protected override async onStartAsync() {
    using _ = lockForPopup(this.events);
    return await super.onStartAsync();
  }

  private async celebrateAsync() {
    const { nodes, countDuration, framePulse } = this.view;
    const clink = new SequenceInterval([
      new PlaySoundAction(nodes.coinsSound.extractSound()),
      new DelayAction(coinsSoundInterval),
    ]);
    const show = new SequenceInterval([
      new PlaySoundAction(nodes.fanfare.extractSound()),
      new ParallelInterval([
        new CountingTextAction(nodes.amount, 0, this.win.amount, countDuration),
        new TimedIntervalAction(clink, countDuration),
      ]),
      new DelayAction(restDuration),
    ]);
    await ActionExtensions.startActionAsync(framePulse, show, this.stopToken);
    this.view.dismiss();
  }
}

/** Serves a view whose scene stands in the machine's own folder. */
export class CustomExtraWinPopupViewController extends ExtraWinPopupViewController {
  private readonly slotControls = inject(ISlotUiControlFactory);

  protected override createUiControlAsync() {
    return this.slotControls.createAndInitializeAsync(this.viewClass, { token: this.disposeToken });
  }
}
