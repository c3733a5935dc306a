import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { GameOrientation } from '#framework/util/GameOrientation';

/** Shows or hides the panel, as bonus games need the whole screen. */
export class TopPanelEventsTopPanelVisible {
  constructor(readonly visible: boolean) {}
}

/** Sent by a machine after every change of the bet. */
export class BetEventsBetInfoChanged {
  constructor(
    readonly isMaxBet: boolean,
    readonly isMaxLines: boolean,
    readonly totalFeatureValue: number,
  ) {}
}

/** The player's deposit box has become a vault. */
export class DepositBoxUserMigratedEvent {}

/** A purchase that was left unfinished has been granted. */
export class PurchaseRestoredEvent {
  /** `isNamed`: another popup tells the player what it was. */
  constructor(readonly isNamed = false) {}
}

export class VipBoxMessagesCountEvent {
  constructor(readonly unreadCount: number) {}
}

/** Tells the season map where its toaster stands. The toaster takes the place of the XP bar's ribbon. */
export class DozaZovavToasterHolderEvent {
  constructor(
    readonly holder: ContainerNode,
    readonly gameOrientation: GameOrientation,
    readonly xpBar: { hideRibbonAsync(token?: CancellationToken): Promise<void>; showRibbon(): void },
  ) {}
}
