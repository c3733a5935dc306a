import { UiController } from '#app/ui/controllers/UiController';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { guardAsync } from '#core/tasks/tasks';
import { CashbackCategoryTypes } from '#framework/enums/CashbackCategoryTypes';
import { FeatureType } from '#framework/enums/FeatureType';
import { ISpinEventsAdapter } from '#machines/framework/core/game/SpinEventsAdapter';
import { FreeSpinsEndMessage, FreeSpinsStartMessage } from '#machines/framework/core/messages/freeSpinsMessages';
import type { CashbackStatusDto } from '../../common/cashback/cashbackModels';
import { PurchaseSuccesfulEvent } from '../../common/payments/pages/PurchaseGoods';
import { PetWashMeSettingsModel } from '../art/petArtRecords';
import { IPetDynamicAssetsProvider } from '../art/PetDynamicAssetsProvider';
import { BubbleChatTriggerType } from '../data/petEnums';
import { IPetFeaturesChecker } from '../data/petFeatureCheckers';
import {
  PetShowWashMeToasterTreatsEvent,
  PetToasterShowChangeVaultTimerAppearanceEvent,
  PetWashMeActivatedEvent,
  PetWashMeStartedEvent,
} from '../petMessages';
import { IPetWashMeBubblesAnimationController } from './PetWashMeBubblesAnimationController';
import { IPetWashMeDataProvider } from './PetWashMeDataProvider';

/** Follows the washing of the pet through the spins of one machine. */
export class PetWashMeSlotListener extends UiController {
  readonly handle = handles(
    this,
    on(FreeSpinsStartMessage, this.onFreeSpinsStarted),
    on(FreeSpinsEndMessage, this.onFreeSpinsEnded),
    on(PetWashMeActivatedEvent, this.onWashMeActivatedAsync),
    on(PetWashMeStartedEvent, this.onWashMeActivatedAsync),
    on(PurchaseSuccesfulEvent, this.onPurchaseSuccessful),
  );
  /** The pet sits in its tub: its toaster is due. */
  readonly startShowToaster = new Signal<[status: CashbackStatusDto]>();
  /** Free spins are over, during which it was washed. */
  readonly freeSpinsEnded = new Signal();
  private readonly events = inject(IEventAggregator);
  private readonly featuresChecker = inject(IPetFeaturesChecker);
  private readonly petWashMeDataProvider = inject(IPetWashMeDataProvider);
  private readonly bubbles = inject(IPetWashMeBubblesAnimationController);
  private readonly petDynamicAssetsProvider = this.owns(inject(IPetDynamicAssetsProvider));
  private readonly spinEventsAdapter = inject(ISpinEventsAdapter);
  private settings: PetWashMeSettingsModel | undefined;
  private spinCounter = 0;
  private isInFreeSpins = false;
  /** Its toaster shows. */
  isWashMeActive = false;

  constructor(private readonly gameSubTypeId: number) {
    super();
  }

  protected override async onInitializeAsync() {
    await guardAsync(this, 'Could not read the settings of the bath', async () => {
      const settings = await this.petDynamicAssetsProvider.readWashMeSettingsAsync(this.disposeToken);
      if (settings) {
        this.settings = new PetWashMeSettingsModel(settings.machinesWithoutFreeSpins, settings.washMeBubbleChatSpin);
      }
    });
  }

  protected override onStart() {
    this.owns(this.events.addListener(this));
    this.spinEventsAdapter.onSpinStarted.add(this.onSpinStarted, this);
    this.disposeToken.register(() => this.spinEventsAdapter.onSpinStarted.remove(this.onSpinStarted, this));
    this.runAndForget(this.onWashMeActivatedAsync(), 'Could not ask for the bath of the pet');
  }

  private onSpinStarted() {
    this.spinCounter++;
    const { washMeBubbleChatSpin = 0 } = this.settings ?? {};
    if (!this.isWashMeActive || washMeBubbleChatSpin <= 0 || this.spinCounter % washMeBubbleChatSpin) return;
    this.events.sendMessage(new PetShowWashMeToasterTreatsEvent(0, BubbleChatTriggerType.ToasterWashMeReminder));
    this.events.sendMessage(new PetToasterShowChangeVaultTimerAppearanceEvent(true));
  }

  private onFreeSpinsStarted() {
    if (this.isInFreeSpins) return;
    this.isInFreeSpins = true;
    this.showBubbles();
  }

  private onFreeSpinsEnded() {
    if (this.isInFreeSpins && this.isWashMeActive) this.freeSpinsEnded.emit();
    this.isInFreeSpins = false;
  }

  private async onWashMeActivatedAsync() {
    if (!this.featuresChecker.isEnabled(FeatureType.PetWashMe)) return;
    const status = await this.petWashMeDataProvider.getWashMeStatusAsync(this.disposeToken);
    if (!status?.isActive || this.isDisposed) return;
    this.startShowToaster.emit(status);
    if (this.isInFreeSpins) this.showBubbles();
  }

  private async onPurchaseSuccessful({ paymentInfo: { cashbackSkuData } }: PurchaseSuccesfulEvent) {
    if (cashbackSkuData?.isCategoryEquals(CashbackCategoryTypes.PetWashMe)) await this.onWashMeActivatedAsync();
  }

  private showBubbles() {
    const hasFreeSpins = !this.settings?.machinesWithoutFreeSpins.includes(this.gameSubTypeId);
    if (this.isWashMeActive && hasFreeSpins && !this.isDisposed) {
      this.runAndForget(this.bubbles.showAnimation(), 'Could not show the bubbles');
    }
  }
}
