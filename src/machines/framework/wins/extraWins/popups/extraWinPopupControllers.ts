import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { ExtraWinType } from '../../../core/answers/ExtraWinType';
import { ISlotPopupManager } from '../../../screen/popups/ISlotPopupManager';
import { IExtraWinPopupController } from '../IExtraWinPopupController';
import {
  BigWinPopup,
  BigWinWithCounterPopup,
  CustomBigWinPopup,
  CustomMegaWinPopup,
  CustomSuperWinPopup,
  type ExtraWinPopupClass,
  MegaWinPopup,
  MegaWinWithCounterPopup,
  SuperWinPopup,
} from './extraWinPopups';
import { CustomExtraWinPopupViewController, ExtraWinPopupViewController } from './ExtraWinPopupViewController';

/** Queues the popup of one type of win. */
abstract class ExtraWinPopupControllerBase implements IExtraWinPopupController {
  private readonly popupManager = inject(ISlotPopupManager);
  private readonly featuresChecker = inject(IFeaturesChecker);

  constructor(public winType = ExtraWinType.Undefined) {}

  openPopupAsync(token: CancellationToken) {
    return this.showPopupAsync(token);
  }

  abstract showPopupAsync(token: CancellationToken): Promise<void>;

  protected get showsCounter() {
    return this.featuresChecker.isEnabled(FeatureType.SlotWinPopupsUiReskin);
  }

  protected async queueAsync(
    view: ExtraWinPopupClass,
    token: CancellationToken,
    controller = ExtraWinPopupViewController,
  ) {
    const order = {
      type: BlockingActionCommandType.MachineBigWinPopup,
      source: BlockingActionSource.AsyncPopup,
      token,
    };
    await this.popupManager.openPopupAsync(order, controller, view);
  }
}

export class BigWinPopupController extends ExtraWinPopupControllerBase {
  showPopupAsync(token: CancellationToken) {
    return this.queueAsync(this.showsCounter ? BigWinWithCounterPopup : BigWinPopup, token);
  }
}
export class MegaWinPopupController extends ExtraWinPopupControllerBase {
  showPopupAsync(token: CancellationToken) {
    return this.queueAsync(this.showsCounter ? MegaWinWithCounterPopup : MegaWinPopup, token);
  }
}
export class SuperWinPopupController extends ExtraWinPopupControllerBase {
  showPopupAsync(token: CancellationToken) {
    return this.queueAsync(SuperWinPopup, token);
  }
}

export class CustomBigWinPopupController extends BigWinPopupController {
  override showPopupAsync(token: CancellationToken) {
    return this.queueAsync(CustomBigWinPopup, token, CustomExtraWinPopupViewController);
  }
}
export class CustomMegaWinPopupController extends MegaWinPopupController {
  override showPopupAsync(token: CancellationToken) {
    return this.queueAsync(CustomMegaWinPopup, token, CustomExtraWinPopupViewController);
  }
}
export class CustomSuperWinPopupController extends SuperWinPopupController {
  override showPopupAsync(token: CancellationToken) {
    return this.queueAsync(CustomSuperWinPopup, token, CustomExtraWinPopupViewController);
  }
}

/** A machine's module calls it with a controller of its own, which then takes the place of the common one. */
export function registerExtraWinPopup(
  builder: ContainerBuilder,
  controller: new (winType: ExtraWinType) => IExtraWinPopupController,
  ...winTypes: ExtraWinType[]
) {
  for (const winType of winTypes) {
    builder.registerType(controller, winType).as(IExtraWinPopupController).keyed(IExtraWinPopupController, winType);
  }
}
