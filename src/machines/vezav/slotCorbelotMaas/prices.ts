import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot277CashIconsController, Slot277CashIconItem } from '../slot277/machine';

export class CorbelotMaasSpinModel extends kit.MaasSpinResponseDto {}
/** Also tells what each box holds. */
export class CorbelotStartGameModel extends kit.ScatStartGameDto {}

/** The server sets the coins in the boxes. */
export class CorbelotMaasPriceDataProvider extends kit.ChipsValueProviderBase {
  private readonly answers = inject(kit.IWritableResponseProvider(CorbelotStartGameModel));
  private readonly paytableItems = inject(kit.IPaytableItemsProvider);

  protected get items() {
    return this.paytableItems.getPayTableItems(this.answers.current ?? new CorbelotStartGameModel());
  }
}

export class CorbelotMaasCashIconItem extends Slot277CashIconItem {
  constructor(
    isSuperFreeSpins: kit.ICondition,
    superFactor: number,
    iconId: number,
    priceTexts: kit.CashIconValues[2],
    pricePrefix: string,
    priceDataProvider: kit.IChipsValueProvider,
  ) {
    super(isSuperFreeSpins, superFactor, iconId, priceDataProvider.getPrice(iconId), priceTexts, pricePrefix);
  }
}

export class CorbelotMaasCashIconsController extends Slot277CashIconsController {
  private readonly priceDataProvider = inject(kit.IChipsValueProvider);

  protected override createItem(_iconModel: kit.IIconModel, ...values: kit.CashIconValues) {
    const [iconId, , priceTexts, pricePrefix] = values;
    const { isSuperFreeSpins, superFactor, priceDataProvider } = this;
    return new CorbelotMaasCashIconItem(
      isSuperFreeSpins,
      superFactor,
      iconId,
      priceTexts,
      pricePrefix,
      priceDataProvider,
    );
  }
}
