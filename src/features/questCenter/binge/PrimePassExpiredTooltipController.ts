import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IPrimePassShop } from '../../common/quests/passPayment';
import { IChallenges2DataProviderReader } from '../../common/quests/questServices';
import { QuestCenterExceptionHandler } from '../QuestCenterExceptionHandler';
import { primePassExpiredDim } from './Binge.scene';
import { PrimePassExpiration } from './PrimePassExpiration';

export class PrimePassExpiredDimUiControl extends ui(SceneUiControlBase, primePassExpiredDim, {
  closeDimClickedEvent: 'closeDimBtn',
  fakeActivateClickedEvent: 'activateBtn',
}) {}

/** Tells over the dimmed page, once, that the Prime Pass has ended. */
export class PrimePassExpiredTooltipController extends ViewController<PrimePassExpiredDimUiControl> {
  /** The player wants the next pass. */
  readonly upgradeAsked = new Signal();
  private readonly provider = inject(IChallenges2DataProviderReader);
  private readonly shop = inject(IPrimePassShop);
  private readonly expiration = inject(PrimePassExpiration);

  constructor() {
    super({ view: PrimePassExpiredDimUiControl, errors: QuestCenterExceptionHandler });
  }

  async showIfNeededAsync(token: CancellationToken) {
    if (!this.expiration.isUntold || (await this.provider.isPrimePassActiveAsync())) return;
    const price = await this.shop.getPriceAsync(token);
    token.throwIfCancellationRequested();
    this.expiration.isUntold = false;
    if (price === undefined) this.view.activateStates_Hide();
    else this.view.activateStates_Show();
    this.setShown(true);
  }

  protected override async onInitializeAsync() {
    this.setShown(false);
    this.view.closeDimClickedEvent.add(() => this.setShown(false), this);
    this.view.fakeActivateClickedEvent.add(() => {
      this.setShown(false);
      this.upgradeAsked.emit();
    }, this);
  }

  /** Hidden, it must leave the presses to the page. */
  private setShown(isShown: boolean) {
    this.view.rootNode.visible = isShown;
    if (isShown) this.view.dimStates_Show();
  }
}
