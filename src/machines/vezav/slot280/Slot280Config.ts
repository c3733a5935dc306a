import { int, list, record } from '#core/records/fields';
import * as kit from '../../kit';

/** The slot configurations stand in this order. */
export enum Slot280GameMode {
  /** Four small slots spin together, and each of them brings a feature of its own. */
  BaseGameMixedMode,
  /** One large slot brings them all. */
  BaseGameMode1,
  FreeSpinsMode2,
  FreeSpinsMode3,
  ReSpinsMode2,
  ReSpinsMode3,
}

export enum Slot280SlotType {
  BaseGameSlot1,
  BaseGameSlot2,
  BaseGameSlot3,
  BaseGameSlot4,
  LargeSlot,
}

/** The first slot brings the re-spins. */
export class Slot280Slot1Config {
  coinIconsIds = list(Number, [16, 17, 18, 19]);
  howlIconsIds = list(Number, [20, 21, 22, 23]);
  /** The lowest jackpot first. */
  jackpotIconsIds = list(Number, [24, 25, 26]);
}
/** The second slot brings the free spins. */
export class Slot280Slot2Config {
  scatterIconId = int(1);
}
/** The third slot brings the super free spins. */
export class Slot280Slot3Config {
  freeSpinsNudgingWildIconIndex = int(2);
}
/** The fourth slot opens the bonus game. */
export class Slot280Slot4Config {
  bonusIconId = int(10);
}

export class Slot280VezavConfig {
  slot1 = record(Slot280Slot1Config, new Slot280Slot1Config());
  slot2 = record(Slot280Slot2Config, new Slot280Slot2Config());
  slot3 = record(Slot280Slot3Config, new Slot280Slot3Config());
  slot4 = record(Slot280Slot4Config, new Slot280Slot4Config());
}

/** Tells when a good spin is announced. */
export class Slot280GoodFortuneConfig {
  /** This is in percent. */
  probability = 50;
  /** This is counted in total bets. */
  minimalWinMultiplier = 8;
}
export { Slot280GoodFortuneConfig as IGoodFortuneConfig };

/** The times are in milliseconds. */
export class Slot280RespinConfig {
  readonly allMineReelCount = 5;
  readonly allMineAfterBonusWinWaitDuration = 1000;
  readonly allMineBonusGameId = 106;
  readonly respinRetriggerDelay = 1000;
  readonly respinCounterUpdateDelay = 1500;
  readonly respinWinboxUpdateDelay = 1500;
}

export class Slot280RespinCounterNameConvention extends kit.ReSpinPanelConfig {
  override panelName = 'respin_panel_3';
  override panelShowState = 'show';
}

/** The scene object of a mode, and how it comes and goes. */
export class Slot280SwitcherConfig {
  constructor(
    public holderName = '',
    public activeState = 'show',
    public inactiveState = 'hide',
    public animActiveState = activeState,
    public animInactiveState = inactiveState,
  ) {}
}

export class Slot280EngineIconsConfig {
  constructor(
    public slotType = Slot280SlotType.BaseGameSlot1,
    /** The engine opens with some of these. */
    public fakeInitialIconsIds: readonly number[] = [],
    /** These land with an animation while they may still win. */
    public landedIconsIds: readonly number[] = [],
  ) {}
}

/** The strips that spin past on one engine. The smart ones show more of the icon `to`. */
export class Slot280EngineFakeReels {
  readonly smartFakeReels: kit.RowIcons;

  constructor(
    public engineIndex = 0,
    public regularFakeReels: kit.RowIcons = [],
    { from, to } = { from: 0, to: 0 },
  ) {
    this.smartFakeReels = regularFakeReels.map((reel) => reel.map((icon) => (icon === from ? to : icon)));
  }
}

export class Slot280ModeSoundConfig {
  constructor(
    public mode = Slot280GameMode.BaseGameMixedMode,
    public soundName = '',
  ) {}
}
