import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { SECOND, twoDigits } from '#core/dates';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { spotTheDiffTimeBar } from '../SpotTheDiff.scene';

const hurriesAt = 15 * SECOND;

class SpotTheDiffTimeBarUiControl extends ui(SceneUiControlBase, spotTheDiffTimeBar) {}

/** The time of a stage. A wrong tap takes some of it. */
export class SpotTheDiffProgressBarController extends ViewController<SpotTheDiffTimeBarUiControl> {
  readonly hurryUpAnimationTrigger = new Signal();
  readonly timeOver = new Signal();
  private readonly countdown = this.owns(new CountdownWrapper(1));
  private maximum = 1;
  private penalty = 0;
  private hurries = false;

  constructor() {
    super({ view: SpotTheDiffTimeBarUiControl });
  }

  get timeLeft() {
    return this.countdown.timeLeft;
  }

  setMaxValue(duration: number) {
    this.maximum = Math.max(1, duration);
    this.show(duration);
  }

  setPenaltyValue(penalty: number) {
    this.penalty = penalty;
    this.view.nodes.lost.text = `-${Math.round(penalty / SECOND)} s`;
  }

  runTime(duration = this.maximum) {
    this.countdown.initialize(
      (left) => this.show(left),
      duration,
      () => {
        this.show(0);
        this.timeOver.emit();
      },
    );
  }

  stopTime() {
    this.countdown.dispose();
  }

  async showPenaltyAnimationAsync(token: CancellationToken) {
    if (this.timeLeft > 0) this.runTime(Math.max(1, this.timeLeft - this.penalty));
    await this.view.penalty_Show_Async(token);
  }

  hideAsync(token: CancellationToken) {
    return this.view.barStates_Hide_Async(token);
  }

  private show(left: number) {
    const { bar, timeText } = this.view.nodes;
    bar.numeric.setValues(0, left / this.maximum, 1);
    const seconds = Math.ceil(left / SECOND);
    timeText.text = `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
    if (this.hurries || left > hurriesAt) return;
    this.hurries = true;
    this.view.barStates_HurryUp();
    this.hurryUpAnimationTrigger.emit();
  }
}
