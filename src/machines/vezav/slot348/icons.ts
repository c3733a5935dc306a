import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import * as kit from '../../kit';
import { reSpinIconOffset, Slot348IconsConfig, slot348PotNames, toReSpinIcon } from './Slot348Config';

export class Slot348CashIconsController extends kit.DefaultCashIconsController {}

/** What an icon pays at the chosen bet, in coins. */
export class Slot348IconValueProvider {
  private readonly betManager = inject(kit.GameFeatureManager);
  private readonly startGameResponseProvider = inject(kit.IStartGameResponseProvider);

  getIconValue(iconId: number) {
    const { paytableByIcon } = this.startGameResponseProvider.response;
    return (paytableByIcon.get(iconId)?.prizes[0] ?? 0) * this.betManager.featureValue;
  }
}

/** A cash icon has the same price on the reels of the re-spins. */
export class Slot348CashIconsComponent extends kit.CashIconsValueComponent {
  constructor() {
    super(inject(Slot348IconsConfig).cashIconsIds);
  }

  override updateIcons() {
    this.cashIconsController.updateBet(this.betManager.featureValue);
  }

  protected override initializeCashIcon(iconId: number, iconModel: kit.IIconModel) {
    for (const id of [iconId, iconId + reSpinIconOffset]) {
      this.cashIconsController.registerIcon(iconModel, id, this.getIconPrice(iconId));
    }
  }
}

export class Slot348RandomIconsComponent extends kit.RandomIconsComponent {
  private readonly regularIconsIds = inject(Slot348IconsConfig).regularIconsIds;

  override getIconsRandomFunc(engineIndex: number) {
    if (engineIndex > 0) return super.getIconsRandomFunc(engineIndex);
    return () => this.regularIconsIds[this.random.next(this.regularIconsIds.length)]!;
  }
}

/** The second engine shows nothing but cash icons, under ids of their own. */
export class Slot348ReelEngineComponent extends kit.MultiEngineReelEngineComponent {
  private readonly iconsConfig = inject(Slot348IconsConfig);

  protected override createEngines() {
    const engines = super.createEngines();
    const { iconsOf } = engines[1]!;
    engines[1]!.iconsOf = (response) =>
      iconsOf(response).map((icons) => icons.map((icon) => toReSpinIcon(icon, this.iconsConfig)));
    return engines;
  }
}

/** Re-spins of a former visit begin with the icons that they had. */
export class Slot348ReSpinIconsModifier implements kit.IStartGameMappingModifier {
  private readonly iconsConfig = inject(Slot348IconsConfig);

  modify(startGame: kit.StartGameResponse) {
    const { spinResponse } = startGame;
    if (!spinResponse?.reSpinCount) return;
    spinResponse.viewReels = spinResponse.viewReels.map((icons) =>
      icons.map((icon) => toReSpinIcon(icon, this.iconsConfig)),
    );
    startGame.initialReels = kit.toRows(spinResponse.viewReels);
  }
}

export class Slot348JackpotNameMapper implements kit.IJackpotNameMapper {
  private readonly icons = inject(Slot348IconsConfig).jackpotIcons;

  getType(iconId: number) {
    return slot348PotNames[this.icons.indexOf(iconId)] ?? '';
  }
}
export class Slot348JackpotIconsCollector {
  private readonly jackpotIcons = inject(Slot348IconsConfig).jackpotIcons;
  readonly jackpotItems: number[] = [];

  checkIcon(iconId: number) {
    if (this.jackpotIcons.includes(iconId)) this.jackpotItems.push(iconId);
  }

  clear() {
    this.jackpotItems.length = 0;
  }
}

/** Lights the pots whose icons have landed, before their popups open. */
export class Slot348JackpotIconsWorker implements kit.IWorker {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly collector = inject(Slot348JackpotIconsCollector);
  private readonly names = inject(Slot348JackpotNameMapper);
  private readonly panel = inject(kit.IJackpotItemsPanel);
  private readonly environment = inject(kit.MachineEnvironment);

  async doWorkAsync(token: CancellationToken) {
    this.collector.clear();
    for (const icon of this.responses.current.viewReels.flat()) this.collector.checkIcon(icon);
    for (const icon of this.collector.jackpotItems) {
      const pot = this.panel.getItem(slot348PotNames.indexOf(this.names.getType(icon)));
      if (!pot) continue;
      await ActionExtensions.startActionAsync(this.environment.game.framePulse, pot.getWinAction(), token);
      pot.stopAnimation();
    }
  }
}
