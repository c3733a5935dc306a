import { ViewController } from '#app/ui/controllers/ViewController';
import { Signal } from '#core/signals/Signal';
import type { CashbackWheelSpinResult, ZazoWheelParams } from '../../../common/cashback/zazoRecords';
import { ZazoWheelStopAngles } from '../../../common/progress/wheel/ZazoWheel';
import { ZazoState } from '../ZazoState';
import { ZazoWheelUiControl } from './ZazoWheelUiControl';

const idleSpeed = 0.05;
const multiplierPause = 90;

/** Fills the wheel with what the player has won, and turns it. */
export class ZazoWheelController extends ViewController<ZazoWheelUiControl> {
  readonly wheelStopping = new Signal();
  private readonly zazoState: ZazoState;

  constructor(private readonly popupParams: ZazoWheelParams<ZazoState>) {
    super({ view: ZazoWheelUiControl });
    this.zazoState = popupParams.zazoState ?? new ZazoState();
  }

  protected override async onInitializeAsync() {
    const { view, disposeToken: token } = this;
    const { wheel, multipliers, spinResult } = this.zazoState;
    view.wheelStopping.add(() => this.wheelStopping.emit(), this);
    view.setWins(wheel);
    const pause = this.popupParams.playMultipliersAddedOnWheelAnimation ? multiplierPause : 0;
    const adding = view.showMultipliersAsync(multipliers, pause, token);
    this.runAndForget(adding, 'Could not show the multipliers');
    if (spinResult) view.standOnWedge(this.indexOf(spinResult), this.getStopAngles(spinResult));
    else this.startIdleRotation();
  }

  startSpinning() {
    this.view.wheel.start();
  }

  startIdleRotation() {
    this.view.wheel.start(idleSpeed);
  }

  stopSpinningAsync(result: CashbackWheelSpinResult) {
    return this.view.stopSpinningOnWedge(this.indexOf(result), this.getStopAngles(result), this.stopToken);
  }

  private getStopAngles(result: CashbackWheelSpinResult) {
    const outer = Math.max(0, this.indexOf(result));
    const inner = Math.max(0, this.zazoState.multipliers.indexOf(result.multiplier));
    return new ZazoWheelStopAngles(outer, inner, 360 / this.view.wheel.sectorsCount);
  }

  private indexOf({ winAmount }: CashbackWheelSpinResult) {
    return this.zazoState.wheel.findIndex(({ amount }) => amount === winAmount);
  }
}
