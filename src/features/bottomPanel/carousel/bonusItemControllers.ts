import { PurchaseRestoredEvent } from '#app/topPanel/topPanelEvents';
import type { ViewSettings } from '#app/ui/controllers/ViewController';
import { withSettings } from '#app/ui/controllers/withSettings';
import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { Service } from '#core/di/service';
import {
  IAlwaysWinMachine,
  IBoostWheel,
  type ICarouselBonus,
  IDailyBonusManager,
  ITtbCarouselBonus,
} from '../../common/bottomPanel/carouselBonuses';
import { CarouselItemControllerBase, CarouselItemUiControl } from '../../common/bottomPanel/CarouselItemControllerBase';
import { awmItem, boostWheelItem, dailyBonusItem, ttbItem } from './CarouselBonuses.scene';

export class DailyBonusCarouselUiControl extends ui(CarouselItemUiControl, dailyBonusItem) {}
export class TtbCarouselUiControl extends ui(CarouselItemUiControl, ttbItem) {}
export class AwmCarouselUiControl extends ui(CarouselItemUiControl, awmItem) {}
export class BoostWheelCarouselUiControl extends ui(CarouselItemUiControl, boostWheelItem) {}

interface BonusItemSettings extends ViewSettings<CarouselItemUiControl> {
  readonly bonus: Service<ICarouselBonus>;
}

/** Counts down to the next bonus of another feature, and opens it. */
abstract class BonusItemController extends CarouselItemControllerBase<CarouselItemUiControl> {
  /** It may have brought another turn. */
  override readonly handle = handles(this, on(PurchaseRestoredEvent, this.initializeStartDataAsync));
  private readonly bonus: ICarouselBonus;

  constructor({ bonus, ...settings }: BonusItemSettings) {
    super(settings);
    this.bonus = inject(bonus);
  }

  protected async initializeStartDataAsync() {
    this.showTimerUntil(await this.bonus.getReadyAtAsync(this.disposeToken));
  }

  protected async handleButtonClickInternalAsync() {
    const play = () => this.bonus.openAsync(this.stopToken);
    await this.autoSwipeManager.disableAutoSwipeForAction(play, this.stopToken);
    await this.initializeStartDataAsync();
  }
}
const bonusItem = (settings: BonusItemSettings) => withSettings(BonusItemController, settings);

export class DailyBonusCarouselItemController extends bonusItem({
  view: DailyBonusCarouselUiControl,
  bonus: IDailyBonusManager,
}) {}
export class TtbCarouselItemController extends bonusItem({ view: TtbCarouselUiControl, bonus: ITtbCarouselBonus }) {}
export class AwmCarouselItemController extends bonusItem({ view: AwmCarouselUiControl, bonus: IAlwaysWinMachine }) {}
export class BoostWheelCarouselItemController extends bonusItem({
  view: BoostWheelCarouselUiControl,
  bonus: IBoostWheel,
}) {}
