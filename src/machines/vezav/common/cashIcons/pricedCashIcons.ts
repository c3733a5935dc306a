import { inject } from '#core/di/inject';
import {
  CashIconItem,
  type CashIconValues,
  CashIconsController,
} from '../../../framework/components/cash/CashIconsController';
import { WinLinesWorker } from '../../../framework/components/workers/actionWorkers';
import { IStartGameResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import type { PaytableEntry } from '../../../framework/core/answers/StartGameResponse';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { PositionNamesConverter } from '../../../framework/net/maas/payloads';
import type { IIconModel } from '../../../framework/reels/icons/IIconModel';
import type { IFakeReelsProvider } from '../../../framework/reels/modes/fakeReels';
import { GameFeatureManager } from '../../../framework/screen/bets/GameFeatureManager';
import { WinLineActionType } from '../../../framework/wins/presentation/WinLineActionFactory';
import { DoubleBetWinSoundComponent } from '../../../framework/wins/sounds/winSounds';

/** Its price is in hundredths of the bet. */
export class Slot349CashIconItem extends CashIconItem {
  override getTotalPrice(value: number) {
    return super.getTotalPrice(value) / 100;
  }
}

/** Writes the prices that the answer names on the cash icons. */
export class Slot349CashIconsController extends CashIconsController<Slot349CashIconItem> {
  protected createItem(_iconModel: IIconModel, ...values: CashIconValues) {
    return new Slot349CashIconItem(...values);
  }
}

/** Cheers a win above two bets, as the chosen feature prices them. */
export class Slot349RandomWinSoundComponent extends DoubleBetWinSoundComponent {
  private readonly featureManager = inject(GameFeatureManager);

  protected override thresholdOf() {
    return 2 * this.featureManager.featureValue;
  }
}

/** Shows the lines of a regular spin. */
export class Slot349WinLinesWorker extends WinLinesWorker {
  constructor() {
    super(WinLineActionType.Regular);
  }
}

/** Turns the positions that the server names into cells. */
export class Slot336PositionsProvider extends PositionNamesConverter {}

/** Gives the strips of the engine that is in sight. */
export class Slot349FakeReelsProvider implements IFakeReelsProvider {
  private readonly environment = inject(MachineEnvironment);

  getFakeReels() {
    const { reelEngines, multiGameConfigs } = this.environment;
    const { regularSpinConfig } = multiGameConfigs[reelEngines.findIndex(({ active }) => active)]!;
    return regularSpinConfig.spinedReels.map((strip) => [...strip]);
  }
}

/** What an icon pays at the chosen bet, in coins. The pay table has it in hundredths of the bet. */
export class PaytableIconValueProvider {
  private readonly startGameResponseProvider = inject(IStartGameResponseProvider);
  private readonly betManager = inject(GameFeatureManager);
  private paytable: readonly PaytableEntry[] | undefined;

  getIconValue(iconId: number) {
    return (this.priceOf(iconId) * this.betManager.featureValue) / 100;
  }

  protected priceOf(iconId: number) {
    this.paytable ??= this.startGameResponseProvider.response.paytable ?? [];
    return this.paytable.find(({ id }) => id === iconId)?.prizes[0] ?? 0;
  }
}
