import { ViewController, type ViewSettings } from '#app/ui/controllers/ViewController';
import { withSettings } from '#app/ui/controllers/withSettings';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { SECOND } from '#core/dates';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { plainCarouselItem } from './CarouselItem.scene';
import type { IAutoSwipeManager, ICarouselCanvas, ICarouselItemController } from './carouselUnits';

export enum CarouselButtonState {
  Loading,
  Timer,
  Collect,
}

/** An item gives it its own looks: `class TtbCarouselUiControl extends ui(CarouselItemUiControl, ttbCarouselItem)`. */
export class CarouselItemUiControl extends ui(SceneUiControlBase, plainCarouselItem, { clicked: 'collectBtn' }) {
  buttonState = CarouselButtonState.Loading;

  changeState(state: CarouselButtonState) {
    this.buttonState = state;
    this.nodes.buttonStates.postStateMachineEvent(CarouselButtonState[state] as keyof typeof CarouselButtonState);
  }

  updateTimer(remaining: number) {
    const second = Math.ceil(remaining / SECOND);
    const { hours, minutes, seconds } = timeTexts(second * SECOND, {});
    this.nodes.timerText.text = `${hours}:${minutes}:${seconds}`;
  }
}
export type { CarouselItemUiControl as ICarouselItemUiControl };

/** One item of the bottom panel's carousel. Extend it through `carouselItem({ view })`. */
export abstract class CarouselItemControllerBase<V extends CarouselItemUiControl>
  extends ViewController<V>
  implements ICarouselItemController
{
  protected carouselCanvas!: ICarouselCanvas;
  protected autoSwipeManager!: IAutoSwipeManager;
  protected readonly countdown = this.owns(new CountdownWrapper());
  private readonly press = this.owns(new LockWithCancellation());

  get isCollectable() {
    return this.view.buttonState === CarouselButtonState.Collect;
  }

  attach(carouselCanvas: ICarouselCanvas, autoSwipeManager: IAutoSwipeManager) {
    this.carouselCanvas = carouselCanvas;
    this.autoSwipeManager = autoSwipeManager;
  }

  /** Reads what the item shows. The view exists by then. */
  protected abstract initializeStartDataAsync(): Promise<void>;
  /** A second press is dropped while the first is served. */
  protected abstract handleButtonClickInternalAsync(): Promise<void>;

  /** Counts down to the moment and then shows the button. Without a moment to come, the button shows at once. */
  protected showTimerUntil(endDate: Date | undefined) {
    this.countdown.dispose();
    if (!endDate || endDate.getTime() <= Date.now()) return this.showCollectButton();
    this.countdown.initialize(
      (left) => this.view.updateTimer(left),
      endDate,
      () => this.showCollectButton(),
    );
    this.view.changeState(CarouselButtonState.Timer);
  }

  protected showCollectButton() {
    this.view.changeState(CarouselButtonState.Collect);
  }

  protected async handleButtonClickAsync() {
    using _ = this.press.firstOnly();
    await this.handleButtonClickInternalAsync();
  }

  protected override async onInitializeAsync() {
    this.view.clicked.add(this.handleButtonClickAsync, this, 'Could not collect the bonus');
    await this.initializeStartDataAsync();
  }
}

export const carouselItem = <V extends CarouselItemUiControl>(settings: ViewSettings<V>) =>
  withSettings(CarouselItemControllerBase<V>, settings);
