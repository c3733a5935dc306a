import { ui } from '#app/ui/controls/ui';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ExternalBonusGameType as Type } from '#framework/enums/ExternalBonusGameType';
import { requiredNode } from '../../framework/components/requiredNode';
import { WheelSpinConfig } from '../../framework/components/wheels/wheelPhases';
import { IWheelSectorsConfig, type WheelSectorConfig } from '../../framework/components/wheels/wheelRecords';
import { BonusGameControllerBase, type BonusPopupHost } from '../common/BonusGameControllerBase';
import { BonusJackpotPopupController } from '../common/bonusPopups';
import { type BonusPrizeMessage, PrizesStateController } from '../common/prizeMessages';
import { WheelBonusControllerBase } from '../common/WheelBonusControllerBase';
import { WheelBonusScreen } from '../common/WheelBonusScreen';
import { RightCellWheelSectorBuilder, WheelSectorContent } from '../common/wheelMotion';
import { BonusGameData } from '../external/BonusGameData';
import { ExternalBonusGame } from '../external/ExternalBonusGame';
import { ExternalBonusSpinDtoModifier } from '../external/externalBonusServices';
import { bonus277Scene } from './Bonus277.scene';

const jackpotWheelKey = 20;
const sectorsOf = (...ids: number[]) => ids.map((itemId) => ({ itemId }));

export class Bonus277WheelSounds {
  readonly startSounds = new Map([
    [0, 'freespins_wheel_sound'],
    [jackpotWheelKey, 'jackpot_wheel_sound'],
    [21, 'bonus_fs_wheel_sound'],
  ]);
  readonly types = new Map([
    [0, 'freespins_wheel'],
    [jackpotWheelKey, 'jackpot_wheel'],
    [21, 'super_wheel'],
  ]);
}
export class Bonus277TypeConfig {
  readonly sounds = new Bonus277WheelSounds();
}
export class Bonus277WheelConfig extends WheelSpinConfig implements IWheelSectorsConfig {
  readonly sectorConfig: readonly WheelSectorConfig[] = [];
}
export class Bonus277JackpotConfig {
  readonly sectors = sectorsOf(1, 2, 1, 3, 1, 2, 1, 4, 1, 2, 1, 3);
}
export class Bonus277Config {
  readonly wheelTypeConfig = new Bonus277TypeConfig();
  readonly wheelConfig = new Bonus277WheelConfig();
  readonly jackpotConfig = new Bonus277JackpotConfig();
  readonly freeSpinsWheelSectors = sectorsOf(1, 2, 1, 3, 2, 1, 4, 1, 2, 3, 1, 2);
  readonly jackpotWheelSectors = this.jackpotConfig.sectors;
}

export abstract class WheelSectorsProviderBase {
  protected readonly config = inject(Bonus277Config);
  protected abstract readonly entries: readonly { readonly itemId: number }[];

  /** Sectors with the same item share one content. */
  createSectors() {
    const contents = new Map(this.entries.map(({ itemId }) => [itemId, new WheelSectorContent(itemId, 0)]));
    const builder = new RightCellWheelSectorBuilder();
    for (const { itemId } of this.entries) builder.addSector(contents.get(itemId)!);
    return builder.build();
  }
}
export class Bonus277FreeSpinsWheelSectorsBuilder extends WheelSectorsProviderBase {
  protected readonly entries = this.config.freeSpinsWheelSectors;
}
export class Bonus277JackpotWheelSectorsBuilder extends WheelSectorsProviderBase {
  protected readonly entries = this.config.jackpotWheelSectors;
}

export class Bonus277BonusGameScreen extends ui(WheelBonusScreen, bonus277Scene) {}

/** Tells which art a game takes, and which of the wheels in `Bonus277WheelSounds` it is. */
export abstract class Bonus277DataProviderBase {
  abstract readonly skinId: number | undefined;
  private readonly stateController = inject(PrizesStateController);

  get wheelKey() {
    return this.stateController.response.bonusLevel;
  }
}
export class Bonus277FreeSpinsDataProvider extends Bonus277DataProviderBase {
  constructor(readonly skinId: number) {
    super();
  }
}
export class Bonus277JackpotDataProvider extends Bonus277FreeSpinsDataProvider {
  override get wheelKey() {
    return jackpotWheelKey;
  }
}
/** A server-configured machine brings its own art. */
export class FreeSpinsBonusCorbelotMassDataProvider extends Bonus277DataProviderBase {
  readonly skinId = inject(ExternalBonusGame).skinId;
}

/** Hands the player what the wheel has won. */
export abstract class Bonus277PrizeServiceBase {
  abstract awardAsync(prize: BonusPrizeMessage, host: BonusPopupHost): Promise<void>;
}
export class Bonus277FreeSpinsService extends Bonus277PrizeServiceBase {
  private readonly bonusGameData = inject(BonusGameData);

  async awardAsync({ value }: BonusPrizeMessage) {
    this.bonusGameData.freeSpinsCount = value;
  }
}
export class Bonus277JackpotService extends Bonus277PrizeServiceBase {
  awardAsync({ jackpotId, value }: BonusPrizeMessage, host: BonusPopupHost) {
    return host.showPopupAsync(BonusJackpotPopupController, { jackpot: jackpotId, amount: value });
  }
}

export class Bonus277BonusGameController extends WheelBonusControllerBase {
  private readonly dataProvider = inject(Bonus277DataProviderBase);
  override readonly skinId = this.dataProvider.skinId;
  protected readonly stateController = inject(PrizesStateController);
  protected readonly screenType = Bonus277BonusGameScreen;
  protected override readonly wheelConfig = inject(Bonus277WheelConfig);
  private readonly sounds = inject(Bonus277TypeConfig).sounds;
  private readonly sectors = inject(WheelSectorsProviderBase);
  private readonly prizeService = inject(Bonus277PrizeServiceBase);

  protected override getSectorPrizes() {
    const prizes = new Map(this.stateController.prizes.map((prize) => [prize.id, prize]));
    return this.sectors.createSectors().map(({ content }) => prizes.get(content.itemId)!);
  }

  protected override async showIntroAsync() {
    const { wheelKey } = this.dataProvider;
    requiredNode(this.view.rootNode, ControlNode, 'wheelType').postStateMachineEvent(
      this.sounds.types.get(wheelKey) ?? '',
    );
    this.view.playSound(this.sounds.startSounds.get(wheelKey) ?? '');
  }

  protected override showWinAsync(prize: BonusPrizeMessage) {
    return this.prizeService.awardAsync(prize, this);
  }
}

export class Bonus277Module extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(Bonus277Config).singleInstance();
    builder.register(Bonus277TypeConfig, (scope) => scope.resolve(Bonus277Config).wheelTypeConfig);
    builder.register(Bonus277WheelConfig, (scope) => scope.resolve(Bonus277Config).wheelConfig);
    builder.register(IWheelSectorsConfig, (scope) => scope.resolve(Bonus277WheelConfig));
    builder.registerType(Bonus277BonusGameController).as(BonusGameControllerBase);
  }
}
export class Bonus277FreeSpinsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new Bonus277Module());
    this.registerDataProvider(builder);
    builder.registerType(Bonus277FreeSpinsService).as(Bonus277PrizeServiceBase);
    builder.registerType(Bonus277FreeSpinsWheelSectorsBuilder).as(WheelSectorsProviderBase);
  }

  protected registerDataProvider(builder: ContainerBuilder) {
    builder.register(Bonus277DataProviderBase, (scope) => scope.create(Bonus277FreeSpinsDataProvider, 277));
  }
}
export class Bonus277JackpotModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new Bonus277Module());
    builder.register(Bonus277JackpotConfig, (scope) => scope.resolve(Bonus277Config).jackpotConfig);
    builder.register(Bonus277DataProviderBase, (scope) => scope.create(Bonus277JackpotDataProvider, 277));
    builder.registerType(Bonus277JackpotWheelSectorsBuilder).as(WheelSectorsProviderBase);
    builder.registerType(Bonus277JackpotService).as(Bonus277PrizeServiceBase);
  }
}
export class CorbelotMaasBonusModule extends Bonus277FreeSpinsModule {
  override load(builder: ContainerBuilder) {
    builder.registerType(ExternalBonusSpinDtoModifier).externallyOwned();
    super.load(builder);
  }

  protected override registerDataProvider(builder: ContainerBuilder) {
    builder.registerType(FreeSpinsBonusCorbelotMassDataProvider).as(Bonus277DataProviderBase);
  }
}

export const bonus277FreeSpins: ExternalBonusGame = {
  type: Type.CorbelotTheMagnificent_freeSpins,
  module: Bonus277FreeSpinsModule,
};
export const bonus277Jackpot: ExternalBonusGame = {
  type: Type.CorbelotTheMagnificent_jackpot,
  module: Bonus277JackpotModule,
};
export const bonus277Super: ExternalBonusGame = {
  type: Type.CorbelotTheMagnificent_superbonus,
  module: Bonus277FreeSpinsModule,
};
export const corbelotMaasBonuses: readonly ExternalBonusGame[] = [
  { type: Type.CorbelotMaas_freeSpins, module: CorbelotMaasBonusModule },
  { type: Type.CorbelotMaas_jackpot, module: Bonus277JackpotModule },
  { type: Type.CorbelotMaas_superbonus, module: CorbelotMaasBonusModule },
];
