import { ViewController } from '#app/ui/controllers/ViewController';
import { whenAll } from '#core/tasks/tasks';
import type { CashbackWheelSpinResult } from '../../../common/cashback/zazoRecords';
import { TwoRingWheelUiControl } from '../../../common/progress/wheel/TwoRingWheelUiControl';
import { ZazoWheelStopAngles } from '../../../common/progress/wheel/ZazoWheel';
import type { ZazoState } from '../ZazoState';
import { ZazoWheelWedgeUiControl } from './zazoPopupControls';

const idleSpeed = 0.05;

/** The outer ring carries the wins, the inner one the multipliers. */
export class ZazoWheelController extends ViewController<TwoRingWheelUiControl> {
  private wedges: readonly ZazoWheelWedgeUiControl[] = [];

  constructor(private readonly zazoState: ZazoState) {
    super({ view: TwoRingWheelUiControl });
  }

  protected override async onInitializeAsync() {
    const { view, disposeToken: token } = this;
    const { wheel, multipliers, spinResult } = this.zazoState;
    const places = Array.from({ length: view.wheel.sectorsCount }, (_none, index) => index);
    this.wedges = await whenAll(
      places.map(() => this.controls.createAndInitializeAsync(ZazoWheelWedgeUiControl, { token })),
    );
    for (const [index, wedge] of this.wedges.entries()) {
      wedge.setAmount(wheel[index]?.amount);
      view.setOuterIcon(index, wedge);
      view.setInnerText(index, multipliers.length ? `x${multipliers[index % multipliers.length]}` : '');
    }
    if (!spinResult) return view.wheel.start(idleSpeed);
    const angles = this.getStopAngles(spinResult);
    view.wheel.outerWheelAngle = angles.outerWheelStopAngle;
    view.wheel.innerWheelAngle = angles.innerWheelStopAngle;
    this.highlight(spinResult);
  }
  startSpinning() {
    this.view.wheel.start();
  }
  startIdleRotation() {
    this.view.wheel.start(idleSpeed);
  }
  async stopSpinningAsync(result: CashbackWheelSpinResult) {
    await this.view.wheel.stopAtAsync(this.getStopAngles(result), this.stopToken);
    this.highlight(result);
  }

  private getStopAngles({ winAmount, multiplier }: CashbackWheelSpinResult) {
    const { multipliers } = this.zazoState;
    const inner = Math.max(0, multipliers.indexOf(multiplier));
    return new ZazoWheelStopAngles(Math.max(0, this.indexOf(winAmount)), inner, 360 / this.view.wheel.sectorsCount);
  }
  private highlight({ winAmount }: CashbackWheelSpinResult) {
    this.wedges[this.indexOf(winAmount)]?.wedge_Won();
  }
  private indexOf(winAmount: number) {
    return this.zazoState.wheel.findIndex(({ amount }) => amount === winAmount);
  }
}
